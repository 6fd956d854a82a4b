import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { reloadTrees } from '../entry/meta-tree.ts'
import { logActivity } from '../state/activity-log.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { switchKey, useOwnSwitches } from '../state/own-switches.ts'
import { campaignsNow } from '../state/use-campaigns.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'
import { setStatusesOnMeta } from './set-statuses.ts'
import { switchedWords } from './switched-words.ts'

const COPY = OPERATIONS_COPY.switch

export interface SwitchTarget {
  id: string
  name: string
  campaignId: string
  /** What is wanted. */
  on: boolean
}

export interface FailedSwitch extends SwitchTarget {
  reason: string
}

export interface Switched {
  moved: readonly SwitchTarget[]
  failed: readonly FailedSwitch[]
}

/** The ads whose switches Meta is asked to change just now. */
export const useSwitching = create<{ ids: readonly string[] }>(() => ({ ids: [] }))
onSignOut(() => useSwitching.setState({ ids: [] }))

/** Turns ads on and pauses others, each with its own outcome. */
export async function switchAds(targets: readonly SwitchTarget[]) {
  const busy = useSwitching.getState().ids
  const free = targets.filter(({ id }) => !busy.includes(id))
  if (free.length === 0) return { result: NOTHING, moved: [], failed: [] }

  const ids = free.map(({ id }) => id)
  useSwitching.setState({ ids: [...busy, ...ids] })
  try {
    return await switchOnMeta(free)
  } finally {
    useSwitching.setState((now) => ({ ids: now.ids.filter((id) => !ids.includes(id)) }))
  }
}

async function switchOnMeta(
  targets: readonly SwitchTarget[],
): Promise<Switched & { result: ActionResult<{ partly?: boolean }> }> {
  const idsOf = (on: boolean) => targets.flatMap((target) => (target.on === on ? [target.id] : []))
  const turnedOn = await setStatusesOnMeta(idsOf(true), 'active')
  const paused = await setStatusesOnMeta(idsOf(false), 'paused')

  await reloadTrees()

  const reasons = new Map([...turnedOn.reasons, ...paused.reasons])
  const isUnanswered = [turnedOn, paused].some(({ refusal }) => refusal?.why === 'unknown')
  const moved = targets.filter(
    (target) => !reasons.has(target.id) || (isUnanswered && isAsWanted(target)),
  )
  const failed = targets
    .filter((target) => !moved.includes(target))
    .map((target) => ({ ...target, reason: reasons.get(target.id) ?? '' }))
  if (moved.length > 0) await logSwitches(moved)

  const message = switchedWords({ moved, failed })
  if (moved.length > 0) {
    return { moved, failed, result: { ok: true, partly: failed.length > 0, message } }
  }
  const refusal = turnedOn.refusal ?? paused.refusal
  const error = new Error(message)
  const refused = { ok: false, why: 'refused', error, ...refusal, message } as const
  return { moved, failed, result: refusal?.why === 'nothing' ? refusal : refused }
}

/** Without an answer only the account, which has been read again, tells what has changed. */
const isAsWanted = ({ id, on }: SwitchTarget) =>
  campaignsNow().data?.ads.find((ad) => ad.id === id)?.isOn === on

async function logSwitches(moved: readonly SwitchTarget[]) {
  const at = new Date().toISOString()
  const entries = moved.map(({ id, name, campaignId, on }): ActivityEntry => ({
    kind: on ? 'on' : 'off',
    campaignId,
    adId: id,
    at,
    note: on ? COPY.loggedOn(name) : COPY.loggedOff(name),
  }))
  useOwnSwitches.setState(({ keys }) => ({ keys: new Set([...keys, ...entries.map(switchKey)]) }))
  await logActivity(entries)
}
