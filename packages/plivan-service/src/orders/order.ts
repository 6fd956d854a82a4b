import { z } from 'zod'
import { MannerSchema, PictureSceneSchema } from '../films/film-job.ts'
import { OrderedShapeSchema } from '../media/made/made-files.ts'

/** What somebody has said about one video or picture. It counts more than the order. */
export const WishesSchema = z.object({
  /** The words on it, exactly. An empty list takes them off. */
  lines: z.array(z.string()).optional(),
  /** What it says last, in place of the usual call. */
  ending: z.string().optional(),
  /** What stands at the end of a film as the product's name and as the shop's. */
  name: z.string().optional(),
  shop: z.string().optional(),
  place: z.enum(['top', 'middle', 'bottom']).optional(),
  seconds: z.number().optional(),
  shape: OrderedShapeSchema.optional(),
  /** Null for a film without music. */
  music: z.string().nullable().optional(),
  /** What it costs, where a change names another price than the product has. */
  price: z.string().optional(),
  ...MannerSchema.shape,
})
export type Wishes = z.infer<typeof WishesSchema>

/** How long a video can be. */
export const SECONDS_MIN = 5
export const SECONDS_MAX = 60

/** What a video or picture was before somebody asks for a change. */
export interface Before extends Pick<Wishes, 'ending' | 'name' | 'price' | 'shop'> {
  seconds: number
  lines?: readonly string[] | undefined
}

export const omit = (wishes: Wishes, keys: readonly string[]): Wishes =>
  Object.fromEntries(Object.entries(wishes).filter(([key]) => !keys.includes(key)))

/** A picture has no length, no music and no pace. */
export const OF_FILMS: readonly string[] = ['seconds', 'music', 'pace'] satisfies (keyof Wishes)[]

const TakeSchema = z.object({
  name: z.string(),
  /** What it opens with. Takes are told apart by it. */
  line: z.string(),
  script: z.string(),
  /** What the film says first, where another take has the same opening. */
  hook: z.string().optional(),
  scene: PictureSceneSchema.optional(),
  wishes: WishesSchema.optional(),
})

/** What a film says last when nobody has said anything else. */
export const USUAL_CALL = 'Find it in the shop'

/** As the wizard offers it first. */
export const USUAL_SIDE = 1080

/** How the videos or pictures must look. */
export const OrderSchema = z.object({
  shape: OrderedShapeSchema,
  /** The shorter side of a film, in pixels. */
  side: z.number(),
  /** The words on a picture. */
  words: z.string(),
  /** The mood of the music, if anybody has named one. Null for none. */
  music: z.string().nullable().optional(),
  /** The place of the first one among what is made of the same product, so that no two look alike. */
  look: z.number().optional(),
  /** One for each video or picture. */
  takes: z.array(TakeSchema),
})

/** What a film tells of its product, as it was when the plan was made. */
export const ShownSchema = z.object({
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** The name of its photo among the public files. */
  photo: z.string().nullable(),
  /** The path of a logo that came with the request. It counts more than the shop's own. Null for none. */
  logo: z.string().nullable().optional(),
})

/** A result that was changed, with all that it is made from. */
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
