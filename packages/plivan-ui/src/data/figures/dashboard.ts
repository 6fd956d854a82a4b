import type { Insights } from '@plivan/contract/records/insights.ts'
import { DATA_COPY as COPY } from '../data-copy.ts'
import { adsVsLabel, rangeTitle, withUpdatedAt } from '../entry/range-words.ts'
import { type FlowsResults, NO_FLOWS } from '../entry/sales-sources.ts'
import { realBreakdown } from './breakdown.ts'
import { type CampaignPlaces, realCampaignRows } from './campaign-rows.ts'
import { realChart } from './chart.ts'
import { type AdsFilters, ALL_CAMPAIGNS } from './filters.ts'
import { realKeyMetrics } from './key-metrics.ts'
import { realPulse, realPulseCards } from './pulse.ts'
import { realSources } from './sources.ts'

interface DashboardOptions extends Partial<FlowsResults> {
  /**
   * The campaigns known from other answers, so that the filter lists all of them while one is
   * selected.
   */
  campaigns?: ReadonlyMap<string, string>
  places?: CampaignPlaces
}

export type AdsDashboard = ReturnType<typeof buildRealAdsDashboard>

/** Builds all texts and figures of the Data page. */
export function buildRealAdsDashboard(
  insights: Insights,
  filters: AdsFilters,
  now: Date,
  { campaigns = new Map(), places, ...flows }: DashboardOptions = {},
) {
  const { totals, currency } = insights
  const vsLabel = adsVsLabel(filters.range, filters.compare)
  const isWholeShop = filters.campaign === ALL_CAMPAIGNS
  const sources = (metaConnected: boolean) =>
    realSources({ ...NO_FLOWS, ...flows, totals, metaConnected, currency, isWholeShop })
  const known = new Map([
    ...campaigns,
    ...insights.campaigns.map(({ id, name }) => [id, name] as const),
  ])
  return {
    filters,
    sub: withUpdatedAt(rangeTitle(filters.range), insights.fetchedAt),
    vsLabel,
    campaignOptions: [
      { id: ALL_CAMPAIGNS, label: COPY.filters.allCampaigns },
      ...[...known].map(([id, label]) => ({ id, label })),
    ],
    keyMetrics: realKeyMetrics(insights, filters),
    chart: realChart(insights, filters, now),
    sources: sources(true),
    sourcesWithoutMeta: sources(false),
    campaigns: realCampaignRows(insights, filters, places),
    campaignsMeta: COPY.campaigns.count(insights.campaigns.length),
    pulse: realPulse(realPulseCards(insights, vsLabel), filters),
    breakdown: realBreakdown(insights, filters),
    /** Shown under the key metrics when the shop's own orders are not known. */
    firstPartyNote: insights.firstParty?.available === false ? COPY.ordersMissing : null,
  }
}
