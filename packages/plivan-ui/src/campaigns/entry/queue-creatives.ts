import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { addRows } from '../publish/list/add-rows.ts'
import { creativeOfItem } from '../publish/list/creative-media.ts'
import { listNow } from '../publish/list/publish-list.ts'
import { PUBLISH_COPY } from '../publish/publish-copy.ts'
import { whereOf } from '../rows/where.ts'
import type { StoredCreative } from '../state/campaigns-state.ts'
import { campaignsNow } from '../state/use-campaigns.ts'

const COPY = PUBLISH_COPY.queued

/** Puts items of the Library on the publish list of an ad set, except those that it holds. */
export async function queueCreatives(
  items: readonly LibraryItem[],
  adSetId: string,
): Promise<ActionResult> {
  const { data } = campaignsNow()
  const adSet = data?.adSets.find(({ id }) => id === adSetId)
  if (!data || !adSet) return NOTHING
  const listed = new Set(listNow(adSetId).map(({ creativeId }) => creativeId))
  const creatives = [...new Map(items.map((item) => [item.id, creativeOfItem(item)])).values()]
  const fresh = creatives.filter(({ id }) => !listed.has(id))
  const already = creatives.filter(({ id }) => listed.has(id))
  await addRows(data, adSet, fresh)
  return {
    ok: true,
    message: queuedMessage(fresh, already, adSet.name),
    route: whereOf(data, { adsetId: adSetId, campaignId: adSet.campaignId }).route,
  }
}

function queuedMessage(
  fresh: readonly StoredCreative[],
  already: readonly StoredCreative[],
  adSet: string,
) {
  const title = (fresh[0] ?? already[0])?.title ?? ''
  if (fresh.length === 0) {
    return already.length === 1
      ? COPY.oneListed(title, adSet)
      : COPY.allListed(already.length, adSet)
  }
  if (already.length > 0) return COPY.some(fresh.length, title, adSet, already.length)
  return fresh.length === 1 ? COPY.one(title, adSet) : COPY.many(fresh.length, adSet)
}
