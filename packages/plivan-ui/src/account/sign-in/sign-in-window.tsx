import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { loadPart } from '../../frame/load-part.tsx'
import { usePageViewed } from '../../frame/page-views.ts'
import { cn } from '../../lib/cn.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { startSegmentOf } from '../gate/start-address.ts'
import { SignIn } from './sign-in.tsx'

// The window first shows what the person is there for.
const DotField = loadPart(async () => (await import('./dot-field/dot-field.tsx')).DotField)
// Only an account without a plan meets it.
const PlanStep = loadPart(async () => (await import('../plans/plan-step.tsx')).PlanStep)

/** All that shows before the application opens, outside its frame. */
export function SignInWindow(window: GateWindow) {
  const { windowKey, leaving = false } = window
  const { pathname } = useLocation()
  usePageViewed('window', {
    sendsOn: leaving || (windowKey === 'start' && !startSegmentOf(pathname)),
  })

  return (
    <main className="relative isolate grid min-h-dvh place-items-center bg-bg-1 p-6 text-ink-1 max-[900px]:p-0 [@media(height<680px)]:py-3">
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
 * Stays while the sign-in leads on to the start steps, which need more room. Its wide shadow comes
 * with the field that it falls on: the window's first picture would wait for it.
 */
const Card = ({ tall, children }: { tall: boolean; children: ReactNode }) => (
  <div
    // A recording of the session shows none of its words, nor a password that is shown.
    data-openreplay-obscured
    className={cn(
      'grid w-full max-w-240 grid-cols-2 rounded-xl bg-bg-4 p-2 transition-[min-height] duration-panel peer-aria-hidden:shadow-modal max-[900px]:min-h-dvh max-[900px]:max-w-none max-[900px]:grid-cols-1 max-[900px]:rounded-none',
      tall ? 'min-h-[min(668px,calc(100dvh-48px))]' : 'min-h-[min(600px,calc(100dvh-48px))]',
    )}
  >
    {children}
  </div>
)
