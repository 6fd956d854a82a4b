import { z } from 'zod'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { nearestShape } from './drawn-creative.ts'
import { OF_FILMS, omit, type Wishes, WishesSchema } from './order.ts'

/** A result's properties before it is changed. */
export const CurrentResultSchema = z.object({
  media: z.enum(['video', 'image']),
  /** The result's present properties, in the form of wishes. */
  wishes: WishesSchema,
  /** The shape in which changes are drawn, since an imported result may have any proportions. */
  nearestShape: WishesSchema.shape.shape,
  /** The changes that the waiting plan would make. */
  planned: WishesSchema.optional(),
  /** Whether the price of the result's product is known. */
  isPriced: z.boolean().optional(),
  /** Whether it shows only words, because its product has no photo. */
  isWithoutPhoto: z.boolean().optional(),
  /** The numbers of the result's other versions. */
  others: z.array(z.number()).optional(),
  /**
   * Whether the result is only an intermediate step, such as a key frame. The Library has no
   * versions of it.
   */
  isDraft: z.boolean().optional(),
})
export type CurrentResult = z.infer<typeof CurrentResultSchema>

interface Seen {
  media: CurrentResult['media']
  /** Such as "9:16". */
  ratio?: string | null | undefined
  width?: number | null | undefined
  height?: number | null | undefined
  seconds?: number | null | undefined
  hasMusic?: boolean | undefined
  /** The address of its file. That of a drawn result also contains its words and its music. */
  url?: string | null | undefined
  others?: number[]
  isPriced?: boolean
}

/** Describes a result by its file and the wishes that it was made with. */
export function currentResultOf(
  { media, ratio, width, height, seconds, hasMusic, url, others, isPriced }: Seen,
  wishes?: Wishes,
): CurrentResult {
  const shape = WishesSchema.shape.shape.safeParse(ratio).data
  return {
    media,
    ...(others && { others }),
    ...(isPriced && { isPriced }),
    ...(url && drawnFrom(nameInAddress(url))?.photo === null && { isWithoutPhoto: true }),
    ...(width && height && { nearestShape: nearestShape(width, height) }),
    wishes: {
      ...(url && writtenAt(url)),
      ...wishes,
      ...(shape && { shape }),
      ...(seconds && { seconds }),
      ...(hasMusic === false && { music: null }),
    },
  }
}

function writtenAt(url: string): Wishes {
  const drawn = drawnFrom(nameInAddress(url))
  if (!drawn) return {}
  const { lines, call: ending, name, price, shop } = drawn.words
  const isBeside = drawn.shape === '16:9' || !drawn.photo
  const usual = isBeside ? 'middle' : drawn.part === 'picture' ? 'top' : undefined
  const { place = usual } = drawn.words
  return {
    ...(place && { place }),
    lines,
    ending,
    name,
    price,
    shop,
    ...(drawn.music && { music: drawn.music }),
  }
}

/** Whether a result would be different with these wishes and those of the waiting plan. */
export function wouldChange(wishes: Wishes, present: CurrentResult) {
  const { media, wishes: before, planned, isWithoutPhoto } = present
  const unseen = [...(media === 'image' ? OF_FILMS : []), ...(isWithoutPhoto ? ['isNear'] : [])]
  const seen = (all: Wishes) => JSON.stringify(omit(all, unseen))
  return seen({ ...before, ...planned, ...wishes }) !== seen(before)
}
