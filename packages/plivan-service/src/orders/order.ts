import { z } from 'zod'
import { OrderedShapeSchema } from '../media/made/made-files.ts'

const TakeSchema = z.object({
  name: z.string(),
  /** What it opens with. */
  line: z.string(),
  script: z.string(),
})

/** How the videos or pictures must look that the wizard ordered. */
export const OrderSchema = z.object({
  shape: OrderedShapeSchema,
  /** The words on a picture. */
  words: z.string(),
  /** One for each video or picture. */
  takes: z.array(TakeSchema),
})

export type Order = z.infer<typeof OrderSchema>
export type OrderedTake = z.infer<typeof TakeSchema>
