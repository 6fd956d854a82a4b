import { z } from 'zod'
import { ISO } from './shared.ts'

/** A clip or picture that the server chose for a `place` on the onboarding pages. */
export const OnboardingMediaSchema = z.object({
  place: z.string(),
  kind: z.enum(['video', 'picture']),
  video: z.string().nullish(),
  /** The still of a clip, or the picture itself. */
  poster: z.string().nullish(),
  label: z.string().nullish(),
})

export const OnboardingContentResponseSchema = z.object({ media: z.array(OnboardingMediaSchema) })

/** A sale on the plans. */
export const PlanSaleSchema = z.object({
  id: z.string(),
  name: z.string(),
  line: z.string().default(''),
  tag: z.string().default(''),
  endsAt: ISO.nullish(),
  /** The monthly prices before the sale, in cents, by plan. */
  before: z.record(z.string(), z.int()).nullable(),
})

export const SaleResponseSchema = z.object({ sale: PlanSaleSchema.nullable() })

/** A slide of the start page: a kind of ad that currently sells well. */
export const TrendSchema = z.object({
  id: z.string(),
  clip: z.string(),
  poster: z.string().nullish(),
  label: z.string(),
  title: z.string(),
  line: z.string(),
  /** The words that the slide puts into the prompt field. */
  startText: z.string(),
})

/** An example ad to start from. A new chat refers to it by this id. */
export const ExampleAdSchema = z.object({
  id: z.string(),
  title: z.string(),
  /** An industry's id. */
  category: z.string(),
  /** A video type's id. */
  adType: z.string(),
  prompt: z.string(),
  video: z.string(),
  poster: z.string().nullish(),
  aspect: z.string().nullish(),
})

export const TrendsResponseSchema = z.object({ trends: z.array(TrendSchema) })
export const InspirationResponseSchema = z.object({ ads: z.array(ExampleAdSchema) })

export type OnboardingMedia = z.infer<typeof OnboardingMediaSchema>
export type OnboardingContent = z.infer<typeof OnboardingContentResponseSchema>
export type PlanSale = z.infer<typeof PlanSaleSchema>
export type Trend = z.infer<typeof TrendSchema>
export type ExampleAd = z.infer<typeof ExampleAdSchema>
