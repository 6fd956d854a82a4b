import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { slugNow, useProductsStore } from '../../brands/entry/products-store.ts'
import '../../campaigns/entry/campaigns.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { faceOf } from '../../frame/face.ts'
import type { AssistantState } from '../skills/ask-answer.ts'
import type { AssistantCampaign } from '../skills/campaign-skill.ts'
import { supportAvailable, useSupportStore } from '../support/support-store.ts'
import { knownFlows } from './flows.ts'
import { campaignAt } from './page-context.ts'
import { useAssistantRenders } from './renders.ts'

type CampaignsSnapshot = ReturnType<ReturnType<typeof getAdapters>['campaigns']['getSnapshot']>

export const campaignsOf = ({ data }: Pick<CampaignsSnapshot, 'data'>): AssistantCampaign[] =>
  (data?.campaigns ?? []).map(({ id, name, status, budget, totals }) => ({
    id,
    name,
    isRunning: status !== 'paused',
    budget,
    spend: totals.spend,
    purchases: totals.orders,
  }))

/** The current facts about the shop, for a message written at this address. */
export function assistantState(path: string): AssistantState {
  const campaigns = getAdapters().campaigns.getSnapshot()
  const { items, status, error } = useAssistantRenders.getState()
  const flows = knownFlows()
  return {
    platform: faceOf(usePlivan.getState().session),
    ...(flows && { flows }),
    support: supportAvailable(useSupportStore.getState()),
    campaigns: campaignsOf(campaigns),
    currency: campaigns.data?.currency,
    openCampaignId: campaignAt(path),
    renders: items.map((item) => ({ ...item, product: productNameOf(item) })),
    rendersStatus: status,
    rendersError: error,
  }
}

/** The Library may list a product by its slug, which nobody should have to read. */
function productNameOf({ productId, product }: LibraryItem) {
  const slug = slugNow(productId || product)
  return useProductsStore.getState().real.find((one) => one.slug === slug)?.name ?? product
}
