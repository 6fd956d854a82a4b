import { ROUTES } from '../../core/routes.ts'
import { CAMPAIGNS_COPY as COPY } from '../campaigns-copy.ts'
import type { CampaignsData, GroupView } from '../state/campaigns-data.ts'

/**
 * The group without a name holds the campaigns that are in no group. That is all of them until the
 * shop creates its first group.
 */
export function groupName({ name, campaignIds }: GroupView, { campaigns }: CampaignsData) {
  if (name) return name
  return campaignIds.length === campaigns.length ? COPY.groups.loose : COPY.groups.others
}

interface Ids {
  group?: string | undefined
  campaign?: string | undefined
  adset?: string | undefined
}

/**
 * Finds the group, the campaign and the ad set in a page's address. Each is looked up only within
 * the one above it, and archived groups are not found.
 */
export function findLevels(data: CampaignsData, ids: Ids) {
  const group = data.groups.find(({ id, archived }) => id === ids.group && !archived)
  const campaign =
    group && data.campaigns.find(({ id, groupId }) => id === ids.campaign && groupId === group.id)
  const adSet =
    campaign &&
    data.adSets.find(({ id, campaignId }) => id === ids.adset && campaignId === campaign.id)
  return { group, campaign, adSet }
}

interface Place {
  campaignId: string
  /** Undefined for the campaign itself. */
  adsetId?: string
}

/** Returns the location of a campaign or an ad set, as text and as a route. */
export function whereOf(data: CampaignsData, { campaignId, adsetId }: Place) {
  const groupId = data.campaigns.find(({ id }) => id === campaignId)?.groupId
  const { group, campaign, adSet } = findLevels(data, {
    group: groupId,
    campaign: campaignId,
    adset: adsetId,
  })
  if (!group || !campaign || (adsetId && !adSet)) return { text: '', route: ROUTES.campaigns }
  return {
    text: [groupName(group, data), campaign.name, adSet?.name].filter(Boolean).join(' / '),
    route: adSet
      ? ROUTES.adSet(group.id, campaign.id, adSet.id)
      : ROUTES.campaign(group.id, campaign.id),
  }
}
