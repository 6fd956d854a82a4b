import type {
  MetaCheck,
  MetaConnection,
  MetaLoginConnection,
} from '@plivan/contract/records/connections.ts'
import { findAdAccount, type MetaAssets } from '../account/meta-world.ts'

/** An organisation's access to its assets at Meta. */
export interface MetaLink {
  /** The organisation's id. */
  id: string
  connectedAt: string
  source: 'login' | 'website'
  /** What the organisation owned at Meta when it connected. */
  assets: MetaAssets
  businessId: string | null
  adAccountId: string
  /** All ad accounts that the access can read. */
  readableIds: string[]
  pageId: string
  pixelId: string | null
  missingPermissions: string[]
  /** Whether Meta has ended the access early. */
  refused: boolean
  lastCheck: MetaCheck | null
}

/** Without this permission, ads can be read but not changed. */
export const CHANGE_ADS = 'ads_management'

const ACCESS_MS = 60 * 24 * 60 * 60_000

/**
 * Creates the link for a connection from the service's own website. It uses the first asset of each
 * kind.
 */
export const usualLink = (
  id: string,
  connectedAt: string,
  assets: MetaAssets,
  adAccountId = assets.adAccounts[0].id,
): MetaLink => ({
  id,
  connectedAt,
  source: 'website',
  assets,
  businessId: assets.business.id,
  adAccountId,
  readableIds: [adAccountId],
  pageId: assets.pages[0].id,
  pixelId: assets.pixels[0]?.id ?? null,
  missingPermissions: [],
  refused: false,
  lastCheck: null,
})

export const accessEndsAt = ({ connectedAt }: MetaLink) => Date.parse(connectedAt) + ACCESS_MS

export const hasLostAccess = (link: MetaLink, now: number) =>
  link.refused || now >= accessEndsAt(link)

export const adAccountOf = ({ adAccountId, assets: { adAccounts } }: MetaLink) =>
  findAdAccount(adAccounts, adAccountId) ?? adAccounts[0]

export const readableAccounts = ({ readableIds, assets }: MetaLink) =>
  assets.adAccounts.filter(({ id }) => readableIds.includes(id))

/** Returns the link as shown in the list of the organisation's connections. */
export function connectionRow(
  link: MetaLink | undefined,
  manageUrl: string,
  now: number,
): MetaConnection {
  if (!link) return { status: 'disconnected', manageUrl }
  const { id, name } = adAccountOf(link)
  const refused = hasLostAccess(link, now)
  return {
    status: refused ? 'invalid' : 'connected',
    manageUrl,
    accountName: name,
    adAccountId: id,
    adAccountHint: id.slice(-4),
    lastError: refused ? 'unauthorized' : null,
    login: {
      lastCheckedAt: link.lastCheck?.ranAt ?? null,
      lastErrorMessage: refused ? 'Meta no longer accepts our access.' : null,
      missingPermissions: link.missingPermissions,
    },
  }
}

/** Returns the link as shown on its own page, with the result of its last check. */
export function loginConnection(link: MetaLink, now: number): MetaLoginConnection {
  const { id, name } = adAccountOf(link)
  const page = link.assets.pages.find((candidate) => candidate.id === link.pageId)
  const refused = hasLostAccess(link, now)
  return {
    status: refused ? 'invalid' : 'connected',
    connectedAt: link.connectedAt,
    adAccountId: id,
    adAccountName: name,
    pageName: page?.name ?? null,
    instagramUsername: page?.instagramUsername ?? null,
    source: link.source,
    lastError: refused ? 'unauthorized' : null,
    lastCheck: link.lastCheck,
    missingPermissions: link.missingPermissions,
  }
}
