import type { PlivanResponse } from '@plivan/contract/bridge.ts'
import {
  CreateCampaignSchema,
  DeleteAdsSchema,
  SetMetaBudgetSchema,
  SetMetaStatusesSchema,
  SetMetaStatusSchema,
} from '@plivan/contract/records/meta-write.ts'
import { SetStateSchema, type StateEntry } from '@plivan/contract/records/state.ts'
import { answer, installServer, refusal } from './stand-in-bridge.ts'

const METRICS = {
  spend: 0,
  impressions: 0,
  reach: 0,
  clicks: 0,
  purchases: 0,
  purchaseValue: 0,
  addToCarts: 0,
}

interface Listed {
  id: string
  name: string
  status: string
  dailyBudget: number | null
  /** Only for ads. Defaults to the first ad set. */
  adsetId?: string
  /** Only for ads. Copies of an ad share it. */
  creative?: { text: string }
}

const listed = (id: string, dailyBudget: number | null, status = 'active'): Listed => ({
  id,
  name: `The ${id}`,
  status,
  dailyBudget,
})

/** Lets a test answer in place of Meta. Undefined keeps the usual answer. */
type Trick = (
  request: string,
  body: unknown,
) => PlivanResponse | Promise<PlivanResponse> | '' | undefined

/**
 * A small ad account with the state that the shop's members share. The budget of the campaign
 * "mugs" is held by its ad sets. The campaign "teapots" holds its own.
 */
export function installMeta() {
  const meta = {
    campaigns: [listed('mugs', null), listed('teapots', 40)],
    adSets: ['a', 'b', 'c'].map((id, at) => listed(id, 10 * (at + 1))),
    ads: [listed('live', null), listed('off', null, 'paused')],
    /** Once a test has set a version, every write increments it. */
    state: { key: 'campaigns', value: {} } as StateEntry,
    /** The changes that the page requested, in order. */
    asked: [] as string[],
    trick: (() => undefined) as Trick,
    currency: 'USD',
    /** While true, the account cannot be read. */
    isAway: false,
    /** When the server's copy of the account was made. */
    fetchedAt: undefined as string | undefined,
    /** The campaign of each ad set, by id. Defaults to "mugs". */
    campaignOf: {} as Readonly<Record<string, string>>,
  }
  const done = { ok: true, dryRun: false }

  function change(request: string, body: unknown) {
    switch (request) {
      case 'POST /api/meta/budget': {
        const { id, dailyBudget } = SetMetaBudgetSchema.parse(body)
        const holder = [...meta.campaigns, ...meta.adSets].find((one) => one.id === id)
        if (holder) holder.dailyBudget = dailyBudget
        return answer(done)
      }
      case 'POST /api/meta/status': {
        const single = SetMetaStatusSchema.safeParse(body).data
        const { status } = single ?? SetMetaStatusesSchema.parse(body)
        const ids = single ? [single.id] : SetMetaStatusesSchema.parse(body).ids
        for (const ad of meta.ads) if (ids.includes(ad.id)) ad.status = status
        return answer({ ...done, results: ids.map((id) => ({ id, ok: true })) })
      }
      case 'POST /api/meta/campaigns': {
        const { name, dailyBudget } = CreateCampaignSchema.parse(body)
        meta.campaigns.push({ ...listed('new', dailyBudget), name })
        return answer({ ...done, campaignId: 'new', adsetId: 'new-set' })
      }
      case 'DELETE /api/meta/ads': {
        const { ids } = DeleteAdsSchema.parse(body)
        const activeIds = meta.ads.flatMap(({ id, status }) =>
          ids.includes(id) && status === 'active' ? [id] : [],
        )
        if (activeIds.length > 0) return refusedByMeta('Still live', { activeIds })
        meta.ads = meta.ads.filter(({ id }) => !ids.includes(id))
        return answer({ ...done, deletedIds: ids })
      }
      default:
        return refusal(404, 'NOT_FOUND')
    }
  }

  function writeState(body: unknown) {
    const { value, expectedVersion } = SetStateSchema.parse(body)
    const { version } = meta.state
    if (version !== undefined && expectedVersion !== version) {
      return answer({ error: { code: 'REVISION_CONFLICT', message: '', details: meta.state } }, 409)
    }
    meta.state = { ...meta.state, value, version: version && version + 1 }
    return answer(meta.state)
  }

  installServer((request, body) => {
    if (request.startsWith('GET /api/meta/campaigns')) {
      return meta.isAway ? refusal(503, 'UPSTREAM_UNAVAILABLE') : answer(treeOf(meta))
    }
    if (request.startsWith('GET /api/state')) return answer({ entries: [meta.state] })
    if (!request.startsWith('PUT')) meta.asked.push(`${request} ${JSON.stringify(body)}`)
    const tricked = meta.trick(request, body)
    if (tricked) return tricked
    return request.startsWith('PUT') ? writeState(body) : change(request, body)
  })
  return meta
}

export const refusedByMeta = (message: string, details = {}) =>
  answer({ error: { code: 'UPSTREAM_REJECTED', message, details } }, 502)

interface Account {
  currency: string
  fetchedAt: string | undefined
  campaignOf: Readonly<Record<string, string>>
  campaigns: readonly Listed[]
  adSets: readonly Listed[]
  ads: readonly Listed[]
}

const treeOf = ({ fetchedAt, currency, campaigns, adSets, ads, campaignOf }: Account) => ({
  fetchedAt,
  accountId: '1',
  currency,
  timeZone: 'UTC',
  campaigns: campaigns.map((one) => ({ ...one, objective: 'OUTCOME_SALES', metrics: METRICS })),
  adsets: adSets.map((one) => ({
    ...one,
    campaignId: campaignOf[one.id] ?? 'mugs',
    effectiveStatus: 'ACTIVE',
    targeting: {},
    metrics: METRICS,
  })),
  ads: ads.map((one) => ({
    adsetId: 'a',
    creative: {},
    ...one,
    campaignId: 'mugs',
    metrics: METRICS,
  })),
})
