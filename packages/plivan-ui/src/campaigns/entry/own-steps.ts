import type { MetaAdSet, MetaCampaign, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import type { CreateAdSet, CreateCampaign } from '@plivan/contract/records/meta-write.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { serverTime, timeStamp } from '../../core/transport/server-clock.ts'
import type { AccountStep } from './account-steps.ts'

/** What this window has changed at Meta, in its order. */
const ownSteps: { at: number; step: AccountStep }[] = []
onSignOut(() => void ownSteps.splice(0))

/** Before the account is read again: the server may answer from a copy that it made earlier. */
export function keepOwnSteps(made: readonly AccountStep[]) {
  ownSteps.push(...made.map((step) => ({ at: serverTime(), step })))
}

interface OwnRows {
  at: number
  accountId: string | undefined
  campaigns?: readonly MetaCampaign[]
  adsets?: readonly MetaAdSet[]
}

/** The campaigns and ad sets that this window has made. */
const ownRows: OwnRows[] = []
onSignOut(() => void ownRows.splice(0))

/** As `keepOwnSteps`, for a new campaign in the account. */
export function keepOwnCampaign(
  accountId: string | undefined,
  id: string,
  { name, dailyBudget, objective = '' }: CreateCampaign,
) {
  const campaign = { ...newRow(id, name), dailyBudget, objective, learning: false }
  ownRows.push({ at: serverTime(), accountId, campaigns: [campaign] })
}

/** The same for a new ad set. */
export function keepOwnAdSet(accountId: string | undefined, id: string, asked: CreateAdSet) {
  const { campaignId, name, dailyBudget = null, countries = [], ageMin, ageMax } = asked
  const { publisherPlatforms = [], positions = [] } = asked.placements ?? {}
  const people = { countries, ageMin, ageMax, interests: [], customAudiences: [] }
  const advantageAudience = !asked.audienceId
  const targeting = { ...people, advantageAudience, publisherPlatforms, positions }
  const adSet = {
    ...newRow(id, name),
    campaignId,
    effectiveStatus: 'ACTIVE',
    dailyBudget,
    targeting,
  }
  ownRows.push({ at: serverTime(), accountId, adsets: [adSet] })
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

/** Adds what is newer than the copy that was answered. What others have set since stays. */
export function withOwnSteps(tree: MetaTree): MetaTree {
  const copiedAt = Date.parse(tree.fetchedAt ?? '')
  const newer = ownSteps.flatMap(({ at, step }) => (copiedAt < at ? step : []))
  const made = ownRows.filter(({ at, accountId }) => copiedAt < at && accountId === tree.accountId)
  if (newer.length === 0 && made.length === 0) return tree
  const campaigns = made.flatMap((rows) => rows.campaigns ?? [])
  const adsets = made.flatMap((rows) => rows.adsets ?? [])
  const withChanges = <Row extends Listed>(rows: readonly Row[], own: readonly Row[] = []) => {
    const listed = new Set(rows.map(({ id }) => id))
    const all = [...rows, ...own.filter(({ id }) => !listed.has(id))]
    return all.map((row) => newer.reduce(withStep, row))
  }
  return {
    ...tree,
    campaigns: withChanges(tree.campaigns, campaigns),
    adsets: withChanges(tree.adsets, adsets),
    ads: withChanges(tree.ads),
  }
}

interface Listed {
  id: string
  status: string
  dailyBudget?: number | null
}

function withStep<Row extends Listed>(row: Row, step: AccountStep): Row {
  if (step.id !== row.id) return row
  if (step.kind === 'status' && row.status.toLowerCase() === step.from) {
    return { ...row, status: step.to }
  }
  return step.kind === 'budget' && row.dailyBudget === step.from
    ? { ...row, dailyBudget: step.to }
    : row
}
