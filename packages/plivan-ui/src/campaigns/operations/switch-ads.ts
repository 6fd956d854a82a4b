import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { logActivity } from '../entry/activity-log.ts'
import { reloadTrees } from '../entry/meta-tree.ts'
import { notePublishedLive, publishedOf } from '../publish/sending/lately.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import type { ActivityEntry } from '../state/campaigns-state.ts'
import { switchKey, useOwnSwitches } from '../state/own-switches.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'
import { setStatusesOnMeta } from './set-statuses.ts'
import { switchedAdsToast } from './switched-ads-toast.ts'

const COPY = OPERATIONS_COPY.switch

export interface SwitchWish {
  adId: string
  on: boolean
}

export interface SwitchTarget extends SwitchWish {
  name: string
  campaignId: string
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
export async function switchAds(wishes: readonly SwitchWish[]) {
  const busy = useSwitching.getState().ids
  const last = new Map(wishes.map(({ adId, on }) => [adId, on]))
  const targets = [...last].flatMap(([adId, on]): SwitchTarget[] => {
    const ad = switchStateOf(adId)
    if (!ad || ad.live === on || busy.includes(adId)) return []
    return [{ adId, on, name: ad.name, campaignId: ad.campaignId }]
  })
  if (targets.length === 0) return { result: NOTHING, moved: [], failed: [] }

  const ids = targets.map(({ adId }) => adId)
  useSwitching.setState({ ids: [...busy, ...ids] })
  try {
    return await switchOnMeta(targets)
  } finally {
    useSwitching.setState((now) => ({ ids: now.ids.filter((id) => !ids.includes(id)) }))
  }
}

/** A new ad can be switched before the account lists it. */
function switchStateOf(adId: string) {
  const ad = campaignsNow().data?.ads.find(({ id }) => id === adId)
  if (ad) return { name: ad.name, campaignId: ad.campaignId, live: ad.isOn }
  const published = publishedOf(adId)
  if (!published) return undefined
  const { entry, press } = published
  return { name: entry.name, campaignId: press.campaignId, live: entry.live === true }
}

async function switchOnMeta(
  targets: readonly SwitchTarget[],
): Promise<Switched & { result: ActionResult<{ partly?: boolean }> }> {
  const idsOf = (on: boolean) =>
    targets.flatMap((target) => (target.on === on ? [target.adId] : []))
  const turnedOn = await setStatusesOnMeta(idsOf(true), 'active')
  const paused = await setStatusesOnMeta(idsOf(false), 'paused')

  await reloadTrees()

  const reasons = new Map([...turnedOn.reasons, ...paused.reasons])
  const isUnanswered = [turnedOn, paused].some(({ refusal }) => refusal?.why === 'unknown')
  const moved = targets.filter(
    (target) => !reasons.has(target.adId) || (isUnanswered && isAsWanted(target)),
  )
  const failed = targets
    .filter((target) => !moved.includes(target))
    .map((target) => ({ ...target, reason: reasons.get(target.adId) ?? '' }))
  if (moved.length > 0) await Promise.all([logSwitches(moved), notePublishedLive(moved)])

  const message = switchedAdsToast({ moved, failed })
  if (moved.length > 0) {
    return { moved, failed, result: { ok: true, partly: failed.length > 0, message } }
  }
  const refusal = turnedOn.refusal ?? paused.refusal
  const error = new Error(message)
  const refused = { ok: false, why: 'refused', error, ...refusal, message } as const
  return { moved, failed, result: refusal?.why === 'nothing' ? refusal : refused }
}

/** Without an answer only the account, which has been read again, tells what has changed. */
const isAsWanted = ({ adId, on }: SwitchTarget) =>
  campaignsNow().data?.ads.find(({ id }) => id === adId)?.isOn === on

async function logSwitches(moved: readonly SwitchTarget[]) {
  const at = timeStamp()
  const entries = moved.map(({ adId, name, campaignId, on }): ActivityEntry => ({
    kind: on ? 'on' : 'off',
    campaignId,
    adId,
    at,
    note: on ? COPY.loggedOn(name) : COPY.loggedOff(name),
  }))
  useOwnSwitches.setState(({ keys }) => ({ keys: new Set([...keys, ...entries.map(switchKey)]) }))
  await logActivity(entries)
}
