import { firstSend, stepTitle } from '../records/flow-words.ts'
import type { PageFlow } from '../records/page-flow.ts'

/** The words of a flow's first message, and how long after its event it goes out. */
export function firstMessage(flow: PageFlow) {
  const { step, timing } = firstSend(flow)
  return step ? `“${stepTitle(flow, step)}” · ${timing}` : ''
}
