import {
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useReducer,
  useState,
} from 'react'
import { flushSync } from 'react-dom'
import { createPath, useLocation, useNavigate } from 'react-router'
import { OnboardingGate } from '../account/gate/onboarding-gate.tsx'
import { ROUTES } from '../core/routes.ts'
import type { SessionStatus } from '../core/store/plivan-state.ts'
import { usePlivan } from '../core/store/plivan-store.ts'
import { SHELL_COPY } from '../frame/shell-copy.ts'
import { toast } from '../kit/layers/toast.tsx'

const ENDED_TOAST = 'session-ended'
/** Shown for a long time, because the operator may not be looking when the session ends. */
const ENDED_NOTE_MS = 15_000

/** Checks who is signed in, and opens the sign-in page when a session ends in this window. */
export function SessionBoundary({ children }: { children: ReactNode }) {
  const status = usePlivan(({ sessionStatus }) => sessionStatus)
  const sessionEnded = usePlivan((state) => state.sessionEnded)
  const signedOutHere = useSignedOutHere(status)
  const userId = useLastUserId()
  const location = useLocation()
  const navigate = useNavigate()

  // A layout effect, so that a session that is already known appears in the first frame, without a
  // spinner before it.
  const [, draw] = useReducer((count: number) => count + 1, 0)
  useLayoutEffect(() => {
    const { sessionStatus, session, boot } = usePlivan.getState()
    if (sessionStatus === 'booting' && !session) void boot().then(() => flushSync(draw))
  }, [])

  const leave = useEffectEvent(() => {
    // After a deliberate sign-out, the next sign-in starts afresh. After a lost session, it returns
    // to the same page.
    const state = sessionEnded
      ? { from: createPath(location), state: location.state, userId }
      : null
    void navigate(ROUTES.login, { replace: true, state })
  })
  useEffect(() => {
    if (signedOutHere) leave()
  }, [signedOutHere])

  useEffect(() => {
    if (!sessionEnded) return
    toast.warning(SHELL_COPY.sessionEnded, {
      id: ENDED_TOAST,
      source: 'session_ended',
      duration: ENDED_NOTE_MS,
    })
    usePlivan.getState().clearSessionEnded()
  }, [sessionEnded])
  useEffect(() => {
    // The toast is outdated once the operator signs in again.
    if (status !== 'signed-out') toast.dismiss(ENDED_TOAST)
  }, [status])

  return (
    <OnboardingGate status={status} signedOutHere={signedOutHere}>
      {children}
    </OnboardingGate>
  )
}

/** The id of the current operator, or of the last one after a sign-out. */
function useLastUserId() {
  const userId = usePlivan(({ session }) => session?.user.id)
  const [last, setLast] = useState(userId)
  if (userId === undefined || userId === last) return last
  setLast(userId)
  return userId
}

/** True from a sign-out in this window until the session changes again. */
function useSignedOutHere(status: SessionStatus) {
  const [last, setLast] = useState({ status, signedOutHere: false })
  if (last.status === status) return last.signedOutHere
  const signedOutHere = last.status === 'signed-in' && status === 'signed-out'
  setLast({ status, signedOutHere })
  return signedOutHere
}
