import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { usdShort } from '../../lib/figures.ts'
import type { MockCampaign } from '../shop/campaigns.ts'
import { adSetsOfCampaign, campaignById, useCampaignsStore } from './campaigns-store.ts'
import { undoWith } from './made-here.ts'

const COPY = OPERATIONS_COPY.budget

/** Changes the daily budget of a campaign, and the budgets of its ad sets in proportion. */
export function setBudget(campaignId: string, dollars: number): ActionResult {
  const account = useCampaignsStore.getState()
  const campaign = campaignById(account, campaignId)
  if (!campaign) return NOTHING
  const { name, budget, note } = campaign
  const adSets = adSetsOfCampaign(account, campaignId)
  const total = adSets.reduce((sum, adSet) => sum + adSet.budget, 0) || 1
  const before = new Map(adSets.map((adSet) => [adSet.id, adSet.budget]))
  const after = new Map(
    adSets.map((adSet) => [adSet.id, Math.round((adSet.budget / total) * dollars)]),
  )
  const money = usdShort(dollars)
  write(campaignId, { budget: dollars, note: COPY.logged(money) }, after)
  return {
    ok: true,
    message: COPY.changed(name, money),
    undo: undoWith(() => write(campaignId, { budget, note }, before)),
  }
}

const write = (
  campaignId: string,
  change: Pick<MockCampaign, 'budget' | 'note'>,
  budgets: ReadonlyMap<string, number>,
) =>
  useCampaignsStore.setState(({ campaigns, adSets }) => ({
    campaigns: campaigns.map((one) => (one.id === campaignId ? { ...one, ...change } : one)),
    adSets: adSets.map((one) => ({ ...one, budget: budgets.get(one.id) ?? one.budget })),
  }))
