import { type ActionNotDone, refusalOf } from '../../../core/actions/action-result.ts'
import { timeStamp } from '../../../core/transport/server-clock.ts'
import { heldTree, readAccount, reloadTrees } from '../../entry/meta-tree.ts'
import { keepOwnAd } from '../../entry/own-steps.ts'
import type { PendingEntry, StoredCreative } from '../../state/campaigns-state.ts'
import type { PublishedAd } from '../../state/publish-batches.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { noteOutcomes, outcomeOf, reserve } from './batches.ts'
import { publishOne } from './publish-one.ts'
import { isUnsure, type BatchInfo, recordMade, settleUnsure } from './record-made.ts'

const COPY = PUBLISH_COPY.outcome

type RowResult =
  | { ok: true; isTrial: boolean }
  /** Another member has published the row or is publishing it. */
  | { ok: true; by: 'other' }
  | ActionNotDone

/**
 * Publishes one row exactly once. If an earlier attempt was never answered, its ad is searched for
 * in the account first. No two windows send the same row.
 */
export async function publishRow(
  batch: BatchInfo,
  row: PendingEntry,
  creative: StoredCreative | undefined,
): Promise<RowResult> {
  const { adsetId } = batch
  const isMade = () => outcomeOf(adsetId, row.id)?.status === 'done'
  const before = outcomeOf(adsetId, row.id)
  if (before && isUnsure(before)) {
    const account = await readAccount()
    if (!account.ok) return account
    await settleUnsure(adsetId, account.tree)
    if (isMade()) return { ok: true, isTrial: false }
  }

  const entry: PublishedAd = {
    id: row.id,
    creativeId: row.creativeId,
    name: row.name,
    pageId: row.pageId?.trim() || undefined,
    status: 'publishing',
    at: timeStamp(),
  }
  try {
    if (!(await reserve(adsetId, batch, entry))) return { ok: true, by: 'other' }
  } catch (error) {
    // Nothing has been sent to Meta, whether or not this write was saved.
    const result = refusalOf(error)
    return result.why === 'nothing'
      ? result
      : { ok: false, why: 'refused', error, message: COPY.notReserved(result.message) }
  }

  const result = await publishOne(row, creative)
  if (result.ok) {
    if (result.adId) {
      const { name, headline, text, link } = row
      const place = { adsetId, campaignId: batch.campaignId }
      const shown = { headline, text, link, thumbnailUrl: result.picture }
      keepOwnAd(heldTree()?.accountId, { ...place, id: result.adId, name, creative: shown })
    }
    await recordMade(batch, entry, result)
    if (!result.adId && !result.isTrial) await settleFromMeta(adsetId)
    return { ok: true, isTrial: result.isTrial }
  }
  // After a sign-out, another user may be using this window.
  if (result.why === 'nothing') return result
  const isUnknown = result.why === 'unknown'
  const message = isUnknown ? COPY.noAnswer : result.message
  const ad: PublishedAd = {
    ...entry,
    status: 'failed',
    error: message,
    // Keeps the time of the request: if the ad exists, it was created after that.
    ...(isUnknown ? { unsure: true } : { at: timeStamp() }),
  }
  await noteOutcomes(adsetId, [{ kind: 'put', batch, ad }])
  if (!isUnknown) return result
  await settleFromMeta(adsetId)
  return isMade() ? { ok: true, isTrial: false } : { ...result, message }
}

async function settleFromMeta(adSetId: string) {
  await reloadTrees()
  const tree = heldTree()
  if (tree) await settleUnsure(adSetId, tree)
}
