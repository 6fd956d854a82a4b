import type { Insights } from '@plivan/contract/records/insights.ts'
import { groupBy } from '../../lib/group-by.ts'
import { sumMetricRows } from './breakdown.ts'

type Links = readonly { adId: string; renderId: string }[]

export type CreativeRow = ReturnType<typeof creativeRowsOf>[number]

/** The Library's items that were published as ads, each with the figures of all its ads. */
export function creativeRowsOf(ads: Insights['ads'], published: Links) {
  const renderOf = new Map(published.map(({ adId, renderId }) => [adId, renderId]))
  const shown = ads.filter(({ id }) => renderOf.has(id))
  return [...groupBy(shown, ({ id }) => renderOf.get(id) ?? '')].map(([id, own]) => {
    const { spend, purchases, impressions, clicks } = sumMetricRows(own.map((ad) => ad.metrics))
    return {
      id,
      title: own[0]?.name ?? '',
      spend: Math.round(spend * 100) / 100,
      orders: purchases,
      /** In percent, with one decimal. */
      ctr: impressions > 0 ? Math.round((clicks * 1000) / impressions) / 10 : null,
    }
  })
}
