import type { Insights } from '@plivan/contract/records/insights.ts'
import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { totalsOfMetrics } from '../../campaigns/entry/totals.ts'
import { fx, money2, num, pct, usd } from '../../lib/figures.ts'
import { dashUnless } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'
import type { AdsFilters } from './filters.ts'

type InsightsCampaign = Insights['campaigns'][number]

/** Data from Campaigns about the connected ad account. It may be newer than the figures. */
export interface CampaignPlaces {
  statusOf: (campaignId: string) => CampaignRow['status'] | undefined
  /** Undefined for an ad set that Campaigns does not know. */
  isRunning: (adsetId: string) => boolean | undefined
  /** The page of a campaign or ad set; empty if it belongs to another account. */
  routeOf: (campaignId: string, adsetId?: string) => string
}

export const NO_PLACES: CampaignPlaces = {
  statusOf: () => undefined,
  isRunning: () => undefined,
  routeOf: () => '',
}

export type Cells = ReturnType<typeof cellsOf>

export interface CampaignRow {
  id: string
  name: string
  status: 'active' | 'learning' | 'paused'
  cells: Cells
  open: boolean
  route: string
  adSets: { id: string; name: string; paused: boolean; cells: Cells; route: string }[]
}

/** The campaigns with their ad sets, the most expensive first. */
export function realCampaignRows(
  { campaigns, currency, firstParty }: Insights,
  { open }: Pick<AdsFilters, 'open'>,
  places = NO_PLACES,
): CampaignRow[] {
  const cells = (metrics: MetaMetrics) =>
    cellsOf(metrics, currency, firstParty?.available === false)
  return campaigns
    .toSorted((a, b) => b.metrics.spend - a.metrics.spend)
    .map((campaign) => ({
      id: campaign.id,
      name: campaign.name,
      status: places.statusOf(campaign.id) ?? statusOf(campaign),
      cells: cells(campaign.metrics),
      open: open[campaign.id] === true,
      route: places.routeOf(campaign.id),
      adSets: campaign.adsets.map((adSet) => ({
        id: adSet.id,
        name: adSet.name,
        paused: !(
          places.isRunning(adSet.id) ??
          (adSet.status === 'active' && adSet.effectiveStatus === 'ACTIVE')
        ),
        cells: cells(adSet.metrics),
        route: places.routeOf(campaign.id, adSet.id),
      })),
    }))
}

function statusOf({ learning, status }: InsightsCampaign) {
  if (learning) return 'learning'
  return status === 'active' ? 'active' : 'paused'
}

/** Formats purchases as Meta counts them and, in the "real" columns, the shop's own orders. */
export function cellsOf(metrics: MetaMetrics, currency: string, ordersUnavailable = false) {
  const { spend, orders, sales, metaOrders, metaSales, impressions, clicks } = totalsOfMetrics(
    metrics,
    0,
  )
  const ratio = (part: number, whole: number) => (whole > 0 ? part / whole : 0)
  const own = (text: string) => (ordersUnavailable ? DATA_COPY.campaigns.unknown : text)
  return {
    spend: usd(spend, currency),
    purchases: num(metaOrders),
    roas: fx(spend > 0 ? metaSales / spend : metrics.roas),
    cpa: dashUnless(money2(ratio(spend, metaOrders), currency), metaOrders > 0),
    realRoas: own(fx(ratio(sales, spend))),
    realCpa: own(dashUnless(money2(ratio(spend, orders), currency), orders > 0)),
    cpm: money2(metrics.cpm ?? ratio(spend * 1000, impressions), currency),
    ctr: pct(metrics.ctr ?? ratio(clicks * 100, impressions)),
  }
}
