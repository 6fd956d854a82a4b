import type { MockAdSet, MockCampaign } from './campaigns.ts'
import { dayFrom, sinceDay } from './dates.ts'
import { mockCampaignGroups } from './groups.ts'

type AdSetRow = readonly [name: string, audience: string, placement: MockAdSet['placement']]

/** Campaigns of earlier seasons, each with its group, name and ad sets. */
const MOCK_MORE_CAMPAIGNS: readonly (readonly [
  groupId: string,
  name: string,
  adSets: readonly AdSetRow[],
])[] = [
  [
    'pet',
    'Pet portraits by orders only USA',
    [
      ['pet usa buy now by orders', 'US · 25 to 54', 'Reels'],
      ['pet usa broad', 'US · 18 to 65', 'Feed'],
    ],
  ],
  ['pet', 'Pet portraits UK broad', [['pet uk buy now', 'UK · 25 to 54', 'Reels']]],
  [
    'pet',
    'Pet memorial gifts',
    [
      ['memorial lookalike 1%', 'Lookalike of your buyers · US, UK', 'Feed'],
      ['memorial interest', 'Likes pet memorials · 30 to 65', 'Stories'],
    ],
  ],
  [
    'pet',
    'Valentine pet gifts USA',
    [
      ['valentine couples', 'US · 22 to 45', 'Reels'],
      ['valentine dog owners', 'US · dog owners · 25 to 54', 'Stories'],
      ['valentine retarget', 'Visited the store in 30 days', 'Feed'],
    ],
  ],
  [
    'coasters',
    'Coasters by orders only USA',
    [
      ['coasters usa buy now', 'US · 25 to 60', 'Feed'],
      ['coasters usa gifts', 'US · shopped for gifts · 25 to 54', 'Reels'],
    ],
  ],
  [
    'coasters',
    'Mother’s Day coasters',
    [
      ['mothers day usa', 'US · 28 to 60', 'Feed'],
      ['mothers day uk', 'UK · 28 to 60', 'Stories'],
    ],
  ],
  ['coasters', 'Housewarming gifts UK', [['housewarming broad', 'UK · 25 to 54', 'Feed']]],
  [
    'kit',
    'Starter kit crafts USA',
    [
      ['crafts usa', 'US · likes crafts · 22 to 55', 'Reels'],
      ['diy weekend', 'US · likes DIY · 25 to 60', 'Feed'],
    ],
  ],
  ['kit', 'Christmas kits for kids', [['parents usa', 'US · parents · 30 to 50', 'Feed']]],
  [
    'sunset',
    'Sunset mosaic by orders only USA',
    [
      ['sunset usa buy now', 'US · 30 to 65', 'Reels'],
      ['sunset wall art', 'US · likes wall art · 30 to 65', 'Feed'],
    ],
  ],
  [
    'sunset',
    'Sunset mosaic retargeting',
    [['visited in 30 days', 'Visited the store in 30 days', 'Feed']],
  ],
  [
    'sunset',
    'Wall art lovers Portugal',
    [
      ['portugal home decor', 'Portugal · likes home decor · 28 to 60', 'Feed'],
      ['lisbon visitors', 'Portugal · visited Lisbon · 25 to 54', 'Stories'],
    ],
  ],
]

const BUDGET = 8
const moreCampaignId = (number: number) => `cp-m${number}`
const startOf = (now: Date, at: number) => sinceDay(dayFrom(now, -(40 + 2 * at)))

/** Paused campaigns, each with the group that it belongs to. */
export const buildMockMoreCampaigns = (now: Date) =>
  MOCK_MORE_CAMPAIGNS.map(([groupId, name], at) => {
    const campaign: MockCampaign = {
      id: moreCampaignId(at + 1),
      metaId: `1202516058322402${10 + at}`,
      name,
      objective: 'Purchases',
      link: mockCampaignGroups.find(({ id }) => id === groupId)?.link ?? '',
      ...startOf(now, at),
      platform: 'Instagram + Facebook',
      status: 'paused',
      budget: BUDGET,
      spend: 0,
      orders: 0,
      cpo: 0,
      roas: 0,
      creatives: 0,
      note: 'Paused · no spend in the last 30 days',
    }
    return { groupId, campaign }
  })

export const buildMockMoreAdSets = (now: Date): MockAdSet[] =>
  MOCK_MORE_CAMPAIGNS.flatMap(([, , adSets], at) =>
    adSets.map(([name, audience, placement], place) => ({
      id: `${moreCampaignId(at + 1)}-as${place + 1}`,
      metaId: `1202516058322702${10 + at}${place + 1}`,
      campaignId: moreCampaignId(at + 1),
      name,
      audience,
      placement,
      status: 'off',
      budget: BUDGET,
      ...startOf(now, at),
    })),
  )
