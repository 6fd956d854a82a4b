import { groupBy } from '../../lib/group-by.ts'
import { audienceWords } from '../rows/words.ts'
import type { CampaignsData, CampaignView } from '../state/campaigns-data.ts'
import { campaigns, useCampaigns } from './campaigns.ts'
import { groupName } from './where.ts'

export interface UploadAdSet {
  id: string
  name: string
  campaignId: string
  audience: string
  ads: number
  on: boolean
  /** The product of the campaign's group, or empty if it has none. */
  productId: string
  /** The pages that the campaign's ads link to. They show which product it sells. */
  links: readonly string[]
}

export interface UploadCampaign {
  id: string
  name: string
  group: string
  status: CampaignView['status']
  adSets: readonly UploadAdSet[]
}

/** Lists the campaigns that creatives can be added to, with their ad sets. */
export function uploadListOf(data: CampaignsData): UploadCampaign[] {
  const campaignsOf = groupBy(data.campaigns, ({ groupId }) => groupId)
  const adsOf = groupBy(data.ads, ({ adsetId }) => adsetId)
  return data.groups.flatMap((group) =>
    (campaignsOf.get(group.id) ?? []).map((campaign) => ({
      id: campaign.id,
      name: campaign.name,
      group: groupName(group, data),
      status: campaign.status,
      adSets: data.adSets
        .filter(({ campaignId }) => campaignId === campaign.id)
        .map(({ id, name, targeting, isOn }) => {
          const ads = adsOf.get(id) ?? []
          return {
            id,
            name,
            campaignId: campaign.id,
            audience: audienceWords(targeting),
            ads: ads.length,
            on: isOn,
            productId: group.productId,
            links: [...new Set(ads.map(({ link }) => link))],
          }
        }),
    })),
  )
}

/**
 * Returns the upload list and the state of its request. `campaigns` is null until the first
 * successful read.
 */
export function useUploadList() {
  const { data, status, error } = useCampaigns()
  return {
    campaigns: data && uploadListOf(data),
    /** Returns the group that advertises a product, for a new campaign. */
    groupFor: (productId: string) =>
      data?.groups.find((group) => !group.archived && group.productId === productId)?.id,
    failure: !data && status === 'error' ? (error ?? '') : null,
    retry: () => void campaigns().reload(),
  }
}
