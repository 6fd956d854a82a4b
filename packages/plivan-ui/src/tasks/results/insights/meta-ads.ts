import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import { isStateObject } from '../../../core/slots/state-object.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { listOf, numberOf, textOf } from '../../../work/results/json-fields.ts'

/** One ad of an answer about the account's figures. */
export interface MetaAdRow {
  rank: number
  adId: string
  name: string
  adset: string | null
  campaign: string | null
  status: string | null
  media: string
  thumbnailUrl: string | null
  imageUrl: string | null
  permalink: string | null
  instagramPermalink: string | null
  /** Null for a figure that is not known. */
  metrics: Record<string, number | null>
}

/** The ads in the order of the service. Addresses that are not safe to open are left out. */
export const metaAdRows = ({ ads }: JsonObject): MetaAdRow[] =>
  listOf(ads).flatMap((ad, at) => {
    if (!isStateObject(ad)) return []
    const place = at + 1
    const adId = textOf(ad.ad_id)
    return {
      rank: numberOf(ad.rank) ?? place,
      adId: adId ?? `${place}`,
      name: textOf(ad.name) ?? adId ?? `Ad ${place}`,
      adset: textOf(ad.adset),
      campaign: textOf(ad.campaign),
      status: textOf(ad.status),
      media: textOf(ad.media) ?? 'unknown',
      thumbnailUrl: sanitizeUrl(textOf(ad.thumbnail_url)),
      imageUrl: sanitizeUrl(textOf(ad.image_url)),
      permalink: sanitizeUrl(textOf(ad.permalink)),
      instagramPermalink: sanitizeUrl(textOf(ad.instagram_permalink)),
      metrics: metricsOf(ad.metrics),
    }
  })

const metricsOf = (metrics: Json | undefined) =>
  Object.fromEntries(
    Object.entries(isStateObject(metrics) ? metrics : {}).map(([name, value]) => [
      name,
      numberOf(value),
    ]),
  )
