import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import type { AdOutcome } from './appeal.ts'

export interface FirstAd extends AdOutcome {
  /** The path of one of the shop's films or pictures, below the media folder. */
  file: string
  /** How many days ago the ad was published. */
  since: number
  pausedSince?: number
  /** The ad's name, if it differs from the film's title. */
  name?: string
}

export interface FirstAdSet {
  name: string
  /** In the account's currency. Omitted if the campaign has the budget. */
  dailyBudget?: number
  raised?: { to: number; since: number }
  targeting: Partial<MetaTargeting> & { countries: string[] }
  ads: FirstAd[]
}

export interface FirstCampaign {
  name: string
  since: number
  dailyBudget?: number
  pausedSince?: number
  /**
   * The number of days until the campaign's scheduled start and end. Negative for days in the past.
   */
  beginsIn?: number
  endsIn?: number
  adSets: FirstAdSet[]
}

const BOTH = {
  publisherPlatforms: ['facebook', 'instagram'],
  positions: ['feed', 'facebook_reels', 'stream', 'reels'],
}
const INSTAGRAM = { publisherPlatforms: ['instagram'], positions: ['stream', 'story', 'reels'] }

/**
 * The campaigns of the American account. Two ads lose money, one has worn out, and two are paused
 * although they sold well.
 */
export const US_CAMPAIGNS: FirstCampaign[] = [
  {
    name: 'Candles for evenings',
    since: 89,
    adSets: [
      {
        name: 'Work from home',
        dailyBudget: 18,
        raised: { to: 25, since: 41 },
        targeting: { ...BOTH, countries: ['US'], ageMin: 25, ageMax: 44, interests: ['Candles'] },
        ads: [
          { file: 'videos/amber-and-cedar-october.mp4', since: 89, cost: 9.4, clicks: 3.1 },
          { file: 'pictures/amber-letters.webp', since: 60, cost: 12.1, clicks: 2.2 },
          {
            file: 'videos/smoke-and-fig-evening.mp4',
            since: 34,
            cost: 9,
            clicks: 3.2,
            freshDays: 18,
          },
          { file: 'videos/new-season-quiet-things.mp4', since: 30, cost: 92, clicks: 2.7 },
        ],
      },
      {
        name: 'Gift buyers',
        dailyBudget: 15,
        targeting: { ...INSTAGRAM, countries: ['US', 'CA'], ageMin: 30, ageMax: 65 },
        ads: [
          {
            file: 'videos/fig-diffuser-no-flame.mp4',
            since: 80,
            cost: 10.9,
            clicks: 2.6,
            pausedSince: 9,
          },
          { file: 'videos/green-fern-candle-outside.mp4', since: 70, cost: 13.6, clicks: 2.3 },
          { file: 'videos/dinner-tapers-better-light.mp4', since: 45, cost: 16.8, clicks: 1.9 },
        ],
      },
    ],
  },
  {
    name: 'Fluted vase, always on',
    since: 75,
    dailyBudget: 30,
    adSets: [
      {
        name: 'Home lovers',
        targeting: { ...BOTH, countries: ['US', 'GB', 'IE'], ageMin: 28, ageMax: 54 },
        ads: [
          { file: 'videos/fluted-vase-stays.mp4', since: 75, cost: 11.2, clicks: 2.8 },
          { file: 'videos/terracotta-vase-stay.mp4', since: 62, cost: 15.8, clicks: 2 },
          { file: 'pictures/jam-jar.webp', since: 50, cost: 14.2, clicks: 2.1 },
        ],
      },
      {
        name: 'Tea people',
        targeting: { ...BOTH, countries: ['GB', 'US'], ageMin: 35, interests: ['Tea'] },
        ads: [
          {
            file: 'videos/breakfast-set-sunday.mp4',
            since: 66,
            cost: 11.8,
            clicks: 2.5,
            pausedSince: 14,
          },
          { file: 'videos/stone-teapot-kettle-on.mp4', since: 40, cost: 124, clicks: 2.9 },
          { file: 'pictures/another-cup.webp', since: 40, cost: 19.5, clicks: 1.7 },
        ],
      },
    ],
  },
  {
    name: 'Gift boxes',
    since: 38,
    adSets: [
      {
        name: 'Last-minute givers',
        dailyBudget: 20,
        raised: { to: 32, since: 2 },
        targeting: { ...BOTH, countries: ['US'], ageMin: 25, ageMax: 65 },
        ads: [
          { file: 'videos/gift-box-wrapped.mp4', since: 38, cost: 12.4, clicks: 2.7 },
          { file: 'videos/gift-boxes-three-down.mp4', since: 30, cost: 14.9, clicks: 2.2 },
          { file: 'pictures/looked-thoughtful.webp', since: 25, cost: 22, clicks: 1.8 },
        ],
      },
      {
        name: 'Like our customers',
        dailyBudget: 12,
        targeting: {
          ...INSTAGRAM,
          countries: ['US', 'CA'],
          customAudiences: ['Like our customers, 1%'],
        },
        ads: [
          {
            file: 'videos/gift-box-wrapped.mp4',
            since: 20,
            cost: 10.6,
            clicks: 2.6,
            name: 'You bring the cake - Copy',
          },
          { file: 'videos/soap-trio-morning.mp4', since: 3, cost: 18, clicks: 1.9 },
        ],
      },
    ],
  },
  {
    name: 'Bath and kitchen',
    since: 64,
    dailyBudget: 15,
    pausedSince: 18,
    adSets: [
      {
        name: 'Everyone',
        targeting: {
          countries: ['US', 'DE', 'GB', 'DK', 'SE', 'NL', 'AT'],
          advantageAudience: true,
        },
        ads: [
          { file: 'videos/hand-wash-twenty-seconds.mp4', since: 64, cost: 15.5, clicks: 2.4 },
          { file: 'videos/garden-balm-hands.mp4', since: 64, cost: 24, clicks: 1.8 },
          { file: 'videos/soap-trio-stack.mp4', since: 50, cost: 19, clicks: 2 },
          { file: 'pictures/clean-mostly.webp', since: 50, cost: 17, clicks: 1.9 },
        ],
      },
    ],
  },
  {
    name: 'Lamps for the long evenings',
    since: 47,
    dailyBudget: 12,
    endsIn: -12,
    pausedSince: 11,
    adSets: [
      {
        name: 'Readers',
        targeting: { ...BOTH, countries: ['US'], ageMin: 30, interests: ['Reading'] },
        ads: [
          { file: 'videos/dusk-lamp-clocks-on.mp4', since: 47, cost: 21, clicks: 2.1 },
          { file: 'pictures/dusk-letters.webp', since: 47, cost: 26, clicks: 1.7 },
        ],
      },
    ],
  },
  {
    name: 'A fern for every sill',
    since: 2,
    dailyBudget: 16,
    beginsIn: 7,
    adSets: [
      {
        name: 'New homes',
        targeting: { ...BOTH, countries: ['US', 'CA'], ageMin: 25, ageMax: 44 },
        ads: [{ file: 'videos/potted-fern-grows.mp4', since: 2, cost: 13, clicks: 2.4 }],
      },
    ],
  },
]

export const EURO_CAMPAIGNS: FirstCampaign[] = [
  {
    name: 'Ceramics, Europe',
    since: 55,
    dailyBudget: 18,
    adSets: [
      {
        name: 'Big cities',
        targeting: { ...BOTH, countries: ['DE', 'AT', 'NL'], ageMin: 25, ageMax: 54 },
        ads: [
          { file: 'videos/speckle-mug-weekdays.mp4', since: 55, cost: 8.9, clicks: 2.9 },
          { file: 'videos/fluted-vase-stays.mp4', since: 48, cost: 13.4, clicks: 2.2 },
          { file: 'videos/speckle-mug-first-cup.mp4', since: 20, cost: 17.2, clicks: 1.8 },
        ],
      },
    ],
  },
]
