import { useEffect, useState } from 'react'
import { useSearchParams } from 'react-router'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useSession } from '../../core/store/use-session.ts'
import { lazyPart } from '../../frame/lazy-part.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { ProductIcon } from '../../kit/look/marks.tsx'
import { cn } from '../../lib/cn.ts'
import { signInErrorMessage } from '../auth-copy.ts'
import { useSignIn } from '../flow/use-sign-in.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { ErrorLine } from '../step/parts.tsx'
import { GoogleWaiting } from './google-waiting.tsx'
import { StepScreen } from './step-screen.tsx'
import { useResetAddress } from './use-reset-address.ts'
import { useStartAddress } from './use-start-address.ts'

// Loaded after the first step has been drawn.
const AuthShowcase = lazyPart(async () => (await import('../showcase/showcase.tsx')).AuthShowcase)

/** The current step, with the showcase next to it. */
export function SignIn(window: GateWindow) {
  const { status, error, signInPage, signIn, cancelSignIn } = useSession()
  const { flow, who } = useSignIn(window)
  /** Keeps the waiting screen after the browser sign-in until the session has loaded. */
  const [inBrowser, setInBrowser] = useState(false)
  const waiting = status === 'signing-in' || (inBrowser && status === 'booting')
  const [query] = useSearchParams()
  const screen = flow.step + flow.mode
  // Once a website is being read, the same button opens the application, so the press guard treats
  // it as a new button.
  const { region } = usePressGuard(flow.reading || flow.read ? `${screen} read` : screen)
  const opening = useUnchanged(screen)
  useStartAddress(flow)
  useResetAddress(flow)
  useEffect(() => forgetFailure, [flow.step])

  function continueWithGoogle() {
    setInBrowser(true)
    void signIn().finally(() => setInBrowser(false))
  }

  return (
    <>
      <div
        role="presentation"
        // The first step appears without an animation. Later steps move in.
        data-opening={opening || undefined}
        className="flex min-w-0 flex-col px-8.5 pt-7 pb-5"
        {...region}
      >
        <div
          // Hidden in low windows, so that the longest start step fits and a zoomed page still
          // shows the field to fill in.
          className={cn(
            'mb-6 [@media(height<480px)]:hidden',
            window.windowKey === 'start' && '[@media(height<680px)]:hidden',
          )}
        >
          <ProductIcon size={30} className="size-8" />
        </div>
        {waiting ? (
          <GoogleWaiting page={signInPage} onCancel={() => void cancelSignIn()} />
        ) : (
          <>
            <ErrorLine message={error ?? signInErrorMessage(query.get('error'))} />
            <StepScreen key={screen} flow={flow} who={who} onGoogle={continueWithGoogle} />
          </>
        )}
      </div>
      {/* Narrow windows hide the showcase. */}
      <div className="min-w-0 overflow-hidden rounded-md max-[900px]:hidden">
        <AuthShowcase flow={flow} />
      </div>
    </>
  )
}

/** True until the value changes for the first time. */
function useUnchanged(value: string) {
  const [first] = useState(value)
  const [unchanged, setUnchanged] = useState(true)
  if (unchanged && value !== first) setUnchanged(false)
  return unchanged
}

/** Clears the error of a failed browser sign-in. */
function forgetFailure() {
  const { sessionStatus } = usePlivan.getState()
  if (sessionStatus === 'signed-out') usePlivan.setState({ sessionError: null })
}
