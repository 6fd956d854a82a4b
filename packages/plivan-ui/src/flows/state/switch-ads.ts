import type { FlowStatus } from '@plivan/contract/records/flow.ts'
import { heldTree, reloadTrees } from '../../campaigns/entry/meta-tree.ts'
import { NOTHING, refusalOf } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { untilSignOut } from '../../core/until-sign-out.ts'
import { statusOf } from '../entry/snapshot.ts'
import { type FlowResult, refusedWith } from '../flow-result.ts'
import type { PageFlow } from '../records/page-flow.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { loadFlows, storedFlow, storeFlow } from './flows-store.ts'
import { setFlowValue, statusWritesOf, useFlowsUi } from './flows-ui.ts'
import { flowNow } from './write-flow.ts'

const COPY = RETARGETING_COPY.done

/**
 * Turns a flow's existing ads on or off, both at Meta and in the flow. The result says so if only
 * one of the two worked.
 */
export async function switchAds(
  flow: PageFlow,
  to: FlowStatus,
  kind: 'on' | 'off' | 'undo',
): Promise<FlowResult> {
  const { id } = flow
  const shown = statusOf(useFlowsUi.getState(), flow)
  const before = shown === 'live' ? (storedFlow(id)?.status ?? 'off') : shown
  try {
    return await statusWritesOf(id).write(
      () => to,
      () => write({ flow, to, kind, before }),
    )
  } catch (error) {
    return refusalOf(error)
  }
}

interface AdsSwitch {
  flow: PageFlow
  to: FlowStatus
  kind: 'on' | 'off' | 'undo'
  /** The flow's status when the switch was pressed. */
  before: FlowStatus
}

async function write({ flow: { id, name }, to, kind, before }: AdsSwitch): Promise<FlowResult> {
  const { confirm } = statusWritesOf(id)
  // Clears the status that an earlier, failed switch may have left on screen.
  confirm(() => undefined)
  const { adsetId, adId } = flowNow(id)?.ads ?? {}
  if (!adsetId || !adId) return NOTHING
  const stored = storedFlow(id)?.status ?? before
  const turnsOn = kind === 'on'
  /** After a failure, the flow must not stay marked as on. */
  const putBack = async () => !turnsOn || stored === 'live' || (await putStatusBack(id, stored))
  const notPutBack = () => {
    confirm(() => 'live')
    return COPY.notPutBack(name)
  }

  try {
    // Stored first, so that a member without permission is refused before anything changes at Meta.
    if (turnsOn) await storeFlow(id, { status: 'live' })
  } catch (error) {
    const result = refusalOf(error)
    if (result.why === 'refused' || result.why === 'unknown') await loadFlows(true)
    return result
  }

  try {
    const ad = heldTree()?.ads.find((candidate) => candidate.id === adId)
    if (turnsOn && ad?.status !== 'active') await setAtMeta(adId, true)
    const { dryRun } = await setAtMeta(adsetId, turnsOn)
    if (dryRun) {
      return (await putBack())
        ? { ok: true, message: COPY.rehearsed, icon: 'info' }
        : refusedWith(notPutBack())
    }
    if (!turnsOn) await storeFlow(id, { status: to })
  } catch (error) {
    const result = refusalOf(error)
    if (result.why === 'nothing') return result
    const isBack = await putBack()
    await reloadTrees()
    return isBack ? result : { ...result, message: `${result.message} · ${notPutBack()}` }
  }

  if (turnsOn) {
    setFlowValue('previous', id, before === 'live' ? 'off' : before)
    useFlowsUi.setState({ fresh: id })
  } else if (kind === 'undo') setFlowValue('previous', id)
  await reloadTrees()
  return { ok: true, ...DONE[kind](name) }
}

const DONE = {
  on: (name: string) => ({ message: COPY.adsOn(name), icon: 'zap' }) as const,
  off: (name: string) => ({ message: COPY.adsOff(name), icon: 'info' }) as const,
  undo: (name: string) => ({ message: COPY.offAgain(name), icon: 'undo' }) as const,
}

const setAtMeta = (id: string, on: boolean) =>
  untilSignOut(api.meta.setStatus({ id, status: on ? 'active' : 'paused' }))

/** Tries twice, because a flow that is marked as on while its ads do not run is misleading. */
async function putStatusBack(id: string, status: FlowStatus, triesLeft = 2): Promise<boolean> {
  try {
    await storeFlow(id, { status })
    return true
  } catch {
    if (triesLeft > 1) return putStatusBack(id, status, triesLeft - 1)
    await loadFlows(true)
    return false
  }
}
