import type { Insights } from '@plivan/contract/records/insights.ts'
import { ROUTES } from '../../core/routes.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { money2 } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { DATA_COPY } from '../data-copy.ts'

const COPY = DATA_COPY.home

const HOME_CREATIVES_MAX = 5

type Ad = Insights['ads'][number]

/** The ads that sold most. */
export function realHomeCreatives(ads: readonly Ad[], currency: string) {
  const best = ads
    .toSorted(({ metrics: a }, { metrics: b }) => b.purchases - a.purchases || b.spend - a.spend)
    .slice(0, HOME_CREATIVES_MAX)
  const max = best[0]?.metrics.purchases ?? 0
  return best.map(({ id, name, media, width, height, thumbnailUrl, metrics }) => {
    const { purchases, spend, costPerPurchase } = metrics
    const cost = purchases > 0 ? (costPerPurchase ?? spend / purchases) : null
    return {
      id,
      title: name,
      /** The placeholder for a missing picture. */
      art: 'plivan',
      image: sanitizeUrl(thumbnailUrl),
      orders: purchases,
      sub: cost === null ? COPY.noPurchases : COPY.perOrder(money2(cost, currency)),
      width: max > 0 ? Math.round((purchases / max) * 1000) / 10 : 0,
      size: width && height ? { width, height } : null,
      hint: [name, plural(purchases, 'purchase'), formatWord(media)].join(' · '),
      route: ROUTES.campaigns,
    }
  })
}

function formatWord(media: string) {
  const formats: Readonly<Record<string, string>> = COPY.formats
  return formats[media] ?? COPY.formats.other
}
