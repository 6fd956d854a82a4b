import { z } from 'zod'
import { OrderedShapeSchema } from '../media/made/made-files.ts'

const TakeSchema = z.object({
  name: z.string(),
  /** What it opens with. */
  line: z.string(),
  script: z.string(),
})

/** As the wizard offers it first. */
export const USUAL_SIDE = 1080

/** How the videos or pictures must look that the wizard ordered. */
export const OrderSchema = z.object({
  shape: OrderedShapeSchema,
  /** The shorter side of a film that is drawn for it, in pixels. */
  side: z.number(),
  /** The words on a picture. */
  words: z.string(),
  /** One for each video or picture. */
  takes: z.array(TakeSchema),
})

/** What a film tells of a product of which the shop has only a photo, or not even that. */
export const ShownSchema = z.object({
  name: z.string(),
  /** Such as "$28", or empty. */
  price: z.string(),
  /** The name of its photo among the public files. */
  photo: z.string().nullable(),
})

export type Shown = z.infer<typeof ShownSchema>
export type Order = z.infer<typeof OrderSchema>
export type OrderedTake = z.infer<typeof TakeSchema>
