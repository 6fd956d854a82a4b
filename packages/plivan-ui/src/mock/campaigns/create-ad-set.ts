import type { CreateAdSet } from '@plivan/contract/records/meta-write.ts'
import { OPERATIONS_COPY } from '../../campaigns/operations/operations-copy.ts'
import { ALL_CAMPAIGNS_GROUP } from '../../campaigns/state/campaigns-data.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import { ROUTES } from '../../core/routes.ts'
import type { MockAdSet } from '../shop/campaigns.ts'
import { campaignById, groupOfCampaign, useCampaignsStore } from './campaigns-store.ts'
import { newMetaId, nextNumber, today } from './made-here.ts'
import { platformWords } from './new-campaign.ts'
import { ADVANTAGE_AUDIENCE } from './shown-account.ts'

/** Creates an ad set, which is initially off. */
export function createAdSet(input: CreateAdSet): ActionResult<{ adsetId: string }> {
  const { campaignId, placements } = input
  const account = useCampaignsStore.getState()
  const name = input.name.trim()
  if (!campaignById(account, campaignId) || !name) return NOTHING

  const number = nextNumber('adSet')
  const id = `as-x${number}`
  const adSet: MockAdSet = {
    id,
    metaId: newMetaId(String(number).padStart(4, '0')),
    campaignId,
    name,
    audience: audienceOf(input),
    placement: placementOf(placements?.positions),
    status: 'off',
    budget: input.dailyBudget ?? 0,
    ...today(),
  }
  const platform = platformWords(placements)
  useCampaignsStore.setState(({ campaigns, adSets }) => ({
    adSets: [...adSets, adSet],
    campaigns: campaigns.map((campaign) =>
      campaign.id === campaignId && platform ? { ...campaign, platform } : campaign,
    ),
  }))
  const groupId = groupOfCampaign(account, campaignId)?.id ?? ALL_CAMPAIGNS_GROUP
  return {
    ok: true,
    adsetId: id,
    message: OPERATIONS_COPY.adSet.created,
    route: ROUTES.adSet(groupId, campaignId, id),
  }
}

const audienceOf = ({ countries = [], ageMin = 18, ageMax = 65, audienceId }: CreateAdSet) =>
  [countries.join(', '), `${ageMin}–${ageMax}`, audienceId ? 'Your audience' : ADVANTAGE_AUDIENCE]
    .filter(Boolean)
    .join(' · ')

function placementOf(positions: readonly string[] = []) {
  const areAll = (kind: RegExp) =>
    positions.length > 0 && positions.every((position) => kind.test(position))
  if (areAll(/reel/i)) return 'Reels'
  return areAll(/story|stories/i) ? 'Stories' : 'Feed'
}
