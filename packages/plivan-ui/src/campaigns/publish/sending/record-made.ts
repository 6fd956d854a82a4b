import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { serverTime, timeStamp } from '../../../core/transport/server-clock.ts'
import { logActivity } from '../../entry/activity-log.ts'
import type { AdSetView } from '../../state/campaigns-data.ts'
import { campaignsNow } from '../../state/campaigns-now.ts'
import { newBatchId, type PublishBatch, type PublishedAd } from '../../state/publish-batches.ts'
import { writeLinks } from '../../state/write-links.ts'
import { withoutRows } from '../list/list-changes.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { batchesNow, noteOutcomes } from './batches.ts'
import { findMadeAd } from './find-made-ad.ts'

/** A batch without its ads. */
export type BatchInfo = Omit<PublishBatch, 'ads'>

export function newBatch({ id, campaignId }: AdSetView): BatchInfo {
  const now = new Date(serverTime())
  return { id: newBatchId(now.getTime()), adsetId: id, campaignId, at: now.toISOString() }
}

interface Made {
  adId?: string | undefined
  creativeId?: string | null | undefined
  isTrial?: boolean
}

/** Removes a published row from the list and saves its outcome. Never rejects. */
export async function recordMade(
  batch: BatchInfo,
  entry: PublishedAd,
  { adId, creativeId, isTrial }: Made,
) {
  const at = timeStamp()
  const { error: _, unsure: _unsure, ...made } = entry
  // If the answer had no id for the ad, the ad still has to be found in the account.
  const found = adId ? { adId } : { unsure: !isTrial || undefined }
  const ad: PublishedAd = { ...made, status: 'done', at, ...found }
  const noted = noteOutcomes(batch.adsetId, [{ kind: 'put', batch, ad }])
  const { adsetId, campaignId } = batch
  const link = { renderId: entry.creativeId, creativeId: creativeId ?? null, adsetId, campaignId }
  const log = {
    kind: 'publish',
    campaignId,
    at: batch.at,
    note: PUBLISH_COPY.logged(publishedIn(batch)),
  } as const
  await Promise.all([
    noted,
    logActivity([log], withoutRows([entry.id])),
    adId && writeLinks([{ ...link, adId, at }]),
  ])
}

const publishedIn = ({ id, adsetId }: BatchInfo) =>
  batchesNow(adsetId)
    .find((batch) => batch.id === id)
    ?.ads.filter(({ status }) => status === 'done').length ?? 0

/**
 * True if it is unknown whether the ad was created, because the window closed or no answer arrived.
 */
export const isUnsure = ({ status, unsure }: PublishedAd) =>
  status === 'publishing' || unsure === true

/**
 * Searches the account for ads whose requests were never answered. `isAtWork` returns whether this
 * window is publishing a row.
 */
export async function settleUnsure(
  adSetId: string,
  tree: MetaTree,
  isAtWork = (_rowId: string) => false,
) {
  const batches = batchesNow(adSetId)
  const known = new Set([
    ...campaignsNow().published.map(({ adId }) => adId),
    ...batches.flatMap(({ ads }) => ads.flatMap(({ adId }) => adId ?? [])),
  ])
  const found = batches.flatMap(({ ads, ...batch }) =>
    ads.flatMap((entry) => {
      if (!isUnsure(entry) || isAtWork(entry.id)) return []
      const ad = findMadeAd(tree, adSetId, entry, known)
      if (!ad) return []
      known.add(ad.id)
      return [{ batch, entry, made: { adId: ad.id, creativeId: ad.creative?.id } }]
    }),
  )
  await Promise.all(found.map(({ batch, entry, made }) => recordMade(batch, entry, made)))
}
