import { z } from 'zod'
import { CountSchema, ISO } from './shared.ts'

/** The tabs of the credit history. */
export const CREDIT_LEDGER_FILTERS = ['all', 'spent', 'added'] as const

export const CreditPriceListSchema = z.object({
  image: z.number(),
  /** One video of the base length. */
  video: z.number(),
  /** Exact prices of other lengths. */
  videoLengths: z.array(z.object({ seconds: z.int(), credits: z.number() })).optional(),
})

export const CreditsSchema = z.object({
  /** "zorvel" for the service's own credits, or else the name of an outside provider. */
  source: z.string().default(''),
  balance: z.number().nullable(),
  plan: z.string().nullish(),
  connected: z.boolean().optional(),
  monthly: z.number().nullish(),
  monthlyLeft: z.number().nullish(),
  monthlyUsed: z.number().nullish(),
  /** Credits bought in addition to the plan's. */
  bought: z.number().nullish(),
  /** When the monthly credits are renewed. */
  resetsAt: ISO.nullish(),
  prices: CreditPriceListSchema.optional(),
  topUpUrl: z.string().nullish(),
})

export const CreditLedgerEntrySchema = z.object({
  id: z.string(),
  title: z.string(),
  /** Positive for credits that were added, negative for credits that were spent. */
  amount: z.number(),
  at: ISO,
  /** Whether the credits were bought in addition to a plan's. Some servers leave this out. */
  bought: z.boolean().optional(),
})

export const CreditLedgerSchema = z.object({ rows: z.array(CreditLedgerEntrySchema) })

export const CreditPurchaseOptionsSchema = z.object({
  min: CountSchema,
  max: CountSchema,
  start: CountSchema,
  /** The most credits that can be bought at once. */
  limit: CountSchema,
  /** The price in `cents` for a number of `credits`. Null when only the payment page shows it. */
  price: z
    .object({ cents: CountSchema, credits: CountSchema.min(1), currency: z.string() })
    .nullable(),
})

export const CreditPurchaseOptionsAnswerSchema = z.object({
  options: CreditPurchaseOptionsSchema.nullish(),
})

export const CreditCheckoutSchema = z.object({
  credits: z.int().min(1),
  /** Requests with the same key belong to the same purchase, so that a retry does not buy twice. */
  key: z.string().min(1),
})

export type Credits = z.infer<typeof CreditsSchema>
export type CreditPriceList = z.infer<typeof CreditPriceListSchema>
export type CreditLedgerFilter = (typeof CREDIT_LEDGER_FILTERS)[number]
export type CreditLedgerEntry = z.infer<typeof CreditLedgerEntrySchema>
export type CreditPurchaseOptions = z.infer<typeof CreditPurchaseOptionsSchema>
export type CreditCheckout = z.infer<typeof CreditCheckoutSchema>
