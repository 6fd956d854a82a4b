import type { MetaAd, MetaMetrics, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { hasEnded } from '../../campaigns/entry/has-ended.ts'

/** An ad is worn out when its audience has seen it often and clicks less than before. */
const WORN_MIN_IMPRESSIONS = 1000
const WORN_CTR_DROP = 0.25
const WORN_FREQUENCY_RISE = 0.1
const WORN_MIN_FREQUENCY = 2.5
const WORN_ROWS_MAX = 2

interface WornOutAd {
  ad: MetaAd
  /** The relative drop in the click rate. */
  drop: number
  /** How often each person saw the ad in the last days. */
  frequency: number
}

/**
 * Returns the running ads that did much worse in the last days than over the month, the worst
 * first.
 */
export function wornOutAds(long: MetaTree | undefined, short: MetaTree | undefined): WornOutAd[] {
  if (!long || !short) return []
  const before = new Map(long.ads.map((ad) => [ad.id, ad.metrics]))
  const ended = new Set(short.campaigns.filter(hasEnded).map(({ id }) => id))
  const running = new Set(
    short.adsets.flatMap(({ id, campaignId, effectiveStatus }) =>
      effectiveStatus === 'ACTIVE' && !ended.has(campaignId) ? id : [],
    ),
  )
  return short.ads
    .flatMap((ad) => {
      const isShown = ad.status === 'active' && running.has(ad.adsetId)
      if (!isShown || ad.metrics.impressions < WORN_MIN_IMPRESSIONS) return []
      return wornOut(ad, before.get(ad.id)) ?? []
    })
    .toSorted((a, b) => b.drop - a.drop)
    .slice(0, WORN_ROWS_MAX)
}

function wornOut(ad: MetaAd, earlier: MetaMetrics | undefined): WornOutAd | null {
  if (!earlier) return null
  const [rate, rateBefore] = [ctrOf(ad.metrics), ctrOf(earlier)]
  const [frequency, frequencyBefore] = [frequencyOf(ad.metrics), frequencyOf(earlier)]
  if (rate === null || frequency === null || !rateBefore || !frequencyBefore) return null
  const drop = (rateBefore - rate) / rateBefore
  const rise = (frequency - frequencyBefore) / frequencyBefore
  const isWorn =
    drop >= WORN_CTR_DROP && rise >= WORN_FREQUENCY_RISE && frequency >= WORN_MIN_FREQUENCY
  return isWorn ? { ad, drop, frequency } : null
}

const ctrOf = ({ ctr, clicks, impressions }: MetaMetrics) =>
  ctr ?? (impressions > 0 ? (clicks * 100) / impressions : null)

const frequencyOf = ({ frequency, impressions, reach }: MetaMetrics) =>
  frequency ?? (reach > 0 ? impressions / reach : null)
