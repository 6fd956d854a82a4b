import { z } from 'zod'
import { MetaMetricsSchema } from './meta-tree.ts'
import { ISO } from './shared.ts'

/** The `account` of a query for all ad accounts that the connection can read. */
export const META_ALL_ACCOUNTS = 'all'

/** The periods for which figures can be requested. Periods such as "last_2d" end yesterday. */
export const META_RANGES = [
  'today',
  'yesterday',
  'last_2d',
  'last_3d',
  'last_7d',
  'last_14d',
  'last_30d',
  'last_90d',
] as const

export interface InsightsQuery {
  /** One of `META_RANGES`. */
  range: string
  /** Such as "click_7d". */
  attribution: string
  compare: 'period' | 'week'
  campaign?: string
  account?: string
}

const metrics = MetaMetricsSchema
/** The figures for a day or an hour, in the account's time zone. */
const PointSchema = z.object({ at: z.string(), metrics })

const AdSetRowSchema = z.object({
  id: z.string(),
  name: z.string(),
  status: z.string(),
  effectiveStatus: z.string(),
  metrics,
})

export const InsightsSchema = z.object({
  accountId: z.string(),
  currency: z.string(),
  timeZone: z.string(),
  range: z.string(),
  attribution: z.string(),
  compare: z.enum(['period', 'week']),
  campaignId: z.string().nullable(),
  since: z.string(),
  until: z.string(),
  previousSince: z.string(),
  previousUntil: z.string(),
  /** True when the series have a point for each hour. */
  hourly: z.boolean(),
  /** The current hour in the account's time zone when `range` is "today", and null otherwise. */
  nowHour: z.int().min(0).max(23).nullable(),
  totals: metrics,
  previous: metrics,
  series: z.array(PointSchema),
  previousSeries: z.array(PointSchema),
  campaigns: z.array(
    AdSetRowSchema.extend({
      objective: z.string().nullish(),
      /** Still in Meta's learning phase. */
      learning: z.boolean().default(false),
      dailyBudget: z.number().nullish(),
      adsets: z.array(AdSetRowSchema),
    }),
  ),
  ads: z.array(
    z.object({
      id: z.string(),
      name: z.string(),
      campaignId: z.string(),
      adsetId: z.string(),
      media: z.string(),
      width: z.number().nullish(),
      height: z.number().nullish(),
      thumbnailUrl: z.string().nullish(),
      metrics,
    }),
  ),
  byDay: z.array(PointSchema),
  byAgeGender: z.array(z.object({ age: z.string(), gender: z.string(), metrics })),
  /** The key "other" sums up the remaining countries. */
  byCountry: z.array(z.object({ key: z.string(), country: z.string().nullish(), metrics })),
  /** Whether the shop's own orders are in the numbers, and if not, why. */
  firstParty: z.object({ available: z.boolean(), reason: z.string().nullish() }).optional(),
  /** When the figures were fetched from Meta. The server may answer from a cache. */
  fetchedAt: ISO.nullish(),
})

export const InsightsQuestionsSchema = z.object({ questions: z.array(z.string()) })

/** The numbers in words, with bold stretches between double asterisks. */
export const InsightsSummarySchema = z.object({ text: z.string() })

export const InsightsReplySchema = z.object({
  text: z.string(),
  bullets: z.array(z.string()).default([]),
})

/** The account's sales for the banner of the start page. */
export const MetaOverviewSchema = z.object({
  /** "ready", "not_connected", or another word for a banner without figures. */
  state: z.string(),
  accountId: z.string().nullish(),
  currency: z.string().nullish(),
  totals: metrics.nullish(),
  previous: metrics.nullish(),
})

export type Insights = z.infer<typeof InsightsSchema>
export type InsightsPoint = z.infer<typeof PointSchema>
export type InsightsSummary = z.infer<typeof InsightsSummarySchema>
export type InsightsReply = z.infer<typeof InsightsReplySchema>
export type MetaOverview = z.infer<typeof MetaOverviewSchema>
