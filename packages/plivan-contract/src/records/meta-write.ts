import { z } from 'zod'

/** Whether the server only simulated the change. */
const dryRun = z.boolean().default(false)
const ok = z.boolean()
const id = z.string().nullish()

/** Part of every response to a change at Meta. An empty response means that the change was made. */
const write = { ok: ok.default(true), dryRun }
export const MetaWriteSchema = z.object(write).prefault({})
export const MetaAdMadeSchema = z.object({ ...write, adId: id, creativeId: id }).prefault({})
export const MetaAdSetMadeSchema = z.object({ ...write, adsetId: id }).prefault({})
export const MetaCampaignMadeSchema = z
  .object({ ...write, adsetId: id, campaignId: id })
  .prefault({})
export const MetaAdsDeletedSchema = z
  .object({
    ...write,
    /** Missing or empty when the server does not list them. Then all requested ads were deleted. */
    deletedIds: z.array(z.string()).nullish(),
  })
  .prefault({})

/** The result for each ad when several are switched at once. */
export const MetaStatusResultsSchema = z.object({
  results: z.array(z.object({ id: z.string(), ok, error: z.string().nullish() })),
  dryRun,
})

export const MetaStatusSchema = z.enum(['active', 'paused'])

/** The most ads that one request switches. */
export const META_STATUS_MAX = 50
/** The most ads that one request deletes. */
export const META_DELETE_MAX = 50

/** Switches one campaign, ad set or ad. */
export const SetMetaStatusSchema = z.object({ id: z.string().min(1), status: MetaStatusSchema })
/** Switches several ads at once. Meta may refuse some of them. */
export const SetMetaStatusesSchema = z.object({
  ids: z.array(z.string().min(1)).min(1).max(META_STATUS_MAX),
  status: MetaStatusSchema,
})

/** Money a day, in the account's currency and major units. */
const DailyBudgetSchema = z.number().positive()

/** Sets the daily budget of a campaign or an ad set. */
export const SetMetaBudgetSchema = z.object({
  id: z.string().min(1),
  dailyBudget: DailyBudgetSchema,
})

/** Copies an ad into another ad set. */
export const CopyAdSchema = z.object({ adsetId: z.string().min(1) })

export const DeleteAdsSchema = z.object({
  ids: z.array(z.string().min(1)).min(1).max(META_DELETE_MAX),
})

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

/** Where the ads appear. When it is left out, Meta chooses. */
export const MetaPlacementsSchema = z.object({
  publisherPlatforms: z.array(z.string()),
  positions: z.array(z.string()).optional(),
})

export const CreateCampaignSchema = z.object({
  name: z.string(),
  dailyBudget: DailyBudgetSchema,
  objective: z.string().optional(),
  placements: MetaPlacementsSchema.optional(),
  audienceId: z.string().optional(),
})

export const CreateAdSetSchema = z.object({
  campaignId: z.string(),
  name: z.string(),
  /** Left out when the campaign holds the budget. */
  dailyBudget: DailyBudgetSchema.optional(),
  countries: z.array(z.string()).optional(),
  ageMin: z.number().optional(),
  ageMax: z.number().optional(),
  placements: MetaPlacementsSchema.optional(),
  audienceId: z.string().optional(),
})

export const ReachEstimateRequestSchema = z.object({
  dailyBudget: DailyBudgetSchema,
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
export type SetMetaStatus = z.input<typeof SetMetaStatusSchema>
export type SetMetaStatuses = z.input<typeof SetMetaStatusesSchema>
export type SetMetaBudget = z.input<typeof SetMetaBudgetSchema>
export type CopyAd = z.input<typeof CopyAdSchema>
export type DeleteAds = z.input<typeof DeleteAdsSchema>
export type PublishAd = z.input<typeof PublishAdSchema>
export type CreateCampaign = z.input<typeof CreateCampaignSchema>
export type CreateAdSet = z.input<typeof CreateAdSetSchema>
