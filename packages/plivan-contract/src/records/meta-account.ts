import { z } from 'zod'

/** The connected ad account, with money in major units. */
export const MetaAccountSchema = z.object({
  accountId: z.string(),
  currency: z.string(),
  spendCap: z.number().nullable(),
  amountSpent: z.number().nullable(),
})

/** The ad accounts that the connection can read. */
export const MetaAccountsSchema = z.object({
  accounts: z.array(
    z.object({
      /** The value for the `account` of a query. */
      account: z.string(),
      accountId: z.string(),
      name: z.string().nullish(),
      /** Whether this is the account that is stored on the connection. */
      primary: z.boolean(),
    }),
  ),
})

export const MetaAudiencesSchema = z.object({
  audiences: z.array(
    z.object({
      id: z.string(),
      name: z.string(),
      kind: z.string(),
      /** The range of the estimated size, in people. */
      sizeLower: z.number().nullish(),
      sizeUpper: z.number().nullish(),
      /** Only usable audiences are offered. */
      usable: z.boolean(),
    }),
  ),
  truncated: z.boolean().default(false),
})

export const MetaPagesSchema = z.object({
  pages: z.array(z.object({ id: z.string(), name: z.string() })),
  defaultPageId: z.string().nullish(),
})

/** How an ad looks in each placement. */
export const AdPreviewsSchema = z.object({
  previewLink: z.string().nullish(),
  /** Whether Meta chooses the placements. */
  automatic: z.boolean().default(false),
  previews: z
    .array(
      z.object({
        platform: z.string(),
        position: z.string(),
        url: z.string().nullable(),
        width: z.number().nullish(),
        height: z.number().nullish(),
      }),
    )
    .default([]),
  /** Set if the server cannot show previews of the ad. */
  unsupported: z.boolean().optional(),
})

export const ReachEstimateSchema = z.object({
  currency: z.string(),
  dailyBudget: z.number(),
  usersLowerBound: z.number().nullish(),
  usersUpperBound: z.number().nullish(),
  estimateReady: z.boolean(),
})

export type MetaAccount = z.infer<typeof MetaAccountSchema>
export type MetaAccountRow = z.infer<typeof MetaAccountsSchema>['accounts'][number]
export type MetaAudiences = z.infer<typeof MetaAudiencesSchema>
export type MetaAudience = MetaAudiences['audiences'][number]
export type MetaPages = z.infer<typeof MetaPagesSchema>
export type AdPreviews = z.infer<typeof AdPreviewsSchema>
export type ReachEstimate = z.infer<typeof ReachEstimateSchema>
