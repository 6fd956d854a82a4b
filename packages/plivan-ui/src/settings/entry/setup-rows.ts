import type {
  BytedanceConnection,
  Connections,
  EmailSmsConnection,
  MetaConnection,
  ShopifyConnection,
} from '@plivan/contract/records/connections.ts'
import type { Platform } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { enterpriseModulesShown } from '../../frame/face.ts'
import type { Tone } from '../../kit/look/tones.ts'
import { formatRelativeTime } from '../../lib/format-time.ts'
import { isIsoTime } from '../connections/ages.ts'
import { CONNECTION_COPY as COPY } from './setup-copy.ts'

export type ConnectionId = 'meta' | 'shopify' | 'email' | 'bytedance'

/** One connection of the shop, and where to set it up. */
export interface SetupRow {
  id: ConnectionId
  name: string
  letter: string
  tone: Tone
  sub: string
  on: boolean
  /** The address of a web page. */
  href?: string
  /** The path of a page in the application. */
  to?: string
  /** The label of the button, if it is not the usual one. */
  action?: string
}

interface SetupInput {
  connections: Connections
  admin: boolean
  platform: Platform
  now?: number
}

/** The connections that a shop needs, in the recommended order. */
export const setupRows = ({
  connections,
  admin,
  platform,
  now = Date.now(),
}: SetupInput): SetupRow[] => [
  metaRow(connections.meta),
  shopifyRow(connections.shopify, now),
  ...(enterpriseModulesShown(platform)
    ? [emailSmsRow(connections.emailSms)].filter(({ on }) => on || FEATURE_LATER.retargeting)
    : []),
  ...(connections.videoProvider === 'bytedance'
    ? [bytedanceRow(connections.bytedance, admin)]
    : []),
]

const joined = (...parts: (string | null | undefined | false)[]) =>
  parts.filter(Boolean).join(' · ')

function metaRow({ status, accountName, adAccountHint, manageUrl }: MetaConnection): SetupRow {
  const { name, letter, account, connected, expired } = COPY.meta
  const sub = status === 'invalid' ? expired : COPY.meta.sub
  const on = status === 'connected'
  const details = joined(accountName, adAccountHint && account(adAccountHint))
  const words = on ? details || connected : sub
  const way = manageUrl ? { href: manageUrl } : { to: ROUTES.settingsConnections }
  return { id: 'meta', name, letter, tone: 'blue', sub: words, on, ...way }
}

function shopifyRow(shop: ShopifyConnection | null | undefined, now: number): SetupRow {
  const { name, letter, sub, synced } = COPY.shopify
  const row = { id: 'shopify', name, letter, tone: 'green' } as const
  if (!shop?.manageUrl) return { ...row, sub, on: false, to: ROUTES.settingsConnections }
  const on = shop.status === 'connected'
  const shopName = shop.shopName || shop.shopDomain
  const last = shop.lastVerifiedAt ?? ''
  // Older shop links give the time of their last check in words.
  const ago = isIsoTime(last) && formatRelativeTime(last, now)
  const words = on && shopName ? joined(shopName, ago ? synced(ago) : last) : sub
  return { ...row, sub: words, on, href: shop.manageUrl }
}

function emailSmsRow(installed: EmailSmsConnection | null | undefined): SetupRow {
  const { name, letter, sub, notSetUp, install, builtIn } = COPY.email
  const row = { id: 'email', name, letter, tone: 'amber', to: ROUTES.settingsConnections } as const
  if (!installed) return { ...row, sub, on: false }
  const { status, subscribers, smsOptIns } = installed
  // An installed form counts as connected even before its first event.
  return status === 'connected' || status === 'installed_no_events'
    ? { ...row, sub: builtIn(subscribers, smsOptIns), on: true }
    : { ...row, sub: notSetUp, on: false, action: install }
}

function bytedanceRow(provider: BytedanceConnection | null | undefined, admin: boolean): SetupRow {
  const { name, letter, sub, builtInSub, keyStored, serverKey, status } = COPY.bytedance
  const row = { id: 'bytedance', name, letter, tone: 'purple' } as const
  // Only administrators set up the provider. For everyone else it is part of the service.
  if (!admin) return { ...row, sub: builtInSub, on: true }
  const href = provider?.manageUrl
  if (provider?.status !== 'connected') {
    const state = provider?.status === 'disconnected' ? status.disconnected : status.unknown
    return { ...row, sub: joined(sub, state), on: false, href }
  }
  const key = provider.keyStored ? keyStored : provider.serverKey && serverKey
  return { ...row, sub: joined(sub, key), on: true, href }
}
