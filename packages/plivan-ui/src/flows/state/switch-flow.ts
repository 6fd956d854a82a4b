import type { FlowStatus } from '@plivan/contract/records/flow.ts'
import { NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { isFlowLive, isStored, statusOf } from '../entry/snapshot.ts'
import { type FlowResult, refusedWith } from '../flow-result.ts'
import { isMadeOnMeta } from '../records/flow-ads.ts'
import { isAdsFlow, type PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { storedFlow, storeFlow } from './flows-store.ts'
import { setFlowValue, statusWritesOf, useFlowsUi } from './flows-ui.ts'
import { runAds } from './run-ads.ts'
import { switchAds } from './switch-ads.ts'
import { flowNow } from './write-flow.ts'

const COPY = RETARGETING_COPY

const isLive = (flow: PageFlow) => isFlowLive(useFlowsUi.getState(), flow)
/** Also true while Meta or an unfinished write makes the flow look off. */
const isStoredLive = ({ id }: PageFlow) => storedFlow(id)?.status === 'live'

/** Turns a flow on. With `undoable`, the result offers an undo. */
export async function turnOn(flowId: string, undoable = false): Promise<FlowResult> {
  const flow = flowNow(flowId)
  if (!flow) return NOTHING
  const undo = undoable && { undo: () => undoTurnOn(flow.id) }
  if (isAdsFlow(flow)) {
    if (!isMadeOnMeta(flow)) return isLive(flow) ? NOTHING : runAds(flow.id)
    if (isLive(flow) && isStoredLive(flow)) return NOTHING
    const result = await switchAds(flow, 'live', 'on')
    const present = flowNow(flowId)
    // The ad had been deleted at Meta. The second attempt uses another ad or creates a new one.
    if (present && present.ads?.adId !== flow.ads?.adId && !isLive(present)) {
      return turnOn(flowId, undoable)
    }
    // After a rehearsal there is nothing to undo.
    return result.ok && isStoredLive(flow) ? { ...result, ...undo } : result
  }
  if (isLive(flow)) return NOTHING
  if (!flow.triggerDef) return refusedWith(COPY.flow.pickEvent)

  const before = statusOf(useFlowsUi.getState(), flow)
  const result = await writeStatus(flow, 'live')
  if (!result.ok) return result
  setFlowValue('previous', flow.id, before)
  useFlowsUi.setState({ fresh: flow.id })
  return { ok: true, message: COPY.done.on(flow.name), icon: 'zap', ...undo }
}

export async function turnOff(flowId: string): Promise<FlowResult> {
  const flow = flowNow(flowId)
  if (!flow || !(isLive(flow) || isStoredLive(flow))) return NOTHING
  if (isMadeOnMeta(flow)) return switchAds(flow, 'off', 'off')
  const result = await writeStatus(flow, 'off')
  return result.ok ? { ok: true, message: COPY.done.off(flow.name), icon: 'pause' } : result
}

/** Restores the status that a flow had before it was turned on. */
export async function undoTurnOn(flowId: string): Promise<FlowResult> {
  const flow = flowNow(flowId)
  if (!flow || !isStored(flow) || !(isLive(flow) || isStoredLive(flow))) return NOTHING
  const before = useFlowsUi.getState().previous[flow.id] ?? 'off'
  if (isMadeOnMeta(flow)) return switchAds(flow, before, 'undo')
  const result = await writeStatus(flow, before)
  if (!result.ok) return result
  setFlowValue('previous', flow.id)
  return { ok: true, message: COPY.done.offAgain(flow.name), icon: 'undo' }
}

async function writeStatus({ id }: PageFlow, status: FlowStatus): Promise<FlowResult> {
  try {
    await statusWritesOf(id).write(
      () => status,
      () => storeFlow(id, { status }),
    )
    return { ok: true }
  } catch (error) {
    return refusalOf(error)
  }
}
