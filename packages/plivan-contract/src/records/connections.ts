import { z } from 'zod'
import { ISO } from './shared.ts'

/** The organisation's link to its Meta ad account. */
export const MetaConnectionSchema = z.object({
  /** "connected", "invalid", "disconnected" or "unknown". */
  status: z.string(),
  accountName: z.string().nullish(),
  /** The last digits of the account's id. */
  adAccountHint: z.string().nullish(),
  adAccountId: z.string().nullish(),
  manageUrl: z.string().default(''),
  lastError: z.string().nullish(),
  login: z
    .object({
      lastCheckedAt: ISO.nullish(),
      lastErrorMessage: z.string().nullish(),
      missingPermissions: z.array(z.string()).nullish(),
    })
    .nullish(),
})

export const ShopifyConnectionSchema = z.object({
  status: z.string(),
  manageUrl: z.string().default(''),
  shopName: z.string().nullish(),
  shopDomain: z.string().nullish(),
  lastVerifiedAt: z.string().nullish(),
})

/** The script on the shop's website through which people sign up for emails and text messages. */
export const EmailSmsConnectionSchema = z.object({
  status: z
    .enum(['connected', 'installed_no_events', 'not_installed', 'unknown'])
    .default('unknown'),
  subscribers: z.number(),
  emailOptIns: z.number(),
  smsOptIns: z.number(),
})

export const BytedanceConnectionSchema = z.object({
  status: z.string(),
  /** Whether the organisation has stored its own key, which is preferred to the service's. */
  keyStored: z.boolean(),
  serverKey: z.boolean(),
  manageUrl: z.string().default(''),
})

export const ConnectionsSchema = z.object({
  meta: MetaConnectionSchema,
  shopify: ShopifyConnectionSchema.nullish(),
  emailSms: EmailSmsConnectionSchema.nullish(),
  bytedance: BytedanceConnectionSchema.nullish(),
  videoProvider: z.string().nullish(),
})

/** The known rows of a check, in their order. A newer server may add others. */
export const META_CHECK_ROW_IDS = [
  'token',
  'accounts',
  'objects',
  'insights',
  'video',
  'image',
  'creative',
  'ad',
  'status',
  'pixel',
  'limits',
] as const

export const MetaCheckRowSchema = z.object({
  id: z.string(),
  /** "ok", "warn", "fail", "skipped" or "run". */
  status: z.string(),
  result: z.string().nullish(),
  error: z.string().nullish(),
  /** The API call that this check made at Meta. */
  call: z.string(),
})

export const MetaCheckSchema = z.object({
  ok: z.boolean(),
  ranAt: ISO,
  rows: z.array(MetaCheckRowSchema),
})
export const MetaCheckAnswerSchema = z.object({ check: MetaCheckSchema })

/** The stored connection to Meta, whether it came from a login or from a pasted token. */
export const MetaLoginConnectionSchema = z.object({
  status: z.string(),
  connectedAt: ISO,
  adAccountId: z.string().nullish(),
  adAccountName: z.string().nullish(),
  pageName: z.string().nullish(),
  instagramUsername: z.string().nullish(),
  /** "pasted" when the access token was pasted by hand. */
  source: z.string(),
  /** "unauthorized" when Meta refused the stored access token. */
  lastError: z.string().nullish(),
  lastCheck: MetaCheckSchema.nullish(),
  missingPermissions: z.array(z.string()).default([]),
})
export const MetaLoginConnectionAnswerSchema = z.object({
  connection: MetaLoginConnectionSchema.nullish(),
})

const AssetSchema = z.object({ id: z.string(), name: z.string() })

/** The assets that a login at Meta gave access to. */
export const MetaLoginAssetsSchema = z.object({
  businesses: z.array(AssetSchema),
  adAccounts: z.array(AssetSchema.extend({ currency: z.string().nullish() })),
  pages: z.array(
    AssetSchema.extend({
      instagramUserId: z.string().nullish(),
      instagramUsername: z.string().nullish(),
    }),
  ),
  pixels: z.array(AssetSchema),
})

export const MetaLoginSelectSchema = z.object({
  /** The login that the assets came from. */
  attempt: z.string(),
  adAccountId: z.string(),
  pageId: z.string(),
  businessId: z.string().nullish(),
  instagramUserId: z.string().nullish(),
  pixelId: z.string().nullish(),
})

export const MetaLoginStartSchema = z.object({
  url: z.string().min(1),
  /**
   * Identifies this login, whose assets can be read once it is finished. Missing from older
   * servers.
   */
  attempt: z.string().min(1).nullish(),
})

export const META_LOGIN_STATES = ['waiting', 'denied', 'failed'] as const

/** The details of the CONFLICT error that is returned while a login has no assets. */
export const MetaLoginRefusalSchema = z.object({
  /** "waiting" until the login is finished in the browser, "denied" if the operator refused it. */
  cause: z.enum(META_LOGIN_STATES),
  reason: z.string().nullish(),
})

/** The sign-up form on the shop's website. */
export const StorefrontSchema = z.object({
  formEnabled: z.boolean(),
  installedAt: ISO.nullish(),
  lastEventAt: ISO.nullish(),
  installSnippet: z.string().nullish(),
  key: z.string().nullish(),
  hosts: z.array(z.string()).default([]),
  signups30d: z.number(),
  visitors30d: z.number(),
  shown30d: z.number(),
})
export const UpdateStorefrontSchema = z.object({
  formEnabled: z.boolean().optional(),
  hosts: z.array(z.string()).optional(),
})

export type Connections = z.infer<typeof ConnectionsSchema>
export type MetaConnection = z.infer<typeof MetaConnectionSchema>
export type ShopifyConnection = z.infer<typeof ShopifyConnectionSchema>
export type EmailSmsConnection = z.infer<typeof EmailSmsConnectionSchema>
export type BytedanceConnection = z.infer<typeof BytedanceConnectionSchema>
export type MetaCheck = z.infer<typeof MetaCheckSchema>
export type MetaCheckRow = z.infer<typeof MetaCheckRowSchema>
export type MetaLoginConnection = z.infer<typeof MetaLoginConnectionSchema>
export type MetaLoginAssets = z.infer<typeof MetaLoginAssetsSchema>
export type MetaLoginRefusal = z.infer<typeof MetaLoginRefusalSchema>
export type MetaLoginSelect = z.input<typeof MetaLoginSelectSchema>
export type Storefront = z.infer<typeof StorefrontSchema>
export type UpdateStorefront = z.input<typeof UpdateStorefrontSchema>
