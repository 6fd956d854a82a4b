import { z } from 'zod'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { nearestShape } from './drawn-creative.ts'
import { OF_FILMS, omit, type Wishes, WishesSchema } from './order.ts'

/** A result before somebody asks for a change, as far as it is known. */
export const PresentSchema = z.object({
  media: z.enum(['video', 'image']),
  /** What it has already of all that can be asked for. */
  wishes: WishesSchema,
  /** The shape in which a change of it is drawn. An imported one may have any. */
  nearestShape: WishesSchema.shape.shape,
  /** What a plan that waits would change. */
  planned: WishesSchema.optional(),
  /** Whether anybody knows what its product costs. */
  isPriced: z.boolean().optional(),
  /** The numbers of its other versions. */
  others: z.array(z.number()).optional(),
  /** Whether it only leads to a result. The Library has no versions of it. */
  isDraft: z.boolean().optional(),
})
export type Present = z.infer<typeof PresentSchema>

interface Seen {
  media: Present['media']
  /** Such as "9:16". */
  ratio?: string | null | undefined
  width?: number | null | undefined
  height?: number | null | undefined
  seconds?: number | null | undefined
  hasMusic?: boolean | undefined
  /** Where its file is, which tells what stands on it. */
  url?: string | null | undefined
  others?: number[]
  isPriced?: boolean
}

/** A result as its file shows it, and as somebody has wished it before. */
export function presentOf(
  { media, ratio, width, height, seconds, hasMusic, url, others, isPriced }: Seen,
  wishes?: Wishes,
): Present {
  const shape = WishesSchema.shape.shape.safeParse(ratio).data
  return {
    media,
    ...(others && { others }),
    ...(isPriced && { isPriced }),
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

/** Whether a result is another one with these wishes and those that a plan has for it. */
export function changes(wishes: Wishes, { media, wishes: before, planned }: Present) {
  const seen = media === 'image' ? seenOnPicture : JSON.stringify
  return seen({ ...before, ...planned, ...wishes }) !== seen(before)
}

const seenOnPicture = (wishes: Wishes) => JSON.stringify(omit(wishes, OF_FILMS))
