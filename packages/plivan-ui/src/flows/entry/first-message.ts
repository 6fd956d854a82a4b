import { dailyBudgetOf, firstSend, STEP_LOOK, stepTitle } from '../records/flow-words.ts'
import type { PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'

const COPY = RETARGETING_COPY

/** "Email after 1 hour", or in full with its words. */
export function firstMessage(flow: PageFlow, full = false, currency?: string) {
  const { step, timing } = firstSend(flow)
  if (!step) return ''
  if (step.t === 'creative') {
    const aDay = COPY.side.budget.aDay(dailyBudgetOf(flow, currency))
    return full ? `${stepTitle(flow, step)} · ${aDay} · 3 views a week` : `Your best reel · ${aDay}`
  }
  return full ? `“${stepTitle(flow, step)}” · ${timing}` : `${STEP_LOOK[step.t].label} ${timing}`
}
