import type { Connections, MetaConnection } from '@plivan/contract/records/connections.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/** The external services that an organisation has connected. */
export interface ShopConnections {
  /** The organisation's id. */
  id: string
  shopify: boolean
  /** Whether the script for emails and texts to customers is installed on the shop's website. */
  emailSms: boolean
}

export const connectionsOf = (store: Store, id: string): ShopConnections =>
  store.get('connections', id) ?? { id, shopify: false, emailSms: false }

interface AnswerInput {
  organization: Stored<'organizations'>
  connected: ShopConnections
  meta: MetaConnection
  /** The address of the web page for managing connections. */
  manageUrl: string
  /** How many email addresses and phone numbers were entered on the shop's sign-up form. */
  signedUp: { emails: number; phones: number }
  now: number
}

/** How often the data of a connected shop is synced. */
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
