import { whereOf } from '../../campaigns/entry/where.ts'
import { type CampaignPlaces, NO_PLACES } from '../figures/campaign-rows.ts'

type CampaignsData = Parameters<typeof whereOf>[0]

/** Looks up the status and the page of the connected account's campaigns. */
export function placesOf(data: CampaignsData | null): CampaignPlaces {
  if (!data) return NO_PLACES
  const campaigns = new Map(data.campaigns.map((campaign) => [campaign.id, campaign]))
  const adSets = new Map(data.adSets.map((adSet) => [adSet.id, adSet]))
  return {
    statusOf: (id) => campaigns.get(id)?.status,
    isRunning(id) {
      const adSet = adSets.get(id)
      return adSet && adSet.isOn && adSet.delivers
    },
    routeOf(campaignId, adsetId) {
      const isThere = campaigns.has(campaignId) && (!adsetId || adSets.has(adsetId))
      return isThere ? whereOf(data, { campaignId, ...(adsetId && { adsetId }) }).route : ''
    },
  }
}
