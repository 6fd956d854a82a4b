import type { FirstAd, FirstCampaign } from './first-campaigns.ts'

/** Extra campaigns for kinds of changes that none of the first campaigns needs. */
export const NEEDY_CAMPAIGNS = ['standout', 'eleven-ads', 'fading-winner'] as const
type Need = (typeof NEEDY_CAMPAIGNS)[number]

interface Needy {
  name: string
  dailyBudget: number
  ads: FirstAd[]
}

const FILMS = [
  'speckle-mug-weekdays',
  'fluted-vase-stays',
  'breakfast-set-sunday',
  'gift-box-wrapped',
  'hand-wash-twenty-seconds',
  'dinner-tapers-better-light',
  'terracotta-vase-stay',
  'soap-trio-stack',
  'amber-and-cedar-october',
  'gift-boxes-three-down',
  'garden-balm-hands',
]

const NEEDY: Record<Need, Needy> = {
  standout: {
    name: 'Mugs that sell themselves',
    dailyBudget: 90,
    ads: [
      { file: 'videos/breakfast-set-sunday.mp4', since: 60, cost: 6, clicks: 3.2 },
      { file: 'videos/speckle-mug-weekdays.mp4', since: 60, cost: 14, clicks: 2.2 },
    ],
  },
  'eleven-ads': {
    name: 'Everything at once',
    dailyBudget: 60,
    ads: FILMS.map((film, at) => ({
      file: `videos/${film}.mp4`,
      since: 40,
      // The last ad also sells, but at a higher cost than the others.
      cost: at === FILMS.length - 1 ? 23 : 9 + at / 2,
      clicks: 2.4,
    })),
  },
  'fading-winner': {
    name: 'Lamps, all in',
    dailyBudget: 1200,
    ads: [{ file: 'videos/dusk-lamp-clocks-on.mp4', since: 21, cost: 66, clicks: 2.1 }],
  },
}

export function needyCampaign(need: Need): FirstCampaign {
  const { name, dailyBudget, ads } = NEEDY[need]
  const since = Math.max(...ads.map((ad) => ad.since))
  return {
    name,
    since,
    adSets: [{ name: `${name}, everyone`, dailyBudget, targeting: { countries: ['US'] }, ads }],
  }
}
