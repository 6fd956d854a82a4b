import type { CampaignGroup } from '../../campaigns/state/campaigns-state.ts'
import { shopPage } from './products.ts'

/** The name of the shop's account at Meta. */
export const mockAdsAccount = 'Sea & Glass ads'

/** Cost per order in dollars: ads below `winner` sell well, those above `leaker` cost too much. */
export const mockReviewThresholds = { winner: 8, leaker: 15 }

/** The campaigns of each product. */
export const mockCampaignGroups: readonly CampaignGroup[] = [
  {
    id: 'pet',
    name: 'Pet Portrait',
    productId: 'p-1',
    art: 'pet',
    link: shopPage('pet-portrait'),
    target: 9,
    campaignIds: ['cp-1'],
  },
  {
    id: 'coasters',
    name: 'Coasters',
    productId: 'p-3',
    art: 'coaster',
    link: shopPage('coasters'),
    target: 9,
    campaignIds: ['cp-2'],
  },
  {
    id: 'kit',
    name: 'Starter Kit',
    productId: 'p-2',
    art: 'kit',
    link: shopPage('starter-kit'),
    target: 10,
    campaignIds: ['cp-3'],
  },
  {
    id: 'sunset',
    name: 'Sunset Mosaic',
    productId: 'p-4',
    art: 'sunset',
    link: shopPage('sunset-mosaic'),
    target: 20,
    campaignIds: [],
  },
]
