import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useProductsStore } from '../../../brands/entry/products-store.ts'
import { type ActionResult, NOTHING, resultOf } from '../../../core/actions/action-result.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { api } from '../../../core/api/api.ts'
import { CAMPAIGNS_COPY } from '../../campaigns-copy.ts'
import { otherProductAt, productNamed } from '../../checks/product-pages.ts'
import { isUnwritten } from '../../rows/publish-words.ts'
import { loadCampaigns } from '../../state/campaigns-now.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { refuseWithCode } from '../../state/refusals.ts'
import { addPending, renewListed } from '../list/add-pending.ts'
import { pendingOf } from '../list/publish-list.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import { writeNow } from '../words/ad-words.ts'
import { publishRows } from './publish-rows.ts'

const COPY = PUBLISH_COPY.outcome
const attaching = createOneAtATime()

/**
 * Publishes a Library item immediately as a paused ad in the campaign's first ad set. The item is
 * added to the publish list to get its ad copy, and remains there if it cannot be published.
 */
export const attach = (
  creative: LibraryItem | string,
  campaignId: string,
): Promise<ActionResult<{ partly?: boolean }>> => {
  const id = typeof creative === 'string' ? creative : creative.id
  return attaching.run(`${campaignId} ${id}`, async () => {
    if (typeof creative !== 'string') return publishAtOnce(creative, campaignId)
    const item = await resultOf(api.library.asset(id))
    return item.ok ? publishAtOnce(item.value, campaignId) : item
  })
}

async function publishAtOnce(
  item: LibraryItem,
  campaignId: string,
): Promise<ActionResult<{ partly?: boolean }>> {
  // The ad may need a product's link, which a colleague may have changed.
  const [data] = await Promise.all([loadCampaigns(), useProductsStore.getState().refresh()])
  const campaign = data?.campaigns.find(({ id }) => id === campaignId)
  const adSet = data?.adSets.find((one) => one.campaignId === campaignId)
  if (!data || !campaign) return NOTHING
  if (!adSet) return refuseWithCode('NO_AD_SET', CAMPAIGNS_COPY.campaign.empty)

  const rowNow = () => pendingOf(adSet.id).find(({ creativeId }) => creativeId === item.id)
  const lacksWords = (row: PendingEntry) => isUnwritten(row, data, item.name)
  if (rowNow()) await renewListed([item])
  else await addPending(data, adSet, [item], false)
  const listed = rowNow()
  if (listed && lacksWords(listed)) await writeNow(listed)
  const row = rowNow()
  if (!row) return NOTHING
  if (lacksWords(row) || (await mayLeadToOther(row, item))) {
    return { ok: true, partly: true, message: PUBLISH_COPY.queued.one(item.name, adSet.name) }
  }

  // `publishAll` would do nothing while other rows of the ad set are being published.
  const outcome = await publishRows(adSet.id, [row.id])
  if ('ok' in outcome) return outcome
  const { made, isTrial, held, problem } = outcome
  if (made === 0) return held ?? problem ?? NOTHING
  // The link usually comes from another ad, and the operator has not seen it yet.
  const message = isTrial ? COPY.trial(1) : COPY.attached(item.name, campaign.name, row.link)
  return { ok: true, message }
}

/** Whether the link, taken from another ad, may lead to a product that the item does not show. */
async function mayLeadToOther({ link }: PendingEntry, { productId, product }: LibraryItem) {
  const shown = productId || product
  await useProductsStore.getState().load()
  const { status, real: products } = useProductsStore.getState()
  if (status !== 'ready') return shown !== ''
  const own = productNamed(products, shown)
  return Boolean(own && otherProductAt(link, own.link, products))
}
