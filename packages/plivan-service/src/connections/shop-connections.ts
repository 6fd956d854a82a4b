import type { Connections, MetaConnection } from '@plivan/contract/records/connections.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/** The accounts and shop that an organisation has connected. */
export interface ShopConnections {
  /** The organisation's id. */
  id: string
  shopify: boolean
  /** Whether the script that writes to customers runs on the shop's website. */
  emailSms: boolean
}

export const connectionsOf = (store: Store, id: string): ShopConnections =>
  store.get('connections', id) ?? { id, shopify: false, emailSms: false }

interface AnswerInput {
  organization: Stored<'organizations'>
  connected: ShopConnections
  meta: MetaConnection
  /** The web page on which connections are made. */
  manageUrl: string
  /** How many email addresses and phone numbers people have left on the shop's page. */
  signedUp: { emails: number; phones: number }
  now: number
}

/** How often a connected shop is read. */
const SYNC_MS = 15 * 60_000

export function connectionsAnswer(input: AnswerInput): Connections {
  const { organization, connected, meta, manageUrl, signedUp, now } = input
  const shop = {
    shopName: organization.name,
    shopDomain: organization.domain,
    lastVerifiedAt: new Date(now - (now % SYNC_MS)).toISOString(),
  }
  return {
    meta,
    shopify: {
      status: connected.shopify ? 'connected' : 'disconnected',
      manageUrl,
      ...(connected.shopify && shop),
    },
    emailSms: connected.emailSms
      ? {
          status: 'connected',
          subscribers: 2184 + signedUp.emails,
          emailOptIns: 1962 + signedUp.emails,
          smsOptIns: 431 + signedUp.phones,
        }
      : { status: 'not_installed', subscribers: 0, emailOptIns: 0, smsOptIns: 0 },
    bytedance: null,
    videoProvider: null,
  }
}
