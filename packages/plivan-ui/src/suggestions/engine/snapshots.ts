import { isForSales } from '@plivan/contract/records/is-for-sales.ts'
import type { MetaAd, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { hasEnded } from '../../campaigns/entry/has-ended.ts'
import { groupBy } from '../../lib/group-by.ts'
import { metricsOf, type ReconciledMetrics, sumMetrics } from './figures.ts'
import { THRESHOLDS, type Thresholds } from './thresholds.ts'
import { computeWinners } from './winners.ts'

/** An ad as the rules judge it. */
export interface CreativeSnapshot {
  adId: string
  adName: string
  adsetId: string
  adsetName: string
  campaignId: string
  campaignName: string
  status: 'ACTIVE' | 'PAUSED'
  /** Null if the ad was not shown today. */
  today: ReconciledMetrics | null
  /** The figures of the last months, today included. */
  lifetime: ReconciledMetrics
  /** Whether the ad is among the best of the whole account. */
  isWinner: boolean
  isAtScale: boolean
  /** False if the ad has no creative to show. */
  hasCreative: boolean
}

/** A running ad set of a campaign that aims at sales. */
export interface AdSetSnapshot {
  adsetId: string
  adsetName: string
  campaignId: string
  campaignName: string
  /** The ad set's own daily budget or its share of the campaign's, in the account's currency. */
  dailyBudgetUsd: number
  /** True if the budget is set on the campaign. */
  campaignBudget: boolean
  creatives: CreativeSnapshot[]
}

export interface Snapshots {
  adsets: AdSetSnapshot[]
  ads: ReadonlyMap<string, MetaAd>
  /** Why ad sets were left out. */
  notes: string[]
}

/** Whether the ad itself is switched on. Its ad set may still be off. */
export const isLiveAd = ({ status }: Pick<MetaAd, 'status'>) => status.toLowerCase() === 'active'

/**
 * The account as the rules judge it. Names, statuses and budgets come from today's tree where it
 * has them, because it is newer.
 */
export function snapshotsOf(
  tree: MetaTree,
  todayTree: MetaTree | null = null,
  thresholds: Thresholds = THRESHOLDS,
): Snapshots {
  const campaigns = newestOf(tree.campaigns, todayTree?.campaigns)
  const adsets = newestOf(tree.adsets, todayTree?.adsets)
  const ads = newestOf(tree.ads, todayTree?.ads)
  const history = newestOf(tree.ads)
  const today = newestOf(todayTree?.ads ?? [])
  const isSelling = (campaignId: string) => {
    const campaign = campaigns.get(campaignId)
    const isOn = campaign?.status.toLowerCase() === 'active' && !hasEnded(campaign)
    return isOn && isForSales(campaign)
  }

  const judged = [...ads.values()].flatMap((ad): CreativeSnapshot[] => {
    const status = switchOf(ad)
    if (!status) return []
    const before = history.get(ad.id)
    const now = today.get(ad.id)
    const ofToday = now && metricsOf(now.metrics, thresholds)
    return [
      {
        adId: ad.id,
        adName: ad.name,
        adsetId: ad.adsetId,
        adsetName: adsets.get(ad.adsetId)?.name || ad.adsetId,
        campaignId: ad.campaignId,
        campaignName: campaigns.get(ad.campaignId)?.name || ad.campaignId,
        status,
        today: now && ofToday && isDelivered(now) ? ofToday : null,
        lifetime: sumMetrics(before && metricsOf(before.metrics, thresholds), ofToday, thresholds),
        isWinner: false,
        isAtScale: false,
        hasCreative: Boolean(ad.creative),
      },
    ]
  })
  const { winners, atScale } = computeWinners(judged, thresholds)
  const adsOf = groupBy(
    judged.map((ad) => ({
      ...ad,
      isWinner: winners.has(ad.adId),
      isAtScale: atScale.has(ad.adId),
    })),
    ({ adsetId }) => adsetId,
  )

  const live = [...adsets.values()].filter(
    ({ effectiveStatus, campaignId }) => effectiveStatus === 'ACTIVE' && isSelling(campaignId),
  )
  const liveOf = groupBy(live, ({ campaignId }) => campaignId)
  const notes: string[] = []
  const found = live.flatMap(({ id, name, campaignId, dailyBudget }): AdSetSnapshot[] => {
    const campaign = campaigns.get(campaignId)
    const shared = campaign?.dailyBudget ?? null
    const budget =
      dailyBudget ?? (shared === null ? null : shared / (liveOf.get(campaignId)?.length ?? 1))
    if (budget === null) {
      notes.push(
        `${name}: no daily budget of its own or its campaign's, so no tier to judge by; left out`,
      )
      return []
    }
    return [
      {
        adsetId: id,
        adsetName: name || id,
        campaignId,
        campaignName: campaign?.name || campaignId,
        dailyBudgetUsd: budget,
        campaignBudget: dailyBudget === null,
        creatives: adsOf.get(id) ?? [],
      },
    ]
  })
  return { adsets: found, ads, notes }
}

/** Merges lists by id. Later entries replace earlier ones. */
const newestOf = <Entry extends { id: string }>(...lists: (readonly Entry[] | undefined)[]) =>
  new Map(lists.flatMap((list) => (list ?? []).map((entry) => [entry.id, entry] as const)))

/** Whether the ad itself is on or off, or null if its status describes something else. */
export function switchOf(ad: MetaAd) {
  if (isLiveAd(ad)) return 'ACTIVE'
  return ad.status.toLowerCase() === 'paused' ? 'PAUSED' : null
}

const isDelivered = ({ metrics }: MetaAd) => metrics.impressions > 0 || metrics.spend > 0
