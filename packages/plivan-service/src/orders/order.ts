import { z } from 'zod'
import { MannerSchema, PictureSceneSchema } from '../films/film-job.ts'
import { OrderedShapeSchema } from '../media/made/made-files.ts'

/** The operator's wishes for one video or picture. They override the order. */
export const WishesSchema = z.object({
  /** The exact words on it. An empty list removes all words. */
  lines: z.array(z.string()).optional(),
  /** The last words, instead of the usual call to action. */
  ending: z.string().optional(),
  /** The names of the product and of the shop at the end of a film. */
  name: z.string().optional(),
  shop: z.string().optional(),
  place: z.enum(['top', 'middle', 'bottom']).optional(),
  seconds: z.number().optional(),
  shape: OrderedShapeSchema.optional(),
  /** Null for a film without music. */
  music: z.string().nullable().optional(),
  /** The price, if a change names one that differs from the product's. */
  price: z.string().optional(),
  ...MannerSchema.shape,
})
export type Wishes = z.infer<typeof WishesSchema>

/** How long a video can be. */
export const SECONDS_MIN = 5
export const SECONDS_MAX = 60

/** A video or picture as it is before a change. */
export interface Before extends Pick<Wishes, 'ending' | 'name' | 'price' | 'shop'> {
  seconds: number
  lines?: readonly string[] | undefined
}

export const omit = (wishes: Wishes, keys: readonly string[]): Wishes =>
  Object.fromEntries(Object.entries(wishes).filter(([key]) => !keys.includes(key)))

/** Wishes that apply only to films: a picture has no length, music or pace. */
export const OF_FILMS: readonly string[] = ['seconds', 'music', 'pace'] satisfies (keyof Wishes)[]

const TakeSchema = z.object({
  name: z.string(),
  /** The opening, which identifies the take. */
  line: z.string(),
  script: z.string(),
  /** The opening that the film shows, if it differs from `line`. */
  hook: z.string().optional(),
  scene: PictureSceneSchema.optional(),
  wishes: WishesSchema.optional(),
})

/** The call to action of a film without one of its own. */
export const USUAL_CALL = 'Find it in the shop'

/** The shorter side in pixels that the wizard preselects. */
export const USUAL_SIDE = 1080

/** How the videos or pictures must look. */
export const OrderSchema = z.object({
  shape: OrderedShapeSchema,
  /** The shorter side of a film, in pixels. */
  side: z.number(),
  /** The words on a picture. */
  words: z.string(),
  /** The mood of the music, if one was named. Null for no music. */
  music: z.string().nullable().optional(),
  /** The first take's position among all ads of the same product, so that no two look alike. */
  look: z.number().optional(),
  /** One for each video or picture. */
  takes: z.array(TakeSchema),
})

/** The product as a film shows it, copied when the plan was made. */
export const ShownSchema = z.object({
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** The name of its photo among the public files. */
  photo: z.string().nullable(),
  /**
   * The path of a logo that came with the request and replaces the shop's own. Null for no logo.
   */
  logo: z.string().nullable().optional(),
})

/** A changed result, with everything that it is made from. */
export const ChangedSchema = z.object({
  media: z.enum(['video', 'image']),
  seconds: z.number(),
  look: z.number(),
  shown: ShownSchema,
  /** Its only take is the changed one. */
  order: OrderSchema,
})
export type Changed = z.infer<typeof ChangedSchema>

export type Shown = z.infer<typeof ShownSchema>
export type Order = z.infer<typeof OrderSchema>
export type OrderedTake = z.infer<typeof TakeSchema>
