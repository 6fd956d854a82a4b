import { useLocation } from 'react-router'
import { loadPart } from '../../frame/load-part.tsx'
import { usePageViewed } from '../../frame/page-views.ts'
import type { GateWindow } from '../gate/gate-view.ts'
import { startSegmentOf } from '../gate/start-address.ts'
import { DotField } from './dot-field/dot-field.tsx'
import { SignIn } from './sign-in.tsx'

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
    <main className="relative isolate grid min-h-dvh place-items-center bg-bg-1 p-6 text-ink-1 max-[900px]:p-0">
      <DotField />
      {windowKey === 'plan' ? <PlanStep /> : <SignIn key={windowKey} {...window} />}
    </main>
  )
}
