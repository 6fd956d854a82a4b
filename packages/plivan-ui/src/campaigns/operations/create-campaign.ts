import { MadeAnywaySchema } from '@plivan/contract/records/meta-refusal.ts'
import type { MetaPlacements } from '@plivan/contract/records/meta-write.ts'
import type { ActionNotDone, ActionResult } from '../../core/actions/action-result.ts'
import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { errorDetails } from '../../core/errors/api-error.ts'
import { ROUTES } from '../../core/routes.ts'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { reloadTrees } from '../entry/meta-tree.ts'
import type { MadeCampaign } from '../entry/new-campaign.ts'
import { logActivity } from '../state/activity-log.ts'
import { ALL_CAMPAIGNS_GROUP, type CampaignsData } from '../state/campaigns-data.ts'
import { campaignsNow, loadCampaigns } from '../state/use-campaigns.ts'
import { OPERATIONS_COPY } from './operations-copy.ts'
import { changeAtMeta, refusedAs } from './refusals.ts'

const COPY = OPERATIONS_COPY.campaign

export interface NewCampaignInput {
  /** That of its product, or of its group. */
  name: string
  dailyBudget: number
  productId?: string | undefined
  groupId?: string | undefined
  objective?: string | undefined
  placements?: MetaPlacements | undefined
}

const creations = createOneAtATime()

/** Makes a campaign with a first ad set, unless one of this name is there or on its way already. */
export const createCampaign = (input: NewCampaignInput): Promise<ActionResult<MadeCampaign>> =>
  creations.run(input.name, () => createOnce(input))

async function createOnce(input: NewCampaignInput): Promise<ActionResult<MadeCampaign>> {
  const data = await loadCampaigns()
  if (!data) return refusedAs('CAMPAIGNS_UNREAD', COPY.unread)
  const groupId = input.groupId ?? groupOfProduct(data, input.productId)
  const isThere = data.groups.some(({ id, archived }) => id === groupId && !archived)
  if (input.groupId && !isThere) return refusedAs('GROUP_GONE', OPERATIONS_COPY.group.gone)
  const held = data.campaigns.find(({ name }) => name === input.name)
  if (held) {
    const status = CAMPAIGNS_COPY.status[held.status].toLowerCase()
    return refusedAs('CAMPAIGN_EXISTS', COPY.exists(held.name, status))
  }
  return addCampaign({ ...input, groupId })
}

export const groupOfProduct = ({ groups }: CampaignsData, productId?: string) =>
  groups.find((group) => productId && group.productId === productId && !group.archived)?.id

/** Makes a campaign with a first ad set, and files it in its group. */
async function addCampaign({
  groupId,
  ...input
}: NewCampaignInput): Promise<ActionResult<MadeCampaign>> {
  const { name, dailyBudget, objective, placements } = input
  const body = { name, dailyBudget, objective, placements }
  const answer = await changeAtMeta(api.meta.createCampaign(body))
  if (!answer.ok) await reloadTrees()
  const { campaignId, adsetId = null } = answer.ok ? answer.value : madeAnyway(answer, name)
  if (!campaignId) return answer.ok ? refusedAs('UNKNOWN', OPERATIONS_COPY.notMade) : answer

  const at = new Date().toISOString()
  await logActivity([{ kind: 'created', campaignId, at, note: COPY.logged }], (state) => ({
    ...state,
    groups: state.groups.map((group) =>
      group.id === groupId && !group.campaignIds.includes(campaignId)
        ? { ...group, campaignIds: [...group.campaignIds, campaignId] }
        : group,
    ),
  }))
  if (answer.ok) await reloadTrees()
  else if (!adsetId) return refusedAs('NO_AD_SET', COPY.withoutAdSet)
  const route = ROUTES.campaign(groupId ?? ALL_CAMPAIGNS_GROUP, campaignId)
  return { ok: true, message: COPY.created(name), route, campaignId, adsetId }
}

/**
 * A refusal may come after the campaign was made. When no answer came at all, only the account,
 * which has been read again by then, tells what was made.
 */
function madeAnyway(answer: ActionNotDone, name: string): Partial<MadeCampaign> {
  if (answer.why === 'refused') {
    const { data } = MadeAnywaySchema.safeParse(errorDetails(answer.error))
    return { campaignId: data?.campaignId }
  }
  const { data } = campaignsNow()
  const campaign = data?.campaigns.find((one) => one.name === name)
  if (answer.why !== 'unknown' || !campaign) return {}
  const adSet = data?.adSets.find(({ campaignId }) => campaignId === campaign.id)
  return { campaignId: campaign.id, adsetId: adSet?.id }
}
