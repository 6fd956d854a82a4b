import { ROUTES } from '../../core/routes.ts'
import { groupBy } from '../../lib/group-by.ts'
import { sumTotals, type Totals } from '../entry/totals.ts'
import { groupName } from '../entry/where.ts'
import {
  type AdSetView,
  type AdView,
  ALL_CAMPAIGNS_GROUP,
  type CampaignsData,
  type CampaignView,
  type GroupView,
} from '../state/campaigns-data.ts'

export interface CampaignRow {
  kind: 'campaign'
  id: string
  name: string
  campaign: CampaignView
  totals: Totals
  /** The campaign's best-selling ads, best first. */
  pictures: readonly AdView[]
  route: string
}

export interface GroupRow {
  kind: 'group'
  id: string
  name: string
  group: GroupView
  totals: Totals
  /** The number of campaigns per status, without statuses that none of them has. */
  statuses: readonly { status: CampaignView['status']; count: number }[]
  campaigns: readonly CampaignRow[]
  route: string
}

const PICTURES = 3

/** Returns a group's campaigns in the order in which they were added to it. */
export function campaignRows(data: CampaignsData, groupId: string): CampaignRow[] {
  const adsOf = groupBy(data.ads, ({ campaignId }) => campaignId)
  const places = data.groups.find(({ id }) => id === groupId)?.campaignIds ?? []
  return data.campaigns
    .filter((campaign) => campaign.groupId === groupId)
    .toSorted((a, b) => places.indexOf(a.id) - places.indexOf(b.id))
    .map((campaign) => ({
      kind: 'campaign',
      id: campaign.id,
      name: campaign.name,
      campaign,
      totals: campaign.totals,
      pictures: bestFirst(adsOf.get(campaign.id) ?? []).slice(0, PICTURES),
      route: ROUTES.campaign(groupId, campaign.id),
    }))
}

const bestFirst = (ads: readonly AdView[]) =>
  ads.toSorted((a, b) => b.totals.orders - a.totals.orders || b.totals.spend - a.totals.spend)

/**
 * Returns the groups that match a search. A group that does not match is included if some of its
 * campaigns do, and then shows only those.
 */
export function groupRows(
  data: CampaignsData,
  search: string,
  productName: (productId: string) => string,
): GroupRow[] {
  const wanted = search.trim().toLowerCase()
  const matches = (...words: string[]) => words.join(' ').toLowerCase().includes(wanted)

  return data.groups.filter(isShown).flatMap((group) => {
    const name = groupName(group, data)
    const all = campaignRows(data, group.id)
    const isWhole = matches(name, productName(group.productId), group.link)
    const campaigns = isWhole ? all : all.filter((row) => matches(row.name))
    if (!isWhole && campaigns.length === 0) return []
    return [
      {
        kind: 'group',
        id: group.id,
        name,
        group,
        totals: sumTotals(campaigns.map(({ totals }) => totals)),
        statuses: statusesOf(campaigns),
        campaigns,
        route: ROUTES.campaignGroup(group.id),
      },
    ]
  })
}

const isShown = ({ id, archived, campaignIds }: GroupView) =>
  !archived && (id !== ALL_CAMPAIGNS_GROUP || campaignIds.length > 0)

const statusesOf = (campaigns: readonly CampaignRow[]) =>
  (['active', 'learning', 'paused'] as const).flatMap((status) => {
    const count = campaigns.filter(({ campaign }) => campaign.status === status).length
    return count > 0 ? [{ status, count }] : []
  })

export interface AdSetRow {
  id: string
  adSet: AdSetView
  route: string
}

export const adSetRows = (data: CampaignsData, { id, groupId }: CampaignView): AdSetRow[] =>
  data.adSets
    .filter(({ campaignId }) => campaignId === id)
    .map((adSet) => ({ id: adSet.id, adSet, route: ROUTES.adSet(groupId, id, adSet.id) }))
