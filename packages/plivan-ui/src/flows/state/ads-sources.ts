import { loadAudiences, useAudiencesStore } from '../../campaigns/entry/audiences.ts'
import { campaigns } from '../../campaigns/entry/campaigns.ts'
import { heldTree, loadTree, treeFor, treeReading } from '../../campaigns/entry/meta-tree.ts'
import { whereOf } from '../../campaigns/entry/where.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { ROUTES } from '../../core/routes.ts'
import type { AdsSources, CampaignChoice } from '../entry/snapshot.ts'
import { capAllowedOf } from '../records/flow-ads.ts'
import { isAdsFlow } from '../records/page-flow.ts'
import { flowInsights, readFlowData } from './flow-reads.ts'
import { useFlowsStore } from './flows-store.ts'
import { useFlowsUi } from './flows-ui.ts'

/** The data of the ad account that ads flows can use, as far as it is loaded. */
export function adsSourcesNow(): AdsSources {
  const tree = heldTree()
  const { status, error } = treeReading(queryClient.getQueryState(treeFor().queryKey))
  const { runs, refusals } = useFlowsUi.getState()
  const account = queryClient.getQueryData(flowInsights(null).queryKey)
  return {
    campaigns: campaignChoices(),
    campaignsStatus: status,
    campaignsError: error,
    audiences: useAudiencesStore.getState().audiences,
    currency: tree?.currency,
    accountSpend: account?.totals.spend ?? null,
    runs,
    refusals,
  }
}

function campaignChoices(): CampaignChoice[] {
  const { campaigns: all = [], adsets = [] } = heldTree() ?? {}
  const { data } = campaigns().getSnapshot()
  return all.map((campaign) => ({
    id: campaign.id,
    name: campaign.name,
    objective: campaign.objective,
    capAllowed: capAllowedOf(campaign, adsets),
    holdsBudget: campaign.dailyBudget !== null || campaign.lifetimeBudget != null,
    route: data ? whereOf(data, { campaignId: campaign.id }).route : ROUTES.campaigns,
  }))
}

/** Reads the campaigns and audiences that the steps of an ads flow offer. Never fails. */
export async function loadAdsSources(force = false) {
  await Promise.all([
    campaigns().load(),
    force ? campaigns().reload() : loadTree(),
    loadAudiences({ force }),
    readFlowData(flowInsights(null), force),
  ])
}

/**
 * Reads the figures of the campaigns in which flows run ads. Returns the error of each read, or
 * null.
 */
export async function syncAdsInsights(force = false) {
  const ids = useFlowsStore
    .getState()
    .flows.flatMap((flow) =>
      isAdsFlow(flow) && flow.ads?.adsetId ? (flow.ads.campaignId ?? []) : [],
    )
  if (ids.length === 0) return []
  const [failures] = await Promise.all([
    Promise.all(Array.from(new Set(ids), (id) => readFlowData(flowInsights(id), force))),
    loadTree(),
  ])
  return failures
}
