import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { lazyPart } from '../../frame/lazy-part.tsx'
import { usePageViewed } from '../../frame/page-views.ts'
import { cn } from '../../lib/cn.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { startSegmentOf } from '../gate/start-address.ts'
import { SignIn } from './sign-in.tsx'

// Loaded later, so that the first step appears sooner.
const DotField = lazyPart(async () => (await import('./dot-field/dot-field.tsx')).DotField)
// Loaded on demand, since only accounts without a plan need it.
const PlanStep = lazyPart(async () => (await import('../plans/plan-step.tsx')).PlanStep)

/** Everything that is shown before the application opens. */
export function SignInWindow(window: GateWindow) {
  const { windowKey, leaving = false } = window
  const { pathname } = useLocation()
  usePageViewed('window', {
    sendsOn: leaving || (windowKey === 'start' && !startSegmentOf(pathname)),
  })

  return (
    <main className="relative isolate grid min-h-dvh place-items-center bg-bg-1 bg-fixed p-6 text-ink-1 has-[canvas]:bg-[radial-gradient(ellipse_42%_260px_at_50%_0,var(--home-glow-blue),transparent)] max-[900px]:p-0 min-[900px]:[@media(height<680px)]:py-3">
      <DotField />
      {windowKey === 'plan' ? (
        <PlanStep />
      ) : (
        <Card tall={windowKey === 'start'}>
          <SignIn key={windowKey} {...window} />
        </Card>
      )}
    </main>
  )
}

/**
 * The same card shows the sign-in and the start steps, which need more height. Its shadow appears
 * with the dot field, since drawing it earlier would delay the first paint.
 */
const Card = ({ tall, children }: { tall: boolean; children: ReactNode }) => (
  <div
    // Session recordings must not show typed addresses or a revealed password.
    data-openreplay-obscured
    className={cn(
      'grid w-full max-w-240 grid-cols-2 rounded-xl bg-bg-4 p-2 transition-[min-height] duration-panel peer-aria-hidden:shadow-modal max-[900px]:min-h-dvh max-[900px]:max-w-none max-[900px]:grid-cols-1 max-[900px]:rounded-none',
      tall ? 'min-h-[min(668px,calc(100dvh-48px))]' : 'min-h-[min(600px,calc(100dvh-48px))]',
    )}
  >
    {children}
  </div>
)
