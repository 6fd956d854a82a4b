export interface Campaign {
  id: string
  name: string
  place?: string
  status?: 'Active' | 'Learning' | 'Paused'
  on: boolean
  /** The label of a switch whose change is being saved */
  turning?: string
  budget: number
  /** The budget that is being saved, and the reason why the last change was refused */
  saving?: number
  refusal?: string
  spend: number
  purchases: number
  roas: number
  /** Undefined while the ad sets are loading */
  adSets?: Campaign[]
}

const campaign = (
  name: string,
  [budget, spend, purchases, roas]: [number, number, number, number],
  more: Partial<Campaign> = {},
): Campaign => ({ id: name, name, on: true, budget, spend, purchases, roas, ...more })

export const CAMPAIGNS: Campaign[] = [
  campaign('Autumn candles', [40, 1840, 171, 4.9], {
    place: 'Home fragrance',
    status: 'Active',
    adSets: [
      campaign('Work from home, 25 to 44', [25, 1130, 112, 5.2]),
      campaign('Gift buyers', [15, 710, 59, 4.4], { on: false }),
    ],
  }),
  campaign('Fluted vase, always on', [25, 1120, 88, 4.1], {
    place: 'Ceramics',
    status: 'Learning',
    turning: 'Turning on',
  }),
  campaign('Gift boxes', [30, 760, 64, 3.7], { place: 'Gifts', status: 'Active', saving: 35 }),
  campaign('Morning mugs', [15, 410, 39, 4.4], {
    place: 'Ceramics',
    status: 'Paused',
    on: false,
    refusal: 'Meta takes no changes while it reviews the campaign.',
  }),
]

/** Returns any number of campaigns, all of them different. */
export const manyCampaigns = (count: number): Campaign[] =>
  Array.from({ length: count }, (_, index) => {
    const spend = (index * 7919) % 5000
    const purchases = (index * 104729) % 300
    return campaign(`Campaign ${index + 1}`, [10 + (index % 9) * 5, spend, purchases, index % 7], {
      place: ['Home fragrance', 'Ceramics', 'Gifts'][index % 3],
      status: (['Active', 'Learning', 'Paused'] as const)[index % 3],
      on: index % 3 !== 2,
      adSets: [],
    })
  })
