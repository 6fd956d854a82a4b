import type { ExampleAd } from '@plivan/contract/records/content.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { templateIndustryName, templateTypeName } from '../../entry/templates.ts'

/** The height of a tile divided by its width. */
export const SHAPE_RATIO = { wide: 0.56, tall: 1.72, taller: 1.78, short: 1.66 }

type WallShape = keyof typeof SHAPE_RATIO

/** Upright ads take these shapes in turn, so that the wall looks less uniform. */
const SHAPES: readonly WallShape[] = ['tall', 'tall', 'taller', 'short']

/** An example ad as the wall and its dialog show it. */
export type WallAd = ReturnType<typeof wallAdsOf>[number]

export const wallAdsOf = (ads: readonly ExampleAd[]) =>
  ads.map(({ id, title, category, adType, prompt, video, poster, aspect }, at) => ({
    id: `example:${id}`,
    templateId: id,
    title,
    category: templateIndustryName(category),
    kind: templateTypeName(adType),
    categoryId: category,
    kindId: adType,
    prompt,
    clip: sanitizeUrl(video) ?? '',
    poster: sanitizeUrl(poster) ?? '',
    shape: isLandscape(aspect) ? 'wide' : (SHAPES[at % SHAPES.length] ?? 'tall'),
  }))

/** Reads "16:9" as well as "1920x1080". */
function isLandscape(aspect: string | null | undefined) {
  const [width = 0, height = 0] = (aspect ?? '').split(/[:x×/]/).map(Number)
  return width > height && height > 0
}
