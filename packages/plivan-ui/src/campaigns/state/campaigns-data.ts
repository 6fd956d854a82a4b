import { ordersOf, orderWorth } from '@plivan/contract/order-worth.ts'
import type { MetaAdSet, MetaCampaign, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { groupBy } from '../../lib/group-by.ts'
import { hasEnded } from '../entry/has-ended.ts'
import { type Totals, totalsOfMetrics } from '../entry/totals.ts'
import type { CampaignGroup, CampaignsState, Thresholds } from './campaigns-state.ts'
import { switchKey } from './own-switches.ts'
import type { PublishedLink } from './published-links.ts'

/** The id of the group for campaigns that are in no other group. */
export const ALL_CAMPAIGNS_GROUP = 'all'

export interface GroupView {
  id: string
  /** Empty for the group of campaigns that are in no other group. */
  name: string
  productId: string
  link: string
  /** The drawing shown until the group's ads have pictures. */
  art: string
  archived: boolean
  campaignIds: readonly string[]
}

export interface CampaignView {
  id: string
  groupId: string
  name: string
  objective: string
  status: 'active' | 'learning' | 'paused'
  createdAt: string
  /** The daily budget: the campaign's own, or the sum of its ad sets' budgets. */
  budget: number
  /** Whether the campaign itself has the budget, so that its ad sets have none. */
  holdsBudget: boolean
  /** The last change made to the campaign in this app, or empty if none is known. */
  note: string
  totals: Totals
}

export interface AdSetView {
  id: string
  campaignId: string
  name: string
  targeting: MetaAdSet['targeting']
  /** Whether Meta delivers the ad set. This also depends on its campaign. */
  delivers: boolean
  /** Whether the ad set's own switch is on. */
  isOn: boolean
  /** 0 if the campaign has the budget. */
  budget: number
  createdAt: string
  totals: Totals
}

export interface AdView {
  id: string
  adsetId: string
  campaignId: string
  /** The id of the Library item in the ad, or an id derived from its creative at Meta. */
  creativeId: string
  name: string
  headline: string
  text: string
  link: string
  isOn: boolean
  /** Whether the ad is archived or deleted at Meta, so that it cannot be turned on again. */
  isGone?: boolean
  createdAt: string
  kind: 'video' | 'image'
  picture: string | null
  /** Meta's page with a preview of the ad. */
  previewLink: string | null
  /** The public post behind the ad. */
  permalink: string | null
  totals: Totals
}

export interface SwitchEvent {
  adId: string
  on: boolean
  at: string
  /** Whether the ad was switched in this window. */
  you: boolean
  /** Why the ad was switched, if that is known. */
  note?: string | undefined
}

/** The ad account as the pages show it: Meta's data in the shop's own groups. */
export interface CampaignsData {
  currency: string
  thresholds: Thresholds | null
  /** The ids of the ads that cannot be judged yet, because their product is expensive. */
  earlyAds: ReadonlySet<string>
  groups: GroupView[]
  campaigns: CampaignView[]
  adSets: AdSetView[]
  ads: AdView[]
  events: SwitchEvent[]
  /** Pages that products had before. Ads may still lead to them. */
  formerPages: readonly string[]
}

export interface DataInput {
  tree: MetaTree
  state: CampaignsState
  links: readonly PublishedLink[]
  ownSwitches: ReadonlySet<string>
  /** What the shop's products cost, in dollars, if that is known. */
  price?: number | undefined
  earlyAds?: ReadonlySet<string>
}

export function buildCampaignsData(input: DataInput): CampaignsData {
  const { tree, state, links, ownSwitches, price, earlyAds = new Set() } = input
  const { groups, groupOf } = groupViews(state.groups, tree.campaigns)
  const adSetsOf = groupBy(tree.adsets, ({ campaignId }) => campaignId)
  const adsOfCampaign = groupBy(tree.ads, ({ campaignId }) => campaignId)
  const adsOfAdSet = groupBy(tree.ads, ({ adsetId }) => adsetId)
  const ended = new Set(tree.campaigns.filter(hasEnded).map(({ id }) => id))

  return {
    currency: tree.currency,
    thresholds: thresholdsOf(tree, state.thresholds, price),
    earlyAds,
    groups,
    campaigns: tree.campaigns.map((campaign) => ({
      id: campaign.id,
      groupId: groupOf(campaign.id),
      name: campaign.name,
      objective: campaign.objective,
      status: statusOf(campaign),
      createdAt: campaign.createdTime ?? '',
      budget: campaign.dailyBudget ?? budgetOf(adSetsOf.get(campaign.id)),
      holdsBudget: Boolean(campaign.dailyBudget || campaign.lifetimeBudget),
      note: state.activity.find(({ campaignId }) => campaignId === campaign.id)?.note ?? '',
      totals: totalsOfMetrics(campaign.metrics, adsOfCampaign.get(campaign.id)?.length ?? 0),
    })),
    adSets: tree.adsets.map((adSet) => ({
      id: adSet.id,
      campaignId: adSet.campaignId,
      name: adSet.name,
      targeting: adSet.targeting,
      delivers: adSet.effectiveStatus === 'ACTIVE' && !ended.has(adSet.campaignId),
      isOn: adSet.status === 'active',
      budget: adSet.dailyBudget ?? 0,
      createdAt: adSet.createdTime ?? '',
      totals: totalsOfMetrics(adSet.metrics, adsOfAdSet.get(adSet.id)?.length ?? 0),
    })),
    ads: adsOfTree(tree, links),
    events: state.activity.flatMap((entry) => {
      const { kind, adId, at } = entry
      if (!adId || (kind !== 'on' && kind !== 'off')) return []
      return [{ adId, on: kind === 'on', at, you: ownSwitches.has(switchKey(entry)) }]
    }),
    formerPages: state.formerPages,
  }
}

/**
 * Returns the groups, including one for campaigns without a group, and a function that finds the
 * group of a campaign.
 */
export function groupViews(
  stored: readonly CampaignGroup[],
  campaigns: readonly Pick<MetaCampaign, 'id'>[],
) {
  const there = new Set(campaigns.map(({ id }) => id))
  const groups = stored.map(
    ({ id, name, productId, link, art, archived = false, campaignIds }): GroupView => ({
      id,
      name,
      productId,
      link,
      art,
      archived,
      campaignIds: campaignIds.filter((campaignId) => there.has(campaignId)),
    }),
  )
  const grouped = new Map(
    // The campaigns of an archived group are listed with those that have no group.
    groups.flatMap(({ id, archived, campaignIds }) =>
      archived ? [] : campaignIds.map((campaignId) => [campaignId, id] as const),
    ),
  )
  const loose = campaigns.flatMap(({ id }) => (grouped.has(id) ? [] : [id]))
  const rest = { name: '', productId: '', link: '', art: '', archived: false, campaignIds: loose }
  return {
    groups: [...groups, { id: ALL_CAMPAIGNS_GROUP, ...rest }],
    groupOf: (campaignId: string) => grouped.get(campaignId) ?? ALL_CAMPAIGNS_GROUP,
  }
}

function statusOf(campaign: MetaCampaign) {
  if (hasEnded(campaign)) return 'paused'
  if (campaign.learning) return 'learning'
  return campaign.status === 'active' ? 'active' : 'paused'
}

const budgetOf = (adSets: readonly MetaAdSet[] = []) =>
  toCents(adSets.reduce((sum, { dailyBudget }) => sum + (dailyBudget ?? 0), 0))

/**
 * Returns the ads of a tree, which may cover another date range than the tree that all pages share.
 */
export function adsOfTree(tree: MetaTree, links: readonly PublishedLink[]): AdView[] {
  const renderOf = new Map(links.map(({ adId, renderId }) => [adId, renderId]))
  return tree.ads.map((ad) => ({
    id: ad.id,
    adsetId: ad.adsetId,
    campaignId: ad.campaignId,
    creativeId: renderOf.get(ad.id) ?? `meta-${ad.creative?.id ?? ad.id}`,
    name: ad.name,
    headline: ad.creative?.headline ?? '',
    text: ad.creative?.text ?? '',
    link: ad.creative?.link ?? '',
    isOn: ad.status === 'active',
    isGone: ['archived', 'deleted'].includes(ad.status.toLowerCase()),
    createdAt: ad.createdTime ?? '',
    kind: ad.creative?.media ?? 'image',
    picture: ad.creative?.thumbnailUrl ?? ad.creative?.imageUrl ?? null,
    previewLink: ad.previewLink ?? null,
    permalink: ad.creative?.permalink ?? ad.creative?.instagramPermalink ?? null,
    totals: totalsOfMetrics(ad.metrics, 1),
  }))
}

/**
 * Unless the shop has set thresholds, a purchase may cost as much as it earns. An ad sells well if
 * its purchases cost less than half of that.
 */
function thresholdsOf(
  tree: MetaTree,
  stored: Thresholds | null,
  price: number | undefined,
): Thresholds | null {
  if (stored) return stored
  const { orders, average } = ordersOf(tree)
  if (orders === 0) return null
  const order = toCents(average)
  // The first few orders may be unusually small.
  const leaker = Math.max(order, toCents(orderWorth(tree, price) ?? 0))
  return { leaker, winner: toCents(order / 2) }
}

const toCents = (amount: number) => Math.round(amount * 100) / 100
