import { mockNow } from '../../data/entry/page-clock.ts'
import { buildMockMoreAdSets, buildMockMoreCampaigns } from '../shop/more-campaigns.ts'
import { useCampaignsStore } from './campaigns-store.ts'

/**
 * Adds many paused campaigns to the account, to test the pages with a long list. Campaigns that
 * were added before are not added again.
 */
export function seedMoreCampaigns(now = mockNow()) {
  const { campaigns } = useCampaignsStore.getState()
  const held = new Set(campaigns.map(({ id }) => id))
  const added = buildMockMoreCampaigns(now).filter(({ campaign }) => !held.has(campaign.id))
  if (added.length === 0) return
  const ids = new Set(added.map(({ campaign }) => campaign.id))
  const adSetsAdded = buildMockMoreAdSets(now).filter(({ campaignId }) => ids.has(campaignId))
  useCampaignsStore.setState((account) => ({
    campaigns: [...account.campaigns, ...added.map(({ campaign }) => campaign)],
    adSets: [...account.adSets, ...adSetsAdded],
    groups: account.groups.map((group) => {
      const own = added.filter(({ groupId }) => groupId === group.id)
      return own.length > 0
        ? {
            ...group,
            campaignIds: [...group.campaignIds, ...own.map(({ campaign }) => campaign.id)],
          }
        : group
    }),
  }))
}
