import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { CampaignWithoutAdSetSchema } from '@plivan/contract/records/meta-refusal.ts'
import type { MetaPlacements } from '@plivan/contract/records/meta-write.ts'
import type { ActionNotDone, ActionResult } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { refusalDetails } from '../../core/errors/api-error.ts'
import { ROUTES } from '../../core/routes.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { timeStamp } from '../../core/transport/server-clock.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { logActivity } from '../entry/activity-log.ts'
import { changeAtMeta } from '../entry/change-at-meta.ts'
import { heldTree, readAccount, reloadTrees } from '../entry/meta-tree.ts'
import type { MadeCampaign } from '../entry/new-campaign.ts'
import { keepOwnAdSet, keepOwnCampaign } from '../entry/own-steps.ts'
import { addPending } from '../publish/list/add-pending.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData } from '../state/campaigns-data.ts'
import { campaignsNow, loadCampaigns } from '../state/campaigns-now.ts'
import { refuseWithCode } from '../state/refusals.ts'
import { setBudget } from './change-budget.ts'
import { createAdSet } from './create-ad-set.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'

const COPY = OPERATIONS_COPY.campaign

export interface NewCampaignInput {
  /** The name of the campaign's product or group. */
  name: string
  dailyBudget: number
  productId?: string | undefined
  groupId?: string | undefined
  objective?: string | undefined
  placements?: MetaPlacements | undefined
  /** If undefined, Meta chooses the audience. */
  audienceId?: string | undefined
  /** Added to the publish list of the first ad set. */
  creative?: LibraryItem | undefined
}

const creations = createOneAtATime()

/**
 * Creates a campaign with a first ad set, unless a campaign with this name exists or is being
 * created.
 */
export const createCampaign = (input: NewCampaignInput) =>
  creations.run(input.name, async (): Promise<ActionResult<MadeCampaign>> => {
    const data = await loadCampaigns()
    const held = data?.campaigns.find(({ name }) => name === input.name)
    if (!held || isUnfinished(input.name)) return makeCampaign(input)
    const status = CAMPAIGNS_COPY.status[held.status].toLowerCase()
    return refuseWithCode('CAMPAIGN_EXISTS', COPY.exists(held.name, status))
  })

/** Like `createCampaign`, but also works if the account already has a campaign with this name. */
export const addCampaign = (input: NewCampaignInput) =>
  creations.run(input.name, () => makeCampaign(input))

interface FirstTry {
  asked: NewCampaignInput
  /** The campaigns that the account had before the request. */
  known: ReadonlySet<string>
}

/** By name: campaigns that were requested but never confirmed, and those that still lack an ad set. */
const unanswered = new Map<string, FirstTry>()
onSignOut(() => unanswered.clear())

/**
 * Whether an earlier attempt to create this campaign is unfinished. The next attempt continues with
 * its campaign, if there is one.
 */
export const isUnfinished = (name: string) => unanswered.has(name)

async function makeCampaign(input: NewCampaignInput): Promise<ActionResult<MadeCampaign>> {
  const { name, productId, placements, audienceId, creative } = input
  // The earlier attempt may have created the campaign although its answer was lost.
  const account = unanswered.has(name) && (await readAccount())
  if (account && !account.ok) return account
  const data = await loadCampaigns()
  if (!data) return refuseWithCode('CAMPAIGNS_UNREAD', COPY.unread)
  const groupId = input.groupId ?? groupOfProduct(data, productId)
  const isThere = data.groups.some(({ id, archived }) => id === groupId && !archived)
  if (input.groupId && !isThere) return refuseWithCode('GROUP_GONE', OPERATIONS_COPY.group.gone)

  const known = new Set(data.campaigns.map(({ id }) => id))
  const first = unanswered.get(name) ?? { asked: input, known }
  const found = madeSince(first)
  const made = found ? { ok: true as const, ...found } : await createAtMeta(input, first)
  if (!made.ok) return made
  const { campaignId } = made
  const accountId = heldTree()?.accountId
  if (!found) keepOwnCampaign(accountId, campaignId, input)
  if (made.adsetId) {
    keepOwnAdSet(accountId, made.adsetId, { campaignId, name, placements, audienceId })
  }
  const isFiled = data.campaigns.some(({ id, note }) => id === campaignId && note)
  await Promise.all([!isFiled && file(campaignId, groupId), reloadTrees()])
  // The earlier attempt may have asked for another budget.
  const budget =
    found && !lacksBudget(campaignId) && (await setBudget(campaignId, input.dailyBudget))
  if (budget && !budget.ok) return budget
  const { adsetId, reason }: FirstAdSet = found
    ? await adSetFor(campaignId, input, first)
    : { ...made, adsetId: made.adsetId ?? adSetsOf(campaignId)[0] }
  if (!adsetId) {
    // The next attempt continues with this campaign instead of creating a second one.
    unanswered.set(name, first)
    return refuseWithCode('NO_AD_SET', COPY.withoutAdSet(reason))
  }
  unanswered.delete(name)
  if (creative) {
    const adSet = { id: adsetId, campaignId }
    await addPending(campaignsNow().data ?? data, adSet, [creative])
  }
  const route = ROUTES.campaign(groupId ?? ALL_CAMPAIGNS_GROUP, campaignId)
  return { ok: true, message: COPY.created(name), route, campaignId, adsetId }
}

export const groupOfProduct = ({ groups }: CampaignsData, productId?: string) =>
  groups.find((group) => productId && group.productId === productId && !group.archived)?.id

interface FirstAdSet {
  adsetId?: string | null | undefined
  /** Meta's reason for refusing the ad set, if it gave one. */
  reason?: string | undefined
}

async function createAtMeta(
  { name, dailyBudget, objective, placements, audienceId }: NewCampaignInput,
  first: FirstTry,
): Promise<ActionResult<MadeCampaign & FirstAdSet>> {
  const body = { name, dailyBudget, objective, placements, audienceId }
  const answer = await changeAtMeta(api.meta.createCampaign(body))
  if (answer.ok && answer.value.campaignId) {
    const { campaignId, adsetId = null } = answer.value
    return { ok: true, campaignId, adsetId }
  }
  await reloadTrees()
  if (answer.ok || answer.why === 'unknown') {
    const found = madeSince(first)
    if (found) return { ok: true, ...found }
    unanswered.set(name, first)
    return answer.ok ? refuseWithCode('UNKNOWN', OPERATIONS_COPY.notMade) : answer
  }
  const campaignId = campaignOfRefusal(answer)
  return campaignId ? { ok: true, campaignId, adsetId: null, reason: reasonOf(answer) } : answer
}

const reasonOf = (refusal: ActionNotDone) => ('message' in refusal ? refusal.message : undefined)

/** The id of the campaign that was created before Meta refused the ad set. */
const campaignOfRefusal = (answer: ActionNotDone) =>
  refusalDetails(CampaignWithoutAdSetSchema, 'error' in answer ? answer.error : undefined)
    ?.campaignId

/** Finds the campaign of an attempt whose answer was lost. */
function madeSince({ asked: { name }, known }: FirstTry): MadeCampaign | undefined {
  const { data } = campaignsNow()
  const campaign = data?.campaigns.find((one) => one.name === name && !known.has(one.id))
  return campaign && { campaignId: campaign.id, adsetId: null }
}

/**
 * Reuses the ad set of an earlier attempt. Creates one if there is none, or if it has another
 * audience or other placements.
 */
async function adSetFor(
  campaignId: string,
  input: NewCampaignInput,
  { asked }: FirstTry,
): Promise<FirstAdSet> {
  const [first] = adSetsOf(campaignId)
  const { name, placements, audienceId } = input
  if (first && peopleOf(asked) === peopleOf(input)) return { adsetId: first }
  const dailyBudget = lacksBudget(campaignId) ? input.dailyBudget : undefined
  const made = await createAdSet({ campaignId, name, dailyBudget, placements, audienceId })
  return made.ok ? made : { reason: reasonOf(made) }
}

/** If the budget belongs to the ad sets, a campaign without ad sets has no budget. */
const lacksBudget = (campaignId: string) =>
  campaignsNow().data?.campaigns.some(({ id, budget }) => id === campaignId && budget === 0)

const peopleOf = ({ audienceId, placements }: NewCampaignInput) =>
  JSON.stringify([audienceId, placements])

const adSetsOf = (campaignId: string) =>
  (campaignsNow().data?.adSets ?? []).flatMap((adSet) =>
    adSet.campaignId === campaignId ? [adSet.id] : [],
  )

/** Logs the new campaign and adds it to its group. */
async function file(campaignId: string, groupId: string | undefined) {
  const at = timeStamp()
  await logActivity([{ kind: 'created', campaignId, at, note: COPY.logged }], (state) => ({
    ...state,
    groups: state.groups.map((group) =>
      group.id === groupId && !group.campaignIds.includes(campaignId)
        ? { ...group, campaignIds: [...group.campaignIds, campaignId] }
        : group,
    ),
  }))
}
