import { type ReactNode, useEffect, useState } from 'react'
import { Navigate, useLocation } from 'react-router'
import type { SessionStatus } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useSession } from '../../core/store/use-session.ts'
import { Toaster } from '../../kit/layers/toaster.tsx'
import { SignInWindow } from '../sign-in/sign-in-window.tsx'
import { GATE_COPY } from './gate-copy.ts'
import { armOnboardingGate, useOnboardingGate } from './gate-store.ts'
import { type GateView, gateView, type GateWindow } from './gate-view.ts'
import { loadOnboarding, useOnboarding } from './onboarding-record.ts'
import { rememberSignedInHere } from './signed-in-here.ts'
import { Booting, Stopped } from './start-screens.tsx'
import { useServerReturn } from './use-server-return.ts'
import { graceDeadlineOf, useSubscriptionRecheck } from './use-subscription-recheck.ts'

interface OnboardingGateProps {
  status: SessionStatus
  /** True if the session ended while this window was open. */
  signedOutHere?: boolean
  /** The application. */
  children: ReactNode
}

/** Decides whether the window shows the sign-in, the start steps or the application. */
export function OnboardingGate({ status, signedOutHere = false, children }: OnboardingGateProps) {
  const { pathname: path, search: query, state: locationState } = useLocation()
  const session = usePlivan((state) => state.session)
  const gate = useOnboardingGate()
  const onboarding = useOnboarding()
  const signedIn = status === 'signed-in'

  useEffect(() => {
    if (signedIn && onboarding.status === 'idle') void loadOnboarding()
  }, [signedIn, onboarding.status])
  useEffect(() => {
    if (signedIn) rememberSignedInHere()
  }, [signedIn])
  const now = useSubscriptionRecheck(
    signedIn && session?.platform === 'ads',
    graceDeadlineOf(session?.subscription),
  )

  const address = { path, query, locationState }
  const view = gateView({ status, signedOutHere, ...address, ...gate, session, onboarding, now })

  // The operator's answers change the account, which must not close the start steps.
  const starts = view.show === 'window' && view.window.windowKey === 'start'
  useEffect(() => {
    if (starts) armOnboardingGate()
  }, [starts])

  return <GateContent view={view}>{children}</GateContent>
}

function GateContent({ view, children }: { view: GateView; children: ReactNode }) {
  const window = useHeldWindow(view)
  if (window) {
    return (
      <>
        <SignInWindow {...window} />
        <Toaster />
      </>
    )
  }
  switch (view.show) {
    case 'redirect':
      return <Navigate to={view.to} state={view.state} replace />
    case 'application':
      return children
    case 'unreachable':
      return <Unreachable />
    case 'unread':
      return <ReadFailure />
    case 'booting':
    case 'window':
      return <Booting />
  }
}

/** Keeps the last window on the screen while the next view is still loading. */
function useHeldWindow(view: GateView) {
  const [held, setHeld] = useState<GateWindow | null>(null)
  const next = view.show === 'window' ? view.window : view.show === 'booting' ? held : null
  if (JSON.stringify(next) !== JSON.stringify(held)) setHeld(next)
  return next
}

function Unreachable() {
  const { error, retry } = useSession()
  useServerReturn(retry)
  return <Stopped title={GATE_COPY.unreachable} reason={error} onRetry={retry} />
}

function ReadFailure() {
  const { error } = useOnboarding()
  const { signOut } = useSession()
  return (
    <Stopped title={GATE_COPY.unread} reason={error} onRetry={loadOnboarding} onSignOut={signOut} />
  )
}
