import { z } from 'zod'
import { ISO } from './shared.ts'

export const SessionUserSchema = z.object({
  id: z.string().min(1),
  email: z.string().default(''),
  name: z.string().default(''),
  /** The address of the operator's picture; empty or null without one. */
  avatar: z.string().nullable().default(null),
})

/** Which version of the application an organisation gets. "ads" has no brands or retargeting. */
export const PLATFORMS = ['enterprise', 'ads'] as const

/** An unknown platform gets all pages. The server refuses what it does not offer. */
const PlatformSchema = z
  .string()
  .transform((word): Platform => (word === 'ads' ? 'ads' : 'enterprise'))

export const SEND_MODES = ['log', 'test', 'live'] as const

const SubscriptionSchema = z.object({
  /** The billing provider's name for the status. */
  status: z.string(),
  /** While a payment is overdue, the plan remains active until this time. */
  graceUntil: ISO.nullable(),
})

/** Who is signed in, and what the pages can offer to the organisation. */
export const SessionSchema = z.object({
  user: SessionUserSchema,
  session: z.object({
    kind: z.enum(['web', 'desktop']),
    persistent: z.boolean().nullable(),
    createdAt: ISO.nullable(),
  }),
  /** Whether changes at Meta are only simulated. */
  metaDryRun: z.boolean().default(false),
  /** "log" records every message and sends none. */
  sendMode: z.enum(SEND_MODES).default('log'),
  /** If null, `sendMode` alone decides what can be sent. */
  sendReadiness: z
    .object({ email: z.boolean(), sms: z.boolean(), missing: z.array(z.string()).default([]) })
    .nullable(),
  /** Where the organisation completes the setup for sending messages. */
  senderUrl: z.string().nullable(),
  admin: z.boolean().optional(),
  /** Null until onboarding has decided it. */
  platform: PlatformSchema.nullish(),
  plan: z.string().nullish(),
  subscription: SubscriptionSchema.nullish(),
  organizationId: z.string().nullish(),
  productAds: z.boolean().optional(),
})

/** Any response may renew the session token in this header. */
export const SESSION_TOKEN_HEADER = 'x-plivan-session-token'

/**
 * The result of a sign-in on the maker's website, for the main process only. The page never
 * receives the token.
 */
export const DesktopSessionSchema = z.object({
  sessionToken: z.string().min(1),
  user: SessionUserSchema,
  /** Whether the sign-in created the account. */
  created: z.boolean().default(false),
})

export type DesktopSession = z.infer<typeof DesktopSessionSchema>
export type SessionUser = z.infer<typeof SessionUserSchema>
export type Session = z.infer<typeof SessionSchema>
export type Platform = (typeof PLATFORMS)[number]
export type SendMode = (typeof SEND_MODES)[number]
export type Subscription = z.infer<typeof SubscriptionSchema>
