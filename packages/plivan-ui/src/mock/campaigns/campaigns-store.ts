import { create } from 'zustand'
import { TREE_RANGE } from '../../campaigns/entry/meta-tree.ts'
import type {
  CampaignGroup,
  PendingEntry,
  StoredCreative,
} from '../../campaigns/state/campaigns-state.ts'
import type { PublishBatch } from '../../campaigns/state/publish-batches.ts'
import { mockNow } from '../../data/entry/page-clock.ts'
import { buildMockAds, type MockAd } from '../shop/ads.ts'
import {
  buildMockAdSets,
  buildMockCampaigns,
  type MockAdSet,
  type MockCampaign,
} from '../shop/campaigns.ts'
import { buildMockCreatives } from '../shop/creatives.ts'
import { mockAdsAccount, mockCampaignGroups, mockReviewThresholds } from '../shop/groups.ts'

/** Records that the operator turned an ad on or paused it. */
interface MockSwitch {
  adId: string
  on: boolean
  at: string
}

/** The last number used for each kind of record that is created in the sample shop. */
const COUNTERS = { campaign: 0, adSet: 0, ad: 0, pending: 0, upload: 0 }

export interface MockAccount {
  /** The name of the account at Meta. */
  account: string
  thresholds: { winner: number; leaker: number }
  groups: readonly CampaignGroup[]
  campaigns: readonly MockCampaign[]
  adSets: readonly MockAdSet[]
  ads: readonly MockAd[]
  /** Newest first. */
  creatives: readonly StoredCreative[]
  /** The creatives that are waiting to be published, in all ad sets; newest first. */
  pending: readonly PendingEntry[]
  /** Oldest first. */
  events: readonly MockSwitch[]
  counters: Readonly<typeof COUNTERS>
  /** The batches published in the sample shop, newest first, and the ids of the dismissed ones. */
  batches: readonly PublishBatch[]
  dismissedBatches: readonly string[]
  /** The date range of the ads table. */
  adSetRange: string
}

/** The sample shop's ad account. Each change creates new objects, so that subscribers notice it. */
export const useCampaignsStore = Object.assign(
  create<MockAccount>(() => begun(new Date())),
  { reset: (now = mockNow()) => useCampaignsStore.setState(begun(now), true) },
)

function begun(now: Date): MockAccount {
  return {
    ...seed(now),
    counters: COUNTERS,
    batches: [],
    dismissedBatches: [],
    adSetRange: TREE_RANGE,
  }
}

/** The initial state of the account. */
function seed(now: Date) {
  return {
    account: mockAdsAccount,
    thresholds: mockReviewThresholds,
    groups: mockCampaignGroups,
    campaigns: buildMockCampaigns(now),
    adSets: buildMockAdSets(now),
    ads: buildMockAds(now),
    creatives: buildMockCreatives(now).map(({ id, title, art, kind, status, used }) => ({
      id,
      title,
      art,
      kind,
      status,
      ...(used && { used }),
    })),
    pending: [],
    events: [],
  }
}

type Part<Name extends keyof MockAccount> = Pick<MockAccount, Name>

export const campaignById = ({ campaigns }: Part<'campaigns'>, wanted: string) =>
  campaigns.find(({ id }) => id === wanted)
export const adSetById = ({ adSets }: Part<'adSets'>, wanted: string) =>
  adSets.find(({ id }) => id === wanted)
export const adById = ({ ads }: Part<'ads'>, wanted: string) => ads.find(({ id }) => id === wanted)
export const groupById = ({ groups }: Part<'groups'>, wanted: string) =>
  groups.find(({ id }) => id === wanted)

export const adSetsOfCampaign = ({ adSets }: Part<'adSets'>, wanted: string) =>
  adSets.filter(({ campaignId }) => campaignId === wanted)
/** Undefined for a campaign without a group. */
export const groupOfCampaign = ({ groups }: Part<'groups'>, campaignId: string) =>
  groups.find(({ campaignIds }) => campaignIds.includes(campaignId))
