import type {
  MetaAd,
  MetaAdSet,
  MetaCampaign,
  MetaTree,
} from '@plivan/contract/records/meta-tree.ts'
import type { CreateAdSet, CreateCampaign } from '@plivan/contract/records/meta-write.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { serverTime, timeStamp } from '../../core/transport/server-clock.ts'
import { MINUTE } from '../../lib/times.ts'
import type { AccountStep } from './account-steps.ts'

interface Own {
  /** When the change was made. Copies of the account from before that time may lack it. */
  at: number
}

/** This window's changes at Meta, in order. */
const ownSteps: (Own & { step: AccountStep })[] = []
onSignOut(() => void ownSteps.splice(0))

/**
 * Remembers this window's changes. Call it before reading the account again, because the server may
 * answer with a copy that is older than the changes.
 */
export function keepOwnSteps(made: readonly AccountStep[]) {
  ownSteps.push(...made.map((step) => ({ at: serverTime(), step })))
}

interface OwnRow<Row> extends Own {
  accountId: string | undefined
  row: Row
}

/** The campaigns, ad sets and ads that this window has created at Meta. */
const ownCampaigns: OwnRow<MetaCampaign>[] = []
const ownAdSets: OwnRow<MetaAdSet>[] = []
const ownAds: OwnRow<MetaAd>[] = []
onSignOut(() => {
  for (const rows of [ownCampaigns, ownAdSets, ownAds]) rows.splice(0)
})

/** Like `keepOwnSteps`, for a new campaign. */
export function keepOwnCampaign(
  accountId: string | undefined,
  id: string,
  { name, dailyBudget, objective = '' }: CreateCampaign,
) {
  const row = { ...newRow(id, name), dailyBudget, objective, learning: false }
  ownCampaigns.push({ at: serverTime(), accountId, row })
}

/** Like `keepOwnSteps`, for a new ad set. */
export function keepOwnAdSet(accountId: string | undefined, id: string, asked: CreateAdSet) {
  const { campaignId, name, dailyBudget = null, countries = [], ageMin, ageMax } = asked
  const { publisherPlatforms = [], positions = [] } = asked.placements ?? {}
  const people = { countries, ageMin, ageMax, interests: [], customAudiences: [] }
  const advantageAudience = !asked.audienceId
  const targeting = { ...people, advantageAudience, publisherPlatforms, positions }
  const row = {
    ...newRow(id, name),
    campaignId,
    effectiveStatus: 'ACTIVE',
    dailyBudget,
    targeting,
  }
  ownAdSets.push({ at: serverTime(), accountId, row })
}

type NewAd = Pick<MetaAd, 'id' | 'name' | 'adsetId' | 'campaignId' | 'creative'>

/** Like `keepOwnSteps`, for a new ad, which starts paused. */
export function keepOwnAd(accountId: string | undefined, ad: NewAd) {
  const row = { ...ad, ...newRow(ad.id, ad.name), status: 'paused' }
  ownAds.push({ at: serverTime(), accountId, row })
}

const newRow = (id: string, name: string) => ({
  id,
  name,
  status: 'active',
  createdTime: timeStamp(),
  metrics: {
    spend: 0,
    impressions: 0,
    reach: 0,
    clicks: 0,
    linkClicks: 0,
    purchases: 0,
    purchaseValue: 0,
    addToCarts: 0,
  },
})

/** How old the server's copy of the account is assumed to be if it has no timestamp. */
const COPY_MS = 5 * MINUTE

/** Adds this window's changes that the server's copy lacks. Later changes by others are kept. */
export function withOwnSteps(tree: MetaTree): MetaTree {
  const copiedAt = Date.parse(tree.fetchedAt ?? '') || serverTime() - COPY_MS
  const steps = ownSteps.filter(({ at }) => copiedAt < at)

  function isMissing(own: Own, isThere: boolean) {
    // The copy may already include the change, although its timestamp is older. From then on, the
    // change must not override what others do.
    if (copiedAt < own.at && isThere) own.at = copiedAt
    return copiedAt < own.at
  }

  function withStep<Row extends Listed>(row: Row, own: (typeof steps)[number]): Row {
    const { step } = own
    if (step.id !== row.id || step.kind === 'copy') return row
    if (step.kind === 'budget') {
      return isMissing(own, row.dailyBudget !== step.from) ? { ...row, dailyBudget: step.to } : row
    }
    const isOn = row.status.toLowerCase() === 'active'
    return isMissing(own, isOn !== (step.from === 'active')) ? { ...row, status: step.to } : row
  }

  function withOwn<Row extends Listed>(rows: readonly Row[], made: readonly OwnRow<Row>[]) {
    const listed = new Set(rows.map(({ id }) => id))
    const missing = made.filter(
      (own) => own.accountId === tree.accountId && isMissing(own, listed.has(own.row.id)),
    )
    return [...rows, ...missing.map(({ row }) => row)].map((row) => steps.reduce(withStep, row))
  }

  return {
    ...tree,
    campaigns: withOwn(tree.campaigns, ownCampaigns),
    adsets: withOwn(tree.adsets, ownAdSets),
    ads: withOwn(tree.ads, ownAds),
  }
}

interface Listed {
  id: string
  status: string
  dailyBudget?: number | null
}
