import { startTestService, temporaryFolder } from '../../testing/test-service.ts'
import type { FirstCampaign } from '../account/first-campaigns.ts'
import { newShopAssets } from '../account/meta-world.ts'
import { addPastCampaign } from '../account/seed-accounts.ts'
import { usualLink } from '../connection/meta-link.ts'
import { metaCalls } from './meta-calls.ts'

export interface OwnShop {
  currency: string
  campaigns: FirstCampaign[]
}

interface Running {
  budget: number
  cost: number
  since?: number
  pausedSince?: number
  clicks?: number
  freshDays?: number
  file?: string
}

/** Creates a campaign with one ad set and one ad. */
export const campaign = (name: string, { budget, ...ad }: Running): FirstCampaign => ({
  name,
  since: 60,
  adSets: [
    {
      name,
      dailyBudget: budget,
      targeting: { countries: ['US'] },
      ads: [
        {
          file: 'videos/speckle-mug-weekdays.mp4',
          name: `${name}, ad`,
          since: 60,
          clicks: 3,
          ...ad,
        },
      ],
    },
  ],
})

/** Opens the demo shop at a given time, optionally with another ad account. */
export async function openShop(now: number, shop?: OwnShop) {
  const service = await startTestService(temporaryFolder(), undefined, () => now)
  const { store, media } = service.service
  const organizationId = 'organization-paying'
  if (shop) {
    const assets = newShopAssets({ organizationId, name: 'Shop', currency: shop.currency })
    store.commit((change) => {
      change.put('metaLinks', usualLink(organizationId, new Date(now).toISOString(), assets))
      for (const each of shop.campaigns) {
        addPastCampaign(media, change, assets.adAccounts[0], each)
      }
    })
  }
  return metaCalls(service)
}
