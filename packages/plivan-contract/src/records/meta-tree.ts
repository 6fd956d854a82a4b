import { z } from 'zod'

/** The figures of a campaign, an ad set or an ad, in the account's currency and major units. */
export const MetaMetricsSchema = z.object({
  spend: z.number(),
  impressions: z.number(),
  reach: z.number(),
  clicks: z.number(),
  linkClicks: z.number().default(0),
  purchases: z.number(),
  purchaseValue: z.number(),
  addToCarts: z.number(),
  cpm: z.number().nullish(),
  /** In percent. */
  ctr: z.number().nullish(),
  roas: z.number().nullish(),
  frequency: z.number().nullish(),
  costPerPurchase: z.number().nullish(),
  /** Meta's own count, when `purchases` and `purchaseValue` also include other sources. */
  metaPurchases: z.number().nullish(),
  metaPurchaseValue: z.number().nullish(),
  /** The shop's own orders. */
  firstPartyPurchases: z.number().nullish(),
  firstPartyPurchaseValue: z.number().nullish(),
})

const listing = {
  id: z.string(),
  name: z.string(),
  /** The item's own setting, regardless of its parents': "active" or another word. */
  status: z.string(),
  createdTime: z.string().nullish(),
  metrics: MetaMetricsSchema,
}

export const MetaCampaignSchema = z.object({
  ...listing,
  objective: z.string().default(''),
  /** Still in Meta's learning phase. */
  learning: z.boolean().default(false),
  /** Null when the ad sets hold the budget. */
  dailyBudget: z.number().nullable(),
  /** For the whole duration of the campaign, instead of a daily budget. */
  lifetimeBudget: z.number().nullish(),
  /** The scheduled start and end. */
  startTime: z.string().nullish(),
  stopTime: z.string().nullish(),
  updatedTime: z.string().nullish(),
})

export const MetaTargetingSchema = z.object({
  countries: z.array(z.string()).default([]),
  ageMin: z.number().nullish(),
  ageMax: z.number().nullish(),
  interests: z.array(z.string()).default([]),
  customAudiences: z.array(z.string()).default([]),
  advantageAudience: z.boolean().default(false),
  publisherPlatforms: z.array(z.string()).default([]),
  positions: z.array(z.string()).default([]),
})

export const MetaAdSetSchema = z.object({
  ...listing,
  campaignId: z.string(),
  /** "ACTIVE" while Meta delivers it. */
  effectiveStatus: z.string(),
  dailyBudget: z.number().nullable(),
  /** What Meta shows the ads for, such as "OFFSITE_CONVERSIONS". */
  optimizationGoal: z.string().nullish(),
  targeting: MetaTargetingSchema.prefault({}),
})

export const MetaAdCreativeSchema = z.object({
  /** Copies of an ad share its creative. */
  id: z.string().nullish(),
  media: z.enum(['video', 'image']).nullish(),
  link: z.string().nullish(),
  /** The slug of the product that it shows, if the server knows it. */
  product: z.string().nullish(),
  headline: z.string().nullish(),
  text: z.string().nullish(),
  cta: z.string().nullish(),
  permalink: z.string().nullish(),
  instagramPermalink: z.string().nullish(),
  thumbnailUrl: z.string().nullish(),
  imageUrl: z.string().nullish(),
})

export const MetaAdSchema = z.object({
  ...listing,
  adsetId: z.string(),
  campaignId: z.string(),
  previewLink: z.string().nullish(),
  creative: MetaAdCreativeSchema.nullish(),
})

/** The shop's ad account with its figures for a period. */
export const MetaTreeSchema = z.object({
  accountId: z.string(),
  accountName: z.string().nullish(),
  currency: z.string(),
  timeZone: z.string(),
  fetchedAt: z.string().nullish(),
  campaigns: z.array(MetaCampaignSchema),
  adsets: z.array(MetaAdSetSchema),
  ads: z.array(MetaAdSchema),
})

export type MetaMetrics = z.infer<typeof MetaMetricsSchema>
export type MetaCampaign = z.infer<typeof MetaCampaignSchema>
export type MetaAdSet = z.infer<typeof MetaAdSetSchema>
export type MetaAd = z.infer<typeof MetaAdSchema>
export type MetaTargeting = z.infer<typeof MetaTargetingSchema>
export type MetaTree = z.infer<typeof MetaTreeSchema>
