import { firstSend, stepTitle } from '../records/flow-words.ts'
import type { PageFlow } from '../records/page-flow.ts'

/** The subject or text of a flow's first message, and how long after the trigger event it is sent. */
export function firstMessage(flow: PageFlow) {
  const { step, timing } = firstSend(flow)
  return step ? `“${stepTitle(flow, step)}” · ${timing}` : ''
}
