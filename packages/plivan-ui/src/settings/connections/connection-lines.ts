import type {
  BytedanceConnection,
  Connections,
  MetaConnection,
  ShopifyConnection,
} from '@plivan/contract/records/connections.ts'
import type { SEND_MODES } from '@plivan/contract/records/session.ts'
import { FEATURE_LATER } from '../../core/feature-later.ts'
import { ROUTES } from '../../core/routes.ts'
import { metaPublishSoon } from '../entry/connections.ts'
import type { SampleConnection, SampleLogin } from '../entry/sample-connections.ts'
import { CONNECTION_COPY } from '../entry/setup-copy.ts'
import type { ConnectionId } from '../entry/setup-rows.ts'
import { checkedAgo, syncedAt } from './ages.ts'
import { CONNECTIONS_COPY as COPY } from './connections-copy.ts'

export type ConnectionAction =
  | { kind: 'install' }
  | { kind: 'connect' | 'reconnect' | 'manage'; to: string; hint?: string | undefined }
  | { kind: 'connect' | 'manage'; href: string; hint?: string | undefined }
  /** Only in a sample shop, which has no real connections. */
  | { kind: 'connect' | 'manage'; login: SampleLogin }

/** One platform in the list, with what is known about it. */
export interface ConnectionLine {
  id: ConnectionId | SampleConnection['id']
  name: string
  sub: string
  /** Undefined until the server has responded. */
  state?: keyof typeof COPY.states
  actions?: readonly ConnectionAction[]
}

export interface LinesInput {
  connections: Connections | null
  /** The platforms that the server cannot connect yet. */
  samples: readonly SampleConnection[]
  admin: boolean
  /** Companies can also send messages to their customers. */
  company: boolean
  sendMode?: (typeof SEND_MODES)[number]
  now?: number
}

/** Every platform, in display order. */
export function connectionLines(input: LinesInput): ConnectionLine[] {
  const { connections, samples, company, admin, now } = input
  const sampleLines = (wanted: SampleConnection['id']) =>
    samples.flatMap((sample) => (sample.id === wanted ? [sampleLine(sample)] : []))
  return [
    { ...named('meta'), ...(connections && metaLine(connections.meta, now)) },
    ...sampleLines('google'),
    ...(company ? [{ ...named('email'), ...emailLine(input) }] : []),
    { ...named('shopify'), ...(connections && shopLine(connections.shopify, now)) },
    ...sampleLines('tiktok'),
    ...(connections?.videoProvider === 'bytedance'
      ? [{ ...named('bytedance'), ...videoLine(connections.bytedance, admin) }]
      : []),
  ]
}

const named = (id: ConnectionId) => ({
  id,
  name: CONNECTION_COPY[id].name,
  sub: CONNECTION_COPY[id].sub,
})

const joined = (...parts: (string | null | undefined | false)[]) =>
  parts.filter(Boolean).join(' · ')

const SWITCHES = { google: 'connectGoogle', tiktok: 'connectTikTok' } as const

function sampleLine({ id, name, sub, on, login }: SampleConnection): ConnectionLine {
  if (!FEATURE_LATER[SWITCHES[id]] || !login) return { id, name, sub, state: 'notConnected' }
  return on
    ? { id, name, sub, state: 'connected', actions: [{ kind: 'manage', login }] }
    : { id, name, sub, state: 'notConnected', actions: [{ kind: 'connect', login }] }
}

type Line = Pick<ConnectionLine, 'state' | 'actions'> & { sub?: string }

const CHECK = { kind: 'manage', to: ROUTES.settingsMeta } as const

function metaLine(meta: MetaConnection, now?: number): Line {
  const { status, lastError, login, accountName, adAccountHint } = meta
  const account = adAccountHint && CONNECTION_COPY.meta.account(adAccountHint)
  const hint = joined(accountName, account) || undefined
  const on = status === 'connected'
  const checked = login?.lastCheckedAt && COPY.meta.checked(checkedAgo(login.lastCheckedAt, now))
  const sub = joined(
    CONNECTION_COPY.meta.sub,
    on && (checked || (!lastError && COPY.meta.notChecked)),
    lastError && COPY.meta.lastCheck(login?.lastErrorMessage || lastError),
    on && metaPublishSoon(login?.missingPermissions) && COPY.meta.readOnly,
  )
  const to = ROUTES.settingsMetaConnect
  switch (status) {
    case 'connected':
      return { sub, state: 'connected', actions: [{ ...CHECK, hint }] }
    case 'invalid':
      return { sub, state: 'refused', actions: [{ kind: 'reconnect', to }, CHECK] }
    case 'disconnected':
      return { sub, state: 'notConnected', actions: [{ kind: 'connect', to }] }
    default:
      return { sub, state: 'askAdmin' }
  }
}

function shopLine(shop?: ShopifyConnection | null, now?: number): Line {
  // Without a management page there is nothing to link to.
  if (!shop?.manageUrl) return { state: 'notConnected' }
  const { status, manageUrl: href, lastVerifiedAt } = shop
  const hint = shop.shopName || shop.shopDomain || undefined
  switch (status) {
    case 'connected': {
      const { sub, synced } = CONNECTION_COPY.shopify
      const read = lastVerifiedAt && synced(syncedAt(lastVerifiedAt, now) || lastVerifiedAt)
      return {
        sub: joined(sub, read),
        state: 'connected',
        actions: [{ kind: 'manage', href, hint }],
      }
    }
    case 'invalid':
      return { state: 'refused', actions: [{ kind: 'manage', href }] }
    case 'disconnected':
      return { state: 'notConnected', actions: [{ kind: 'connect', href }] }
    default:
      return { state: 'askAdmin' }
  }
}

function emailLine({ connections, sendMode }: LinesInput): Line {
  if (!connections) return {}
  const { emailSms } = connections
  if (!emailSms) return { state: 'notConnected' }
  const { status, subscribers, smsOptIns } = emailSms
  const on = status === 'connected' || status === 'installed_no_events'
  const { builtIn, notSetUp, soon } = CONNECTION_COPY.email
  // Setting up the sign-up form would promise messages that cannot be sent yet.
  if (!on && !FEATURE_LATER.retargeting) return { sub: soon, state: 'notConnected' }
  return {
    sub: joined(
      on ? builtIn(subscribers, smsOptIns) : notSetUp,
      sendMode && COPY.sending[sendMode],
    ),
    state: on ? 'builtIn' : 'notConnected',
    actions: status === 'connected' ? [] : [{ kind: 'install' }],
  }
}

function videoLine(provider: BytedanceConnection | null | undefined, admin: boolean): Line {
  const { sub, builtInSub, keyStored, serverKey } = CONNECTION_COPY.bytedance
  if (!admin) return { sub: builtInSub, state: 'builtIn' }
  if (!provider) return { state: 'notConnected' }
  const { status, manageUrl: href } = provider
  if (status === 'connected') {
    const key = provider.keyStored ? keyStored : provider.serverKey && serverKey
    return { sub: joined(sub, key), state: 'builtIn' }
  }
  if (status !== 'disconnected') return { state: 'askAdmin' }
  return {
    sub: joined(sub, COPY.bytedance.noKey),
    state: 'notConnected',
    actions: [{ kind: 'connect', href }],
  }
}
