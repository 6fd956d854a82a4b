import { z } from 'zod'
import { ISO } from './shared.ts'

export const BillingIntervalSchema = z.enum(['month', 'year'])

export const BillingSeatsSchema = z.object({
  used: z.int(),
  limit: z.int().nullable(),
  /** Seats that the plan includes. */
  included: z.int().nullable(),
  /** Seats bought in addition. */
  extra: z.int(),
})

export const PlanOfferSchema = z.object({
  id: z.string(),
  name: z.string(),
  monthlyCents: z.int(),
  /** The monthly price when billed yearly. */
  yearlyCents: z.int(),
  /** Credits a month. */
  credits: z.int(),
  recommended: z.boolean().optional(),
})

export const PaymentMethodSchema = z.object({
  brand: z.string(),
  last4: z.string(),
  expMonth: z.int(),
  expYear: z.int(),
})
export const PaymentCardSchema = PaymentMethodSchema.extend({
  isDefault: z.boolean().default(false),
})

export const BillingVisibleSchema = z.object({
  visible: z.literal(true),
  plan: z.string(),
  /**
   * The payment provider's name for the subscription's status. Null if there never was a
   * subscription.
   */
  status: z.string().nullable(),
  seats: BillingSeatsSchema,
  renewsAt: ISO.nullable(),
  cancelAtPeriodEnd: z.boolean(),
  currentPeriodEnd: ISO.nullable(),
  monthlyTotalCents: z.int().nullable(),
  currency: z.string().nullable(),
  interval: BillingIntervalSchema.nullable(),
  periodTotalCents: z.int().nullable(),
  /** The lower plan that follows when the current period ends. */
  scheduledPlan: z.string().nullable(),
  scheduledInterval: BillingIntervalSchema.nullable(),
  plans: z.array(PlanOfferSchema),
  paymentMethod: PaymentMethodSchema.nullish(),
  /** Whether the server has a payment provider. */
  configured: z.boolean(),
  /** Whether the organisation may change its plan itself. */
  selfServe: z.boolean(),
  paymentMethods: z.array(PaymentCardSchema),
  manageUrl: z.string(),
})

export const BillingHiddenSchema = z.object({ visible: z.literal(false), manageUrl: z.string() })

export const BillingSchema = z.discriminatedUnion('visible', [
  BillingVisibleSchema,
  BillingHiddenSchema,
])

/** Where in the application the operator asked for a change of plan. */
export const BILLING_PLAN_FROM = ['onboarding', 'app', 'look'] as const

export const BillingPlanChangeSchema = z.object({
  plan: z.string().min(1).max(32),
  interval: BillingIntervalSchema.default('month'),
  from: z.enum(BILLING_PLAN_FROM).default('app'),
})

const PlanIdSchema = z.string().min(1)

export const BillingPlanAnswerSchema = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('checkout'), url: z.string().min(1) }),
  z.object({ kind: z.literal('changed'), plan: PlanIdSchema, renewsAt: ISO.nullable() }),
  z.object({
    kind: z.literal('scheduled'),
    plan: PlanIdSchema,
    scheduledPlan: PlanIdSchema,
    at: ISO.nullable(),
  }),
])

/** A page of the payment provider to open. */
export const PaymentPageSchema = z.object({ url: z.string().min(1) })

/** The "kind" in the address after a checkout that bought credits, not a plan. */
export const BILLING_RETURN_KIND_CREDITS = 'credits'
/** The "state" in the address after a checkout whose payment is still being processed. */
export const BILLING_RETURN_STATE_PROCESSING = 'processing'

export type Billing = z.infer<typeof BillingSchema>
export type BillingVisible = z.infer<typeof BillingVisibleSchema>
export type BillingInterval = z.infer<typeof BillingIntervalSchema>
export type BillingPlanChange = z.input<typeof BillingPlanChangeSchema>
export type BillingPlanAnswer = z.infer<typeof BillingPlanAnswerSchema>
export type PlanOffer = z.infer<typeof PlanOfferSchema>
export type PaymentMethod = z.infer<typeof PaymentMethodSchema>
export type PaymentCard = z.infer<typeof PaymentCardSchema>
