import { z } from 'zod'
import { CountSchema, ISO } from './shared.ts'

/** The progress of the ads for a new product. */
export const PRODUCT_AD_STATES = [
  'waiting',
  'making_images',
  'images_review',
  'making_videos',
  'videos_review',
  'done',
  'failed',
  'hidden',
  'known',
] as const

/** A product that went live on the marketplace. */
export const ProductAdRowSchema = z.object({
  categoryId: z.string(),
  productId: z.string(),
  title: z.string(),
  imageUrl: z.string().nullable(),
  /** The product's page. */
  link: z.string().nullish(),
  /** A `ProductAdState`, or one that only the server knows. */
  state: z.string(),
  /** Why the ads are on hold or have failed. */
  reason: z.string().nullish(),
  /** When the product went live. Null until a second check has confirmed that it is live. */
  liveAt: ISO.nullable(),
  startedByUserId: z.string().nullish(),
  imagesDone: CountSchema,
  videosDone: CountSchema,
  imageTicketId: z.string().nullable(),
  videoTicketId: z.string().nullable(),
  /** How many of the followed ads are the seller's own, and how many a competitor's. */
  followed: z.object({ own: CountSchema, competitor: CountSchema }).nullish(),
})

export const ProductAdsViewSchema = z.object({
  items: z.array(ProductAdRowSchema),
  counts: z.object({
    all: CountSchema,
    progress: CountSchema,
    review: CountSchema,
    known: CountSchema,
  }),
  /** The last successful check of the marketplace. */
  lastCheck: z.object({ at: ISO, catalogProducts: CountSchema }).nullable(),
  intervalMs: CountSchema,
  catalogDown: z.object({ since: ISO }).nullable(),
  /** Whether the server checks the marketplace automatically. */
  auto: z.boolean(),
  ownerProblem: z.string().nullable(),
  /** How many pictures and videos are made for each product. */
  images: CountSchema,
  videos: CountSchema,
})

export const ProductAdsCheckAnswerSchema = z.object({
  // A failed check has not counted any products.
  check: z.object({ error: z.string().nullable(), catalogProducts: CountSchema.default(0) }),
  started: z.array(ProductAdRowSchema),
  waiting: z.array(ProductAdRowSchema),
  hidden: z.array(ProductAdRowSchema),
  previousAt: ISO.nullable(),
  /** Whether another check was already running. */
  joined: z.boolean(),
})

export type ProductAdRow = z.infer<typeof ProductAdRowSchema>
export type ProductAdState = (typeof PRODUCT_AD_STATES)[number]
export type ProductAdsView = z.infer<typeof ProductAdsViewSchema>
export type ProductAdsCheckAnswer = z.infer<typeof ProductAdsCheckAnswerSchema>
