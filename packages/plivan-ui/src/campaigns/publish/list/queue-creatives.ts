import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { type ActionResult, NOTHING } from '../../../core/actions/action-result.ts'
import { whereOf } from '../../entry/where.ts'
import { targetAdSet } from '../../rows/publish-words.ts'
import type { AdSetView, CampaignsData } from '../../state/campaigns-data.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { addPending, renewListed } from './add-pending.ts'
import { pendingOf } from './publish-list.ts'

const COPY = PUBLISH_COPY.queued

interface ListKeeper {
  load: () => Promise<CampaignsData | null>
  pendingOf: (adSetId: string) => readonly PendingEntry[]
  addPending: (
    data: CampaignsData,
    adSet: AdSetView,
    items: readonly LibraryItem[],
  ) => Promise<void>
  /** Lists these items in their present version. Returns those that had an earlier one. */
  renewListed: (items: readonly LibraryItem[]) => Promise<readonly LibraryItem[]>
}

interface QueueCreative {
  creative: LibraryItem
  adsetId?: string
  campaignId?: string
}

/**
 * Creates the operations that add Library items to a publish list, independent of where the list is
 * stored.
 */
export function createQueueing(list: ListKeeper) {
  /** Adds items to the list of an ad set, except those that are already on it. */
  async function queueCreatives(
    items: readonly LibraryItem[],
    adSetId: string,
  ): Promise<ActionResult> {
    const data = await list.load()
    const adSet = data?.adSets.find(({ id }) => id === adSetId)
    if (!data || !adSet || items.length === 0) return NOTHING
    const listed = new Set(list.pendingOf(adSetId).map(({ creativeId }) => creativeId))
    const wanted = [...new Map(items.map((item) => [item.id, item])).values()]
    const fresh = wanted.filter(({ id }) => !listed.has(id))
    await list.addPending(data, adSet, fresh)
    const renewed = await list.renewListed(wanted.filter(({ id }) => listed.has(id)))
    const changed = [...fresh, ...renewed]
    const already = wanted.filter((item) => !changed.includes(item))
    const message = queuedManyToast(changed, already, adSet.name)
    const { route } = whereOf(data, { campaignId: adSet.campaignId, adsetId: adSetId })
    return { ok: true, message, route }
  }

  /** Adds one item to the list of the given ad set, or of the likeliest one if none is given. */
  async function queueCreative({ creative, ...wanted }: QueueCreative) {
    const data = await list.load()
    const adSet = data && targetAdSet(data, wanted)
    return adSet ? queueCreatives([creative], adSet.id) : NOTHING
  }

  return { queueCreative, queueCreatives }
}

export const { queueCreative, queueCreatives } = createQueueing({
  load: loadCampaigns,
  pendingOf,
  addPending,
  renewListed,
})

function queuedManyToast(
  fresh: readonly LibraryItem[],
  already: readonly LibraryItem[],
  adSet: string,
) {
  const title = (fresh[0] ?? already[0])?.name ?? ''
  if (fresh.length === 0) {
    return already.length === 1
      ? COPY.oneListed(title, adSet)
      : COPY.allListed(already.length, adSet)
  }
  if (already.length > 0) return COPY.some(fresh.length, title, adSet, already.length)
  return fresh.length === 1 ? COPY.one(title, adSet) : COPY.many(fresh.length, adSet)
}
