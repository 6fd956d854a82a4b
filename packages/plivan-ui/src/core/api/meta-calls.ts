import type { MetaLoginSelect, UpdateStorefront } from '@plivan/contract/records/connections.ts'
import type { InsightsQuery } from '@plivan/contract/records/insights.ts'
import type {
  CopyAd,
  CreateAdSet,
  CreateCampaign,
  DeleteAds,
  PublishAd,
  ReachEstimateRequest,
  SetMetaBudget,
  SetMetaStatus,
  SetMetaStatuses,
} from '@plivan/contract/records/meta-write.ts'
import { holds } from './holds.ts'
import { insightsFields } from './query.ts'
import { readAnswer } from './read-answer.ts'
import { ask, recoverAnswer, request } from './request.ts'

// Most pages never make these calls, so their schemas are loaded with the first call.
const connections = () => import('@plivan/contract/records/connections.ts')
const insights = () => import('@plivan/contract/records/insights.ts')
const metaAccount = () => import('@plivan/contract/records/meta-account.ts')
const metaTree = () => import('@plivan/contract/records/meta-tree.ts')
const metaWrites = () => import('@plivan/contract/records/meta-write.ts')

const connection = async (signal?: AbortSignal) =>
  ask((await connections()).MetaLoginConnectionAnswerSchema, 'GET /api/meta/connection', { signal })
const storefront = async (signal?: AbortSignal) =>
  ask((await connections()).StorefrontSchema, 'GET /api/storefront', { signal })

const SWITCH = 'POST /api/meta/status'
/** Sends the change without waiting for the schemas to load, since the window may be closing. */
const switched = (body: SetMetaStatus | SetMetaStatuses) =>
  Promise.all([metaWrites(), request(SWITCH, { body })])

const meta = {
  account: async () => ask((await metaAccount()).MetaAccountSchema, 'GET /api/meta/account'),
  accounts: async () => ask((await metaAccount()).MetaAccountsSchema, 'GET /api/meta/accounts'),
  audiences: async () => ask((await metaAccount()).MetaAudiencesSchema, 'GET /api/meta/audiences'),
  pages: async (signal?: AbortSignal) =>
    ask((await metaAccount()).MetaPagesSchema, 'GET /api/meta/pages', { signal }),
  campaigns: async ({ range, attribution }: { range: string; attribution: string }) =>
    ask((await metaTree()).MetaTreeSchema, 'GET /api/meta/campaigns', {
      query: { range, attribution },
    }),
  adPreviews: async (id: string) =>
    ask((await metaAccount()).AdPreviewsSchema, 'GET /api/meta/ads/:id/previews', {
      params: { id },
    }),

  insights: async (query: InsightsQuery, signal?: AbortSignal) =>
    ask((await insights()).InsightsSchema, 'GET /api/meta/insights', {
      query: insightsFields(query),
      signal,
    }),
  questions: async (query: InsightsQuery) =>
    ask((await insights()).InsightsQuestionsSchema, 'GET /api/meta/questions', {
      query: insightsFields(query),
    }),
  summary: async (query: InsightsQuery) =>
    ask((await insights()).InsightsSummarySchema, 'GET /api/meta/summary', {
      query: insightsFields(query),
    }),
  /** For a follow-up, `prior` holds the previous question and its answer. */
  ask: async (
    query: InsightsQuery,
    question: string,
    prior: { priorQuestion?: string; priorAnswer?: string } = {},
  ) =>
    ask((await insights()).InsightsReplySchema, 'POST /api/meta/ask', {
      body: { ...insightsFields(query), question, ...prior },
    }),
  overview: async (account?: string | null, signal?: AbortSignal) =>
    ask((await insights()).MetaOverviewSchema, 'GET /api/meta/overview', {
      query: { account },
      signal,
    }),
  reachEstimate: async (body: ReachEstimateRequest, signal?: AbortSignal) =>
    ask((await metaAccount()).ReachEstimateSchema, 'POST /api/meta/reach-estimate', {
      body,
      signal,
    }),

  publishAd: async (body: PublishAd) =>
    ask((await metaWrites()).MetaAdMadeSchema, 'POST /api/meta/ads', { body }),
  copyAd: async (id: string, body: CopyAd) =>
    ask((await metaWrites()).MetaAdMadeSchema, 'POST /api/meta/ads/:id/copy', {
      params: { id },
      body,
    }),
  deleteAds: async (body: DeleteAds) =>
    ask((await metaWrites()).MetaAdsDeletedSchema, 'DELETE /api/meta/ads', { body }),
  createCampaign: async (body: CreateCampaign) =>
    ask((await metaWrites()).MetaCampaignMadeSchema, 'POST /api/meta/campaigns', { body }),
  createAdSet: async (body: CreateAdSet) =>
    ask((await metaWrites()).MetaAdSetMadeSchema, 'POST /api/meta/adsets', { body }),
  setBudget: async (body: SetMetaBudget) =>
    ask((await metaWrites()).MetaWriteSchema, 'POST /api/meta/budget', { body }),
  async setStatus(body: SetMetaStatus) {
    const [{ MetaWriteSchema }, answer] = await switched(body)
    return readAnswer(MetaWriteSchema, answer, SWITCH)
  },
  async setStatuses(body: SetMetaStatuses) {
    const [{ MetaStatusResultsSchema }, answer] = await switched(body)
    return readAnswer(MetaStatusResultsSchema, answer, SWITCH)
  },

  connection,
  check: async () => ask((await connections()).MetaCheckAnswerSchema, 'POST /api/meta/check'),
  disconnect: () => request('POST /api/meta/disconnect'),
  loginStart: async () =>
    ask((await connections()).MetaLoginStartSchema, 'POST /api/meta/login/start'),
  loginAssets: async (attempt: string, signal?: AbortSignal) =>
    ask((await connections()).MetaLoginAssetsSchema, 'GET /api/meta/login/assets', {
      query: { attempt },
      signal,
    }),
  /** `before` is when the previous connection was made, to recognise the new one by its time. */
  loginSelect: async (body: MetaLoginSelect, before: string | undefined) =>
    recoverAnswer(
      ask((await connections()).MetaLoginConnectionAnswerSchema, 'POST /api/meta/login/select', {
        body,
      }),
      connection,
      ({ connection: link }) => link?.status === 'connected' && link.connectedAt !== before,
    ),
}

export const metaCalls = {
  connections: async (signal?: AbortSignal) =>
    ask((await connections()).ConnectionsSchema, 'GET /api/connections', { signal }),
  meta,
  storefront: {
    get: storefront,
    update: async (body: UpdateStorefront) =>
      recoverAnswer(
        ask((await connections()).StorefrontSchema, 'PATCH /api/storefront', { body }),
        storefront,
        (stored) => holds(stored, body),
      ),
    /**
     * Replaces the key in the website's snippet. `before` is the old key, to recognise the new one
     * if the answer is lost.
     */
    rotate: async (before?: string | null) =>
      recoverAnswer(
        ask((await connections()).StorefrontSchema, 'POST /api/storefront/rotate'),
        storefront,
        ({ key }) => Boolean(before) && key !== before,
      ),
  },
}
