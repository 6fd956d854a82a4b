import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { Shop } from '../shop.ts'

/** Spend in dollars, orders, impressions and clicks of the shop's best ads. */
const ADS = [
  [612, 51, 48_200, 1180],
  [540, 38, 51_900, 1012],
  [385, 24, 30_400, 702],
  [298, 14, 27_100, 488],
  [214, 7, 25_600, 301],
] as const

const DAY_MS = 24 * 60 * 60_000
const DAYS = 30

/** Answers a question about the shop's ads, with the numbers of the last full days. */
export function figuresOf(shop: Shop, at: string): JsonObject & { summary: string } {
  const dayBefore = (days: number) =>
    new Date(Date.parse(at) - days * DAY_MS).toISOString().slice(0, 10)
  const creatives = shop.creatives('video', null)
  const ads = ADS.flatMap(([spend, purchases, impressions, clicks], place) => {
    const creative = creatives[place]
    if (!creative) return []
    return {
      rank: place + 1,
      ad_id: `ad-${place + 1}`,
      name: creative.title,
      campaign: 'Autumn evenings',
      adset: place < 3 ? 'People who care for their home' : 'Visitors of the last 30 days',
      status: 'ACTIVE',
      media: 'video',
      thumbnail_url: creative.poster,
      metrics: {
        spend,
        purchases,
        cost_per_purchase: Math.round((100 * spend) / purchases) / 100,
        impressions,
        clicks,
        ctr: Math.round((10_000 * clicks) / impressions) / 100,
      },
    }
  })
  const [best] = ads
  const summary = best
    ? `“${best.name}” sold best: ${best.metrics.purchases} orders at $${best.metrics.cost_per_purchase} each.`
    : 'No ad ran in this time.'
  const text = `${summary}\n\nThe last two cost more than they bring in. Pause them, or give them a new first line.`
  return {
    kind: 'agent',
    summary,
    results: [
      {
        kind: 'meta_insights',
        metric: 'purchases',
        considered: 12,
        since: dayBefore(DAYS),
        until: dayBefore(1),
        ads,
        task: task(1, 'Ads'),
      },
      { kind: 'markdown', text, task: task(2, 'What to do next') },
    ],
  }
}

const task = (index: number, label: string) => ({ index, label })
