import type { AdView } from '../state/campaigns-data.ts'
import type { PublishedLink } from '../state/published-links.ts'
import { useCampaigns } from './campaigns.ts'
import { costOf, sumTotals } from './totals.ts'

type MeasuredAd = Pick<AdView, 'id' | 'kind' | 'totals'>
type Links = readonly Pick<PublishedLink, 'adId' | 'renderId'>[]

/** Returns the cost per order of all ads that show one Library item, or null without orders. */
export function costPerOrderOfRender(ads: readonly MeasuredAd[], links: Links, renderId: string) {
  const shownBy = new Set(links.flatMap((link) => (link.renderId === renderId ? link.adId : [])))
  return measured(ads.filter(({ id }) => shownBy.has(id)))
}

/** Returns the cost per order for published videos and for published pictures. */
export function costPerOrderByFormat(ads: readonly MeasuredAd[], links: Links) {
  const published = new Set(links.map(({ adId }) => adId))
  return (['video', 'image'] as const).flatMap((layout) => {
    const found = measured(ads.filter(({ id, kind }) => published.has(id) && kind === layout))
    return found ? [{ layout, ...found }] : []
  })
}

function measured(ads: readonly MeasuredAd[]) {
  const totals = sumTotals(ads.map((ad) => ad.totals))
  const cpo = costOf(totals)
  return cpo === null ? null : { cpo, orders: totals.orders }
}

/**
 * Returns the cost per order of the shop's creatives, based on the ads that are now in the account.
 */
export function useCostPerOrder() {
  const { data, published } = useCampaigns()
  const ads = data?.ads ?? []
  return {
    currency: data?.currency,
    byFormat: costPerOrderByFormat(ads, published),
    ofRender: (renderId: string) => costPerOrderOfRender(ads, published, renderId),
  }
}
