import { FEATURE_LATER } from '../../core/feature-later.ts'
import type { AssistantFlow } from '../skills/flow-skill.ts'

// Loaded only where flows are available, because they need a lot of code.
const loadEntry = () => import('../../flows/entry/assistant-flows.ts')
let entry: Awaited<ReturnType<typeof loadEntry>> | undefined

/** Loads the shop's flows, so that the assistant can answer questions about them. */
export async function loadAssistantFlows() {
  if (!FEATURE_LATER.retargeting) return
  entry = await loadEntry()
  await entry.loadFlows()
}

/** Undefined while flows are unavailable or not loaded yet. */
export const knownFlows = (): readonly AssistantFlow[] | undefined => entry?.assistantFlowsNow()

export const turnFlowOn = async (flowId: string) => (await loadEntry()).turnFlowOn(flowId)
