import { create } from 'zustand'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { onSignOut } from '../../core/sign-out.ts'
import type { StatusStep } from '../entry/account-steps.ts'
import { reloadTrees } from '../entry/meta-tree.ts'
import { noteSteps } from '../entry/note-steps.ts'
import { keepOwnSteps } from '../entry/own-steps.ts'
import { notePublishedLive, publishedOf } from '../publish/sending/recent-batches.ts'
import { listedAd } from '../state/ad-set-range.ts'
import { setStatusesOnMeta } from './set-statuses.ts'
import { switchedAdsToast } from './switched-ads-toast.ts'

export interface SwitchWish {
  adId: string
  on: boolean
}

export interface SwitchTarget extends SwitchWish {
  name: string
}

export interface FailedSwitch extends SwitchTarget {
  reason: string
}

export interface SwitchOutcome {
  moved: readonly SwitchTarget[]
  failed: readonly FailedSwitch[]
}

/** The ads that are being turned on or off at Meta. */
export const useSwitching = create<{ ids: readonly string[] }>(() => ({ ids: [] }))
onSignOut(() => useSwitching.setState({ ids: [] }))

/** Turns ads on or off, and reports the outcome for each ad. */
export async function switchAds(wishes: readonly SwitchWish[]) {
  const busy = useSwitching.getState().ids
  const last = new Map(wishes.map(({ adId, on }) => [adId, on]))
  const targets = [...last].flatMap(([adId, on]): SwitchTarget[] => {
    const ad = switchStateOf(adId)
    if (!ad || ad.live === on || busy.includes(adId)) return []
    return [{ adId, on, name: ad.name }]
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
  const ad = listedAd(adId)
  if (ad) return { name: ad.name, live: ad.status === 'active' }
  const entry = publishedOf(adId)?.entry
  return entry && { name: entry.name, live: entry.live === true }
}

/**
 * Unlike other changes, this one does not read the account first. The new status does not depend on
 * the old one, and an ad keeps spending money until Meta has paused it.
 */
async function switchOnMeta(
  targets: readonly SwitchTarget[],
): Promise<SwitchOutcome & { result: ActionResult<{ partly?: boolean }> }> {
  const idsOf = (on: boolean) =>
    targets.flatMap((target) => (target.on === on ? [target.adId] : []))
  const turnedOn = await setStatusesOnMeta(idsOf(true), 'active')
  const paused = await setStatusesOnMeta(idsOf(false), 'paused')
  const reasons = new Map([...turnedOn.reasons, ...paused.reasons])
  const refusal = turnedOn.refusal ?? paused.refusal
  const isUnanswered = [turnedOn, paused].some((answer) => answer.refusal?.why === 'unknown')
  // If an answer was lost, only the account shows what has changed.
  if (isUnanswered) await reloadTrees()

  const moved = targets.filter(
    ({ adId, on }) => !reasons.has(adId) || (isUnanswered && switchStateOf(adId)?.live === on),
  )
  const failed = targets
    .filter((target) => !moved.includes(target))
    .map((target) => ({ ...target, reason: reasons.get(target.adId) ?? '' }))
  const made = moved.map(stepOf)
  keepOwnSteps(made)
  await Promise.all([
    moved.length > 0 && noteSteps(made),
    moved.length > 0 && notePublishedLive(moved),
    !isUnanswered && reloadTrees(),
  ])

  const message = switchedAdsToast({ moved, failed })
  if (moved.length > 0) {
    return { moved, failed, result: { ok: true, partly: failed.length > 0, message } }
  }
  const error = new Error(message)
  const refused = { ok: false, why: 'refused', error, ...refusal, message } as const
  return { moved, failed, result: refusal?.why === 'nothing' ? refusal : refused }
}

const stepOf = ({ adId, name, on }: SwitchTarget): StatusStep => ({
  kind: 'status',
  id: adId,
  name,
  from: on ? 'paused' : 'active',
  to: on ? 'active' : 'paused',
})
