import { FEATURE_LATER } from '../../core/feature-later.ts'
import type { AssistantFlow } from '../skills/flow-skill.ts'

// Loaded only where the flows are open, since they bring a lot of code along.
const loadEntry = () => import('../../flows/entry/assistant-flows.ts')
let entry: Awaited<ReturnType<typeof loadEntry>> | undefined

/** Reads the shop's flows, so that the assistant can speak of them. */
export async function loadAssistantFlows() {
  if (!FEATURE_LATER.retargeting) return
  entry = await loadEntry()
  await entry.loadFlows()
}

/** Undefined while the flows are closed or unread. */
export const knownFlows = (): readonly AssistantFlow[] | undefined => entry?.assistantFlowsNow()

export const turnFlowOn = async (flowId: string) => (await loadEntry()).turnFlowOn(flowId)
