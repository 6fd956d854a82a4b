import { z } from 'zod'

/** The server only rehearsed the change. */
const dryRun = z.boolean().default(false)
const ok = z.boolean()
const id = z.string().nullish()

export const MetaWriteSchema = z.object({ ok, dryRun })
export const MetaAdMadeSchema = MetaWriteSchema.extend({ adId: id, creativeId: id })
export const MetaAdSetMadeSchema = MetaWriteSchema.extend({ adsetId: id })
export const MetaCampaignMadeSchema = MetaAdSetMadeSchema.extend({ campaignId: id })
export const MetaAdsDeletedSchema = MetaWriteSchema.extend({
  deletedIds: z.array(z.string()).default([]),
})

/** What became of each ad when many were switched at once. */
export const MetaStatusResultsSchema = z.object({
  results: z.array(z.object({ id: z.string(), ok, error: z.string().nullish() })),
  dryRun,
})

export const MetaStatusSchema = z.enum(['active', 'paused'])

export const PublishAdSchema = z.object({
  adsetId: z.string(),
  name: z.string(),
  media: z.enum(['video', 'image']),
  url: z.string(),
  posterUrl: z.string().optional(),
  headline: z.string().optional(),
  text: z.string().optional(),
  description: z.string().optional(),
  link: z.string(),
  /** A clip that Meta kept from a failed attempt. */
  videoId: z.string().optional(),
  pageId: z.string().optional(),
  /** The Library item that the ad shows. */
  assetId: z.string().optional(),
})

/** Left out, Meta chooses where the ads show. */
export const MetaPlacementsSchema = z.object({
  publisherPlatforms: z.array(z.string()),
  positions: z.array(z.string()).optional(),
})

export const CreateCampaignSchema = z.object({
  name: z.string(),
  dailyBudget: z.number(),
  objective: z.string().optional(),
  placements: MetaPlacementsSchema.optional(),
  audienceId: z.string().optional(),
})

export const CreateAdSetSchema = z.object({
  campaignId: z.string(),
  name: z.string(),
  dailyBudget: z.number().optional(),
  countries: z.array(z.string()).optional(),
  ageMin: z.number().optional(),
  ageMax: z.number().optional(),
  placements: MetaPlacementsSchema.optional(),
  audienceId: z.string().optional(),
})

export const ReachEstimateRequestSchema = z.object({
  dailyBudget: z.number(),
  placements: MetaPlacementsSchema.optional(),
  audienceId: z.string().optional(),
  countries: z.array(z.string()).optional(),
})

export type MetaPlacements = z.infer<typeof MetaPlacementsSchema>
export type ReachEstimateRequest = z.input<typeof ReachEstimateRequestSchema>
export type MetaStatus = z.infer<typeof MetaStatusSchema>
export type MetaWrite = z.infer<typeof MetaWriteSchema>
export type MetaAdMade = z.infer<typeof MetaAdMadeSchema>
export type MetaStatusResults = z.infer<typeof MetaStatusResultsSchema>
export type PublishAd = z.input<typeof PublishAdSchema>
export type CreateCampaign = z.input<typeof CreateCampaignSchema>
export type CreateAdSet = z.input<typeof CreateAdSetSchema>
