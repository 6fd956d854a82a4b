import { ROUTES } from '../../core/routes.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import type { AdView, CampaignsData, GroupView } from '../state/campaigns-data.ts'

/** The campaigns in no group are all of them until the shop makes its first one. */
export function groupName({ name, campaignIds }: GroupView, { campaigns }: CampaignsData) {
  if (name) return name
  return campaignIds.length === campaigns.length ? COPY.groups.loose : COPY.groups.others
}

interface Ids {
  group?: string
  campaign?: string
  adset?: string
}

/** What an address names. Each is found only within the one before it, and no archived group is. */
export function findLevels(data: CampaignsData, ids: Ids) {
  const group = data.groups.find(({ id, archived }) => id === ids.group && !archived)
  const campaign =
    group && data.campaigns.find(({ id, groupId }) => id === ids.campaign && groupId === group.id)
  const adSet =
    campaign &&
    data.adSets.find(({ id, campaignId }) => id === ids.adset && campaignId === campaign.id)
  return { group, campaign, adSet }
}

/** Where an ad runs, in words and as the way there. */
export function whereOf(
  data: CampaignsData,
  { adsetId, campaignId }: Pick<AdView, 'adsetId' | 'campaignId'>,
) {
  const campaign = data.campaigns.find(({ id }) => id === campaignId)
  const ids = { group: campaign?.groupId, campaign: campaignId, adset: adsetId }
  const { group, adSet } = findLevels(data, ids)
  if (!group || !campaign || !adSet) return { text: '', route: ROUTES.campaigns }
  return {
    text: [groupName(group, data), campaign.name, adSet.name].join(' / '),
    route: ROUTES.adSet(group.id, campaign.id, adSet.id),
  }
}
