import { StillLiveSchema } from '@plivan/contract/records/meta-refusal.ts'
import { META_DELETE_MAX } from '@plivan/contract/records/meta-write.ts'
import type { ActionResult } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage, refusalDetails } from '../../core/errors/api-error.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { hideDeleted, reloadTrees } from '../entry/meta-tree.ts'
import { forgetPublished } from '../publish/sending/recent-batches.ts'
import { listedAd } from '../state/ad-set-range.ts'
import type { AdView } from '../state/campaigns-data.ts'
import { campaignsNow } from '../state/campaigns-now.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.deleted

interface Deleted {
  result: ActionResult
  deletedIds: readonly string[]
  /** Ads that are still running, which Meta does not delete. */
  activeIds: readonly string[]
}

const deletions = createOneAtATime()
/** Whether any page is deleting ads. */
export const useIsDeleting = () => deletions.useIsRunning('ads')

/** Deletes ads permanently. Stops at the first refusal. */
export async function deleteAds(ids: readonly string[]): Promise<Deleted> {
  const outcome = await deletions.run('ads', () => deleteAtMeta(ids))
  if (!('result' in outcome)) return { result: outcome, deletedIds: [], activeIds: [] }
  void forgetPublished(outcome.deletedIds)
  return outcome
}

async function deleteAtMeta(ids: readonly string[]): Promise<Deleted> {
  const deletedIds: string[] = []
  for (let at = 0; at < ids.length; at += META_DELETE_MAX) {
    const chunk = ids.slice(at, at + META_DELETE_MAX)
    // oxlint-disable-next-line no-await-in-loop -- an account's changes must reach Meta in order
    const answer = await changeAtMeta(api.meta.deleteAds({ ids: chunk }))
    if (answer.ok) {
      const named = answer.value.deletedIds ?? []
      // If the answer lists no ads, all were deleted except those still running, which Meta never
      // deletes.
      deletedIds.push(...(named.length > 0 ? named : chunk.filter((id) => !isRunning(id))))
      continue
    }
    hideDeleted(deletedIds)
    // oxlint-disable-next-line no-await-in-loop -- the loop ends here
    await reloadTrees()
    if (answer.why === 'unknown') deletedIds.push(...goneFrom(chunk))
    const error = 'error' in answer ? answer.error : undefined
    const activeIds = activeIdsOfRefusal(error, chunk, campaignsNow().data?.ads ?? [])
    return { result: activeIds.length > 0 ? stillLive(activeIds) : answer, deletedIds, activeIds }
  }
  if (deletedIds.length === 0) return { result: stillLive(ids), deletedIds, activeIds: ids }
  hideDeleted(deletedIds)
  await reloadTrees()
  return { result: { ok: true, message: COPY.done(deletedIds.length) }, deletedIds, activeIds: [] }
}

/**
 * Returns the ads that Meta did not delete because they are still running. Older servers only say
 * that there are some.
 */
export function activeIdsOfRefusal(
  error: unknown,
  asked: readonly string[],
  ads: readonly Pick<AdView, 'id' | 'isOn'>[],
) {
  const named = refusalDetails(StillLiveSchema, error)?.activeIds
  if (named) return named.filter((id) => asked.includes(id))
  if (!/deliver|\bactive\b/i.test(errorMessage(error, ''))) return []
  return asked.filter((id) => ads.some((ad) => ad.id === id && ad.isOn))
}

/**
 * Returns the ads that the account, which has just been read again, no longer lists. If the answer
 * was lost, nothing else shows which ads were deleted.
 */
function goneFrom(ids: readonly string[]) {
  const { data } = campaignsNow()
  return data ? ids.filter((id) => !listedAd(id)) : []
}

const isRunning = (id: string) => listedAd(id)?.status === 'active'

const stillLive = (ids: readonly string[]) =>
  refuseWithCode('STILL_LIVE', COPY.stillRun(namesOf(ids)))

const namesOf = (ids: readonly string[]) =>
  (campaignsNow().data?.ads ?? []).flatMap(({ id, name }) => (ids.includes(id) ? [name] : []))
