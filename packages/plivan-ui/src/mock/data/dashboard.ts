import type { AdsSummary } from '../../data/ask/summary.ts'
import { DATA_COPY as COPY } from '../../data/data-copy.ts'
import { adsVsLabel, rangeTitle } from '../../data/entry/range-words.ts'
import { type CampaignRow, cellsOf } from '../../data/figures/campaign-rows.ts'
import type { AdsDashboard } from '../../data/figures/dashboard.ts'
import { type AdsFilters, ALL_CAMPAIGNS } from '../../data/figures/filters.ts'
import type { KeyMetric } from '../../data/figures/key-metrics.ts'
import { isChartMetric, KEY_METRICS, textOf } from '../../data/figures/measures.ts'
import { realPulse } from '../../data/figures/pulse.ts'
import { placesOf } from '../../data/reads/places.ts'
import type { MockAccount } from '../campaigns/campaigns-store.ts'
import { shownAccount } from '../campaigns/shown-account.ts'
import { adsBreakdown } from './breakdown.ts'
import { CHANGES } from './changes.ts'
import { adsChart } from './chart.ts'
import { mockPulse } from './pulse.ts'
import { adsSources } from './sources.ts'
import { adsSummary } from './summary.ts'
import { adsOfCampaign, filteredTotals, totalsForRange } from './totals.ts'

const CURRENCY = 'USD'

/** Everything that the Data page shows about the sample shop. */
export const buildAdsDashboard = (
  account: MockAccount,
  filters: AdsFilters,
  now: Date,
): AdsDashboard & { summary: AdsSummary } => ({
  filters,
  sub: rangeTitle(filters.range),
  vsLabel: adsVsLabel(filters.range, filters.compare),
  campaignOptions: [
    { id: ALL_CAMPAIGNS, label: COPY.filters.allCampaigns },
    ...account.campaigns.map(({ id, name }) => ({ id, label: name })),
  ],
  keyMetrics: adsKeyMetrics(account, filters, now),
  chart: adsChart(account, filters, now),
  sources: adsSources(account, filters.range, now, true),
  sourcesWithoutMeta: adsSources(account, filters.range, now, false),
  campaigns: adsCampaignRows(account, filters, now),
  campaignsMeta: COPY.campaigns.count(account.campaigns.length),
  pulse: adsPulse(filters),
  breakdown: adsBreakdown(account, filters, now),
  firstPartyNote: null,
  summary: adsSummary(account, filters, now),
})

function adsKeyMetrics(account: MockAccount, filters: AdsFilters, now: Date): KeyMetric[] {
  const totals = filteredTotals(account, filters, now)
  return KEY_METRICS.map((measure) => {
    const { id, good } = measure
    const change = CHANGES[id]
    const charted = isChartMetric(id)
    return {
      id,
      ...COPY.measures[id],
      value: textOf(measure, measure.valueOf(totals), CURRENCY),
      delta: `${Math.round(Math.abs(change) * 1000) / 10}%`,
      direction: change >= 0 ? 'up' : 'down',
      good: change >= 0 === (good === 'up'),
      charted,
      selected: charted && filters.metric === id,
    }
  })
}

/** The campaigns with their ad sets, sorted by their spend over 30 days, highest first. */
function adsCampaignRows(account: MockAccount, filters: AdsFilters, now: Date): CampaignRow[] {
  const shown = shownAccount(account)
  const { routeOf } = placesOf(shown)
  const cells = (ads: MockAccount['ads']) => cellsOf(totalsForRange(ads, filters, now), CURRENCY)
  return shown.campaigns
    .toSorted((a, b) => b.totals.spend - a.totals.spend)
    .map(({ id, name, status }) => ({
      id,
      name,
      status,
      cells: cells(adsOfCampaign(account, id)),
      open: filters.open[id] === true,
      route: routeOf(id),
      adSets: shown.adSets
        .filter(({ campaignId }) => campaignId === id)
        .map((adSet) => ({
          id: adSet.id,
          name: adSet.name,
          paused: !adSet.isOn,
          cells: cells(account.ads.filter(({ adsetId }) => adsetId === adSet.id)),
          route: routeOf(id, adSet.id),
        })),
    }))
}

const adsPulse = (filters: Pick<AdsFilters, 'pulseAll'>) => realPulse(mockPulse, filters)
