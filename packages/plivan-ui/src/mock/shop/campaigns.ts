import { dayFrom, giftSeasonStart, md, sinceDay } from './dates.ts'
import { shopPage } from './products.ts'

export interface MockCampaign {
  id: string
  metaId: string
  name: string
  objective: string
  link: string
  since: string
  sinceIso: string
  platform: 'Instagram + Facebook' | 'Instagram' | 'Facebook'
  status: 'active' | 'learning' | 'paused'
  /** In dollars per day. */
  budget: number
  spend: number
  orders: number
  cpo: number
  roas: number
  /** The number of creatives that run in the campaign. */
  creatives: number
  note: string
}

export interface MockAdSet {
  id: string
  metaId: string
  campaignId: string
  name: string
  /** A one-line description of the people who see the ads. */
  audience: string
  placement: 'Reels' | 'Stories' | 'Feed'
  status: 'on' | 'off'
  budget: number
  since: string
  sinceIso: string
}

export const buildMockCampaigns = (now: Date): MockCampaign[] => [
  {
    id: 'cp-1',
    metaId: '120251605832240101',
    name: 'Pet lovers · Reels',
    objective: 'Purchases',
    link: shopPage('pet-portrait'),
    ...sinceDay(dayFrom(now, -20)),
    platform: 'Instagram + Facebook',
    status: 'active',
    budget: 12,
    spend: 148,
    orders: 24,
    cpo: 6.1,
    roas: 4.2,
    creatives: 2,
    note: 'Hit its cap by 4 pm on 5 of the last 7 days',
  },
  {
    id: 'cp-2',
    metaId: '120251605832240102',
    name: 'Gift season',
    objective: 'Purchases',
    link: shopPage('coasters?gift'),
    ...sinceDay(giftSeasonStart(now)),
    platform: 'Instagram',
    status: 'active',
    budget: 8,
    spend: 96,
    orders: 9,
    cpo: 10.7,
    roas: 2.6,
    creatives: 2,
    note: 'Images only · no video yet',
  },
  {
    id: 'cp-3',
    metaId: '120251605832240103',
    name: 'Starter Kit · how-to',
    objective: 'Purchases',
    link: shopPage('starter-kit'),
    ...sinceDay(dayFrom(now, -15)),
    platform: 'Facebook',
    status: 'paused',
    budget: 5,
    spend: 41,
    orders: 3,
    cpo: 13.6,
    roas: 1.8,
    creatives: 1,
    note: `Paused ${md(now, -5)} · cost per order above $10`,
  },
]

export const buildMockAdSets = (now: Date): MockAdSet[] => [
  {
    id: 'as-1',
    metaId: '120251605832270201',
    campaignId: 'cp-1',
    name: 'Dog & cat lovers · Reels',
    audience: 'Likes dogs, cats and pet gifts · 25–54 · US, UK, Portugal',
    placement: 'Reels',
    status: 'on',
    budget: 8,
    ...sinceDay(dayFrom(now, -20)),
  },
  {
    id: 'as-2',
    metaId: '120251605832270202',
    campaignId: 'cp-1',
    name: 'People like your buyers · Stories',
    audience: 'Lookalike of your 166 buyers (1%) · same countries',
    placement: 'Stories',
    status: 'on',
    budget: 4,
    ...sinceDay(dayFrom(now, -12)),
  },
  {
    id: 'as-3',
    metaId: '120251605832270203',
    campaignId: 'cp-2',
    name: 'Home decor lovers · Feed',
    audience: 'Likes home decor and gifts · 28–60 · US, UK',
    placement: 'Feed',
    status: 'on',
    budget: 5,
    ...sinceDay(giftSeasonStart(now)),
  },
  {
    id: 'as-4',
    metaId: '120251605832270204',
    campaignId: 'cp-2',
    name: 'Gift shoppers · Stories',
    audience: 'Shopped for gifts online in the last 30 days · 25–54',
    placement: 'Stories',
    status: 'on',
    budget: 3,
    ...sinceDay(giftSeasonStart(now)),
  },
  {
    id: 'as-5',
    metaId: '120251605832270205',
    campaignId: 'cp-3',
    name: 'DIY and crafts · Feed',
    audience: 'Likes DIY, crafts and mosaics · 22–55 · US',
    placement: 'Feed',
    status: 'off',
    budget: 5,
    ...sinceDay(dayFrom(now, -15)),
  },
]
