import type { SwitchTarget, SwitchWish } from '../../campaigns/operations/switch-ads.ts'
import { switchedAdsToast } from '../../campaigns/operations/switched-ads-toast.ts'
import { type ActionResult, NOTHING } from '../../core/actions/action-result.ts'
import type { MockAdSet } from '../shop/campaigns.ts'
import { adById, campaignById, useCampaignsStore } from './campaigns-store.ts'
import { undoWith } from './made-here.ts'

type Status = MockAdSet['status']

const statusFor = (on: boolean): Status => (on ? 'on' : 'off')

/** Turns ads on or pauses them, and records each change as an event. */
export function switchAds(wishes: readonly SwitchWish[]) {
  const account = useCampaignsStore.getState()
  // If an ad is listed more than once, the last entry applies.
  const last = new Map(wishes.map(({ adId, on }) => [adId, on]))
  const moved = [...last].flatMap(([adId, on]): SwitchTarget[] => {
    const ad = adById(account, adId)
    if (!ad || ad.status === statusFor(on)) return []
    return [{ adId, on, name: ad.name }]
  })
  if (moved.length === 0) return { result: NOTHING, moved, failed: [] }

  const at = new Date().toISOString()
  setStatuses(new Map(moved.map(({ adId, on }) => [adId, statusFor(on)])))
  useCampaignsStore.setState(({ events }) => ({
    events: [...events, ...moved.map(({ adId, on }) => ({ adId, on, at }))],
  }))
  const result = { ok: true, message: switchedAdsToast({ moved, failed: [] }) } as const
  return { result, moved, failed: [] }
}

/** Turns an ad on, or pauses it if it is running. */
export function toggleAd(adId: string) {
  const ad = adById(useCampaignsStore.getState(), adId)
  return ad ? switchAds([{ adId, on: ad.status === 'off' }]).result : NOTHING
}

export const turnOnAds = (adIds: readonly string[]) =>
  switchAds(adIds.map((adId) => ({ adId, on: true })))

/** Switches ads without recording any events. */
export const setAdStatus = (adIds: readonly string[], status: Status) =>
  setStatuses(new Map(adIds.map((id) => [id, status])))

/** Turns a campaign on or off with all its ad sets and ads. */
export function setCampaignLive(campaignId: string, live: boolean, note: string): ActionResult {
  const account = useCampaignsStore.getState()
  const campaign = campaignById(account, campaignId)
  if (!campaign) return NOTHING
  const adSets = account.adSets.filter((adSet) => adSet.campaignId === campaignId)
  const ads = account.ads.filter(({ adsetId }) => adSets.some(({ id }) => id === adsetId))
  const held = [...adSets, ...ads]

  setCampaign(campaignId, { status: live ? 'active' : 'paused', note })
  setStatuses(new Map(held.map(({ id }) => [id, statusFor(live)])))
  return {
    ok: true,
    undo: undoWith(() => {
      setCampaign(campaignId, { status: campaign.status, note: campaign.note })
      setStatuses(new Map(held.map(({ id, status }) => [id, status])))
    }),
  }
}

/** Sets the status of ad sets and ads, by their ids. */
const setStatuses = (statuses: ReadonlyMap<string, Status>) =>
  useCampaignsStore.setState(({ adSets, ads }) => ({
    adSets: adSets.map((one) => ({ ...one, status: statuses.get(one.id) ?? one.status })),
    ads: ads.map((one) => ({ ...one, status: statuses.get(one.id) ?? one.status })),
  }))

const setCampaign = (
  campaignId: string,
  change: { status: 'active' | 'learning' | 'paused'; note: string },
) =>
  useCampaignsStore.setState(({ campaigns }) => ({
    campaigns: campaigns.map((one) => (one.id === campaignId ? { ...one, ...change } : one)),
  }))
