import { create } from 'zustand'
import { type ActionResult, resultOf } from '../../../core/actions/action-result.ts'
import { derive } from '../../../core/adapters/derive.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { getStateStore, updateState } from '../../../core/slots/server-state.ts'
import { wasRead } from '../../../core/slots/state-slot.ts'
import { timeStamp } from '../../../core/transport/server-clock.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { heldTree, loadTree, reloadTrees } from '../../entry/meta-tree.ts'
import { dismissedWithin, parseDismissed } from '../../state/dismissed-batches.ts'
import type { PublishBatch } from '../../state/publish-batches.ts'
import { reuseList } from '../../state/reuse-records.ts'
import { dismissedKeyOf } from '../../state/slot-keys.ts'
import {
  batchesNow,
  noteOutcomes,
  ownBatchIds,
  readBatchesOf,
  slotOf,
  useUnsavedOps,
} from './batches.ts'
import { usePublishing } from './publish-rows.ts'
import { settleUnsure } from './record-made.ts'

interface RecentBatches {
  /** The ad sets whose pages have been opened. */
  adSetIds: readonly string[]
  /** Batches that the member has cleared in this window, even if that could not be saved. */
  cleared: readonly string[]
}

const useRecentBatches = create<RecentBatches>(() => ({ adSetIds: [], cleared: [] }))
onSignOut(() => useRecentBatches.setState(useRecentBatches.getInitialState()))

const isAtWorkHere = (rowId: string) => usePublishing.getState().ids.includes(rowId)

/**
 * Reads what all members have recently published into an ad set, and which batches this member has
 * cleared.
 */
async function readRecentBatches(adSetId: string) {
  const marks = dismissedKeyOf(adSetId)
  await Promise.all([
    readBatchesOf(adSetId),
    marks && getStateStore().prefetch('user', [marks], true),
  ])
}

/**
 * Reads the recently published ads for the page of an ad set. Ads whose requests were never
 * answered are searched for in the account.
 */
export async function loadJustPublished(adSetId: string) {
  useRecentBatches.setState(({ adSetIds }) => ({ adSetIds: [...new Set([...adSetIds, adSetId])] }))
  await readRecentBatches(adSetId)
  const isOpen = batchesNow(adSetId).some(({ ads }) =>
    ads.some(({ id, status }) => status === 'publishing' && !isAtWorkHere(id)),
  )
  await (isOpen ? reloadTrees() : loadTree())
  const tree = heldTree()
  if (tree) await settleUnsure(adSetId, tree, isAtWorkHere)
}

/** Clears batches for the signed-in member. Other members still see them. */
export async function dismissBatches(
  adSetId: string,
  ids: readonly string[],
): Promise<ActionResult> {
  useRecentBatches.setState(({ cleared }) => ({ cleared: [...cleared, ...ids] }))
  const key = dismissedKeyOf(adSetId)
  if (!key) return { ok: true }
  const at = timeStamp()
  const marks = ids.map((batchId) => ({ batchId, at }))
  const there = new Set(batchesNow(adSetId).map(({ id }) => id))
  return resultOf(
    updateState('user', key, (value) => dismissedWithin(marks, parseDismissed(value), there)),
  )
}

/** Finds the batch and the entry of a recently published ad. */
export function publishedOf(adId: string) {
  for (const { ads, ...batch } of useRecentBatches.getState().adSetIds.flatMap(batchesNow)) {
    const entry = ads.find((ad) => ad.adId === adId)
    if (entry) return { batch, entry }
  }
  return undefined
}

/** Saves whether new ads are on, for members whose windows have not read the account since. */
export async function notePublishedLive(switched: readonly { adId: string; on: boolean }[]) {
  const marks = switched.flatMap(({ adId, on }) => {
    const published = publishedOf(adId)
    if (!published || (published.entry.live ?? false) === on) return []
    const { batch, entry } = published
    return { kind: 'put', batch, ad: { ...entry, live: on || undefined } } as const
  })
  const byAdSet = groupBy(marks, ({ batch }) => batch.adsetId)
  await Promise.all([...byAdSet].map(([adSetId, ops]) => noteOutcomes(adSetId, ops)))
}

/** Removes deleted ads from the stored batches, for every member. */
export async function forgetPublished(adIds: readonly string[]) {
  const gone = groupBy(
    adIds.flatMap((adId) => publishedOf(adId) ?? []),
    ({ batch }) => batch.adsetId,
  )
  await Promise.all(
    [...gone].map(([adSetId, ads]) =>
      noteOutcomes(
        adSetId,
        ads.map(({ batch, entry }) => ({ kind: 'remove', batchId: batch.id, adId: entry.id })),
      ),
    ),
  )
}

let former: Record<'justPublished' | 'running', readonly PublishBatch[]> = {
  justPublished: [],
  running: [],
}

/** The batches that the member has not cleared, and those with ads that are still being published. */
export const recentBatchesSource = derive(
  [getStateStore(), useUnsavedOps, useRecentBatches],
  () => {
    const batches = useRecentBatches.getState().adSetIds.flatMap(batchesNow)
    former = {
      justPublished: reuseList(former.justPublished, batches.filter(isShown)),
      running: reuseList(
        former.running,
        batches.filter(({ ads }) => ads.some(({ status }) => status === 'publishing')),
      ),
    }
    return former
  },
)

/** Whether a batch is visible, because the member has not cleared it. */
function isShown({ id, adsetId }: PublishBatch) {
  const marks = slotOf('user', dismissedKeyOf(adsetId))
  // Hides other windows' batches until it is known which ones the member has cleared. Otherwise, a
  // cleared one would appear briefly.
  if (!wasRead(marks) && !ownBatchIds.has(id)) return false
  const isMarked = parseDismissed(marks.value).some(({ batchId }) => batchId === id)
  return !isMarked && !useRecentBatches.getState().cleared.includes(id)
}
