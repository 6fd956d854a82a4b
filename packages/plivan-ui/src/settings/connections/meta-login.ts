import {
  type MetaLoginAssets,
  type MetaLoginConnection,
  MetaLoginRefusalSchema,
  type MetaLoginSelect,
} from '@plivan/contract/records/connections.ts'
import { errorCodeOf, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage, isPlivanApiError, refusalDetails } from '../../core/errors/api-error.ts'
import { META_COPY } from './meta-copy.ts'
import { facebookReasonOf, type MetaRefusal } from './meta-return.ts'

/** The assets that the shop uses, chosen from those that its login can access. */
export type MetaAssetChoice = Omit<MetaLoginSelect, 'attempt' | 'adAccountId' | 'pageId'> & {
  adAccountId?: string
  pageId?: string
}

/** The first asset of each kind, which suits most shops. */
export const defaultChoiceOf = (assets: MetaLoginAssets): MetaAssetChoice => ({
  businessId: assets.businesses[0]?.id,
  adAccountId: assets.adAccounts[0]?.id,
  pixelId: assets.pixels[0]?.id,
  ...pageChoice(assets, assets.pages[0]?.id),
})

/** The shop's previous choice, limited to what the new login can access. */
export function formerChoiceOf(
  assets: MetaLoginAssets,
  { adAccountId, pageName }: Pick<MetaLoginConnection, 'adAccountId' | 'pageName'>,
): MetaAssetChoice {
  const account = assets.adAccounts.find(({ id }) => id === adAccountId)
  const page = assets.pages.find(({ name }) => name === pageName)
  return { ...(account && { adAccountId: account.id }), ...(page && pageChoice(assets, page.id)) }
}

/** Selects a Page together with its Instagram account. */
export const pageChoice = ({ pages }: MetaLoginAssets, pageId?: string) => ({
  pageId,
  instagramUserId: pages.find(({ id }) => id === pageId)?.instagramUserId ?? undefined,
})

type LoginEnd = { assets: MetaLoginAssets } | { refusal: MetaRefusal } | 'waiting'

/** Reads the state of a login in the browser. */
export async function fetchLoginEnd(attempt: string, signal: AbortSignal): Promise<LoginEnd> {
  try {
    return { assets: await api.meta.loginAssets(attempt, signal) }
  } catch (error) {
    const end = refusalDetails(MetaLoginRefusalSchema, error)
    if (end && end.cause !== 'waiting') {
      const kind = end.cause === 'denied' ? 'denied' : 'error'
      return { refusal: { kind, reason: end.reason ?? '' } }
    }
    const status = isPlivanApiError(error) ? error.status : 0
    if (status === 403) {
      return { refusal: { kind: 'error', reason: '', message: errorMessage(error) } }
    }
    // The server no longer knows the login.
    if (status === 404) return { refusal: { kind: 'error', reason: 'expired' } }
    // The login is not complete, or its state is unknown. The window asks again later.
    return 'waiting'
  }
}

/**
 * The shop's connection with Meta, whether live or not. Null if there is none or the request fails.
 */
export const fetchMetaLink = async () =>
  (await api.meta.connection().catch(() => null))?.connection ?? null

/** The live connection with Meta. Null if there is none or the request fails. */
export async function fetchLiveMetaLink() {
  const link = await fetchMetaLink()
  return link?.status === 'connected' ? link : null
}

/**
 * Connects the shop with the chosen assets. `before` is the time at which its previous connection
 * was made.
 */
export async function saveChoice(
  choice: MetaLoginSelect,
  before: string | undefined,
): Promise<MetaLoginConnection> {
  try {
    const { connection } = await api.meta.loginSelect(choice, before)
    if (!connection) throw new Error(META_COPY.choice.failed)
    return connection
  } catch (error) {
    flowFailed('select', errorCodeOf(error))
    throw error
  }
}

export const flowFailed = (stage: 'start' | 'select', code?: string) =>
  track('connection_flow_failed', { stage, error_code: code })

export const loginRefused = ({ kind, reason }: MetaRefusal) =>
  track('connection_flow_failed', {
    stage: `facebook_${kind}`,
    reason: kind === 'error' ? facebookReasonOf(reason) : undefined,
  })
