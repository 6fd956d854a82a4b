import {
  CreateAdSetSchema,
  CreateCampaignSchema,
  type MetaPlacements,
  SetMetaBudgetSchema,
} from '@plivan/contract/records/meta-write.ts'
import type { Service, ServiceModule } from '../../module.ts'
import { accountAt } from '../account/account-now.ts'
import { AUDIENCES } from '../account/audiences.ts'
import { type AdAccount, countryOf } from '../account/meta-world.ts'
import type { PlayedAccount } from '../account/play-account.ts'
import type { Approvals } from '../approvals/approvals.ts'
import { openForChange, record, refusedByMeta } from './change-account.ts'
import type { Tricks } from './tricks.ts'

const rehearsed = { ok: true, dryRun: true }
const done = { ok: true, dryRun: false }

interface AskedTargeting {
  countries?: string[] | undefined
  ageMin?: number | undefined
  ageMax?: number | undefined
  placements?: MetaPlacements | undefined
  audienceId?: string | undefined
}

/**
 * Budget increases in one campaign within this time count as one, because its ad sets are changed
 * one after another.
 */
const ONE_RAISE_MS = 10_000

const centsOf = (money: number) => Math.round(money * 100)

/** The routes that create campaigns and ad sets, and change budgets. */
export function campaignRoutes(
  service: Service,
  { expectApproval }: Approvals,
  tricks: Tricks,
): ServiceModule['routes'] {
  const { store } = service

  return {
    'POST /api/meta/campaigns'(call) {
      const { adAccount } = openForChange(service, call)
      const request = call.body(CreateCampaignSchema)
      const { name, dailyBudget, objective = 'OUTCOME_SALES' } = request
      const asked = { rule: 'campaign', request, subjectId: name } as const
      const approval = expectApproval(call, asked)
      if (call.organization.metaDryRun) return rehearsed

      const refusal = tricks.take('ad-set')
      const made = store.commit((change) => {
        const campaignId = change.newId('campaign')
        const campaign = { id: campaignId, name, objective, dailyBudget: centsOf(dailyBudget) }
        record(change, adAccount.id, { kind: 'campaign', campaign })
        if (approval) change.remove('heldChanges', approval)
        if (refusal) return { campaignId, adsetId: null }
        const adSet = {
          id: change.newId('adset'),
          campaignId,
          name,
          dailyBudget: null,
          targeting: targetingOf(request, adAccount),
        }
        record(change, adAccount.id, { kind: 'ad-set', adSet })
        return { campaignId, adsetId: adSet.id }
      })
      if (refusal) refusedByMeta(refusal, { campaignId: made.campaignId })
      return { ...done, ...made }
    },

    'POST /api/meta/adsets'(call) {
      const { adAccount, campaigns } = openForChange(service, call)
      const asked = call.body(CreateAdSetSchema)
      const { campaignId, name, dailyBudget = null } = asked
      const campaign = campaigns.get(campaignId)
      if (!campaign) return refusedByMeta('Meta does not know this campaign any more.')
      if ((campaign.dailyBudget === null) === (dailyBudget === null)) {
        refusedByMeta(
          dailyBudget === null
            ? 'An ad set of this campaign needs a daily budget.'
            : 'The campaign holds the budget, so its ad sets have none.',
        )
      }
      if ((asked.ageMin ?? 18) > (asked.ageMax ?? 65)) {
        refusedByMeta('The first age must be the lower one.')
      }
      if (call.organization.metaDryRun) return rehearsed

      return store.commit((change) => {
        const adSet = {
          id: change.newId('adset'),
          campaignId,
          name,
          dailyBudget: dailyBudget === null ? null : centsOf(dailyBudget),
          targeting: targetingOf(asked, adAccount),
        }
        record(change, adAccount.id, { kind: 'ad-set', adSet })
        return { ...done, adsetId: adSet.id }
      })
    },

    'POST /api/meta/budget'(call) {
      const account = openForChange(service, call)
      const { adAccount, campaigns, adSets } = account
      const request = call.body(SetMetaBudgetSchema)
      const { id: holderId, dailyBudget } = request
      const holder = campaigns.get(holderId) ?? adSets.get(holderId)
      if (holder?.dailyBudget == null) {
        return refusedByMeta('There is no daily budget here that could be changed.')
      }
      const campaignId = adSets.get(holderId)?.campaignId ?? holderId
      const earlier = accountAt(store, adAccount, service.now() - ONE_RAISE_MS)
      const raised = earlier.campaigns.has(campaignId)
        ? budgetOf(account, campaignId) - budgetOf(earlier, campaignId)
        : 0
      const raise = (raised + centsOf(dailyBudget) - holder.dailyBudget) / 100
      const approval = expectApproval(call, { rule: 'budget', request, subjectId: holderId, raise })
      if (call.organization.metaDryRun) return rehearsed
      const refusal = tricks.take('budget')
      if (refusal) refusedByMeta(`${refusal}.`)
      store.commit((change) => {
        record(change, adAccount.id, {
          kind: 'budget',
          holderId,
          dailyBudget: centsOf(dailyBudget),
        })
        if (approval) change.remove('heldChanges', approval)
      })
      return done
    },
  }
}

type Budgets = Pick<PlayedAccount, 'campaigns' | 'adSets'>

/** Returns a campaign's daily budget in cents. */
const budgetOf = ({ campaigns, adSets }: Budgets, campaignId: string) =>
  campaigns.get(campaignId)?.dailyBudget ??
  [...adSets.values()]
    .filter((adSet) => adSet.campaignId === campaignId)
    .reduce((sum, { dailyBudget }) => sum + (dailyBudget ?? 0), 0)

function targetingOf(asked: AskedTargeting, adAccount: AdAccount) {
  const audience = AUDIENCES.find(({ id }) => id === asked.audienceId)
  return {
    countries: asked.countries?.length ? asked.countries : [countryOf(adAccount)],
    ageMin: asked.ageMin ?? 18,
    ageMax: asked.ageMax ?? 65,
    interests: [],
    customAudiences: audience ? [audience.name] : [],
    advantageAudience: !audience,
    publisherPlatforms: asked.placements?.publisherPlatforms ?? [],
    positions: asked.placements?.positions ?? [],
  }
}
