import { isoDate, monthDay } from '../../lib/dates.ts'
import { dayFrom, giftSeasonStart, sinceDay, tableSceneDays } from './dates.ts'

/** The cost and results of an ad over the last 30 days. Money is in dollars. */
export interface MockAdNumbers {
  spend: number
  /** Orders and their value as counted by the shop. `mOrders` and `mValue` are Meta's count. */
  orders: number
  sales: number
  mOrders: number
  mValue: number
  carts: number
  reach: number
  impr: number
  clicks: number
  /** How often each person saw the ad, on average. */
  freq: number
}

export interface MockAd extends MockAdNumbers {
  id: string
  adsetId: string
  creativeId: string
  name: string
  headline: string
  text: string
  cta: string
  /** Missing for the initial ads, which use the link of their campaign. */
  link?: string
  status: 'on' | 'off'
  since: string
  sinceIso: string
  /** When the ad was created, if it was created in the sample shop. */
  madeAt?: string
  /** When and why the ad was paused. */
  paused?: string
  pausedIso?: string
  note?: string
}

/** Includes two ads that lose money and a paused one that would sell well. */
export function buildMockAds(now: Date): MockAd[] {
  const giftSeason = giftSeasonStart(now)
  const tableScene = tableSceneDays(now)
  return [
    {
      id: 'ad-1',
      adsetId: 'as-1',
      creativeId: 'c-1',
      ...begun('Unboxing · Reels', dayFrom(now, -20)),
      headline: 'A portrait of your pet, set in glass',
      text: `${PORTRAIT} Order by Feb 1 to have it for Valentine’s.`,
      cta: 'Shop now',
      status: 'on',
      note: 'Seen 4.2 times on average and clicks are down 30% this week · a fresh version keeps the price',
      ...numbers(110, 21, 544, 19, 492, 54, 4800, 22_080, 530, 4.2),
    },
    {
      id: 'ad-2',
      adsetId: 'as-1',
      creativeId: 'c-6',
      ...begun('Gift wrap · Reels', dayFrom(now, -12)),
      headline: 'The gift that makes the room go quiet',
      text: 'A mosaic of their pet, gift-wrapped and with a card. Made in Lisbon from one photo.',
      cta: 'Shop now',
      status: 'on',
      ...numbers(18, 1, 26, 1, 26, 4, 1300, 2730, 19, 2.1),
    },
    {
      id: 'ad-3',
      adsetId: 'as-2',
      creativeId: 'c-1',
      ...begun('Unboxing · Stories', dayFrom(now, -12)),
      headline: 'A portrait of your pet, set in glass',
      text: PORTRAIT,
      cta: 'Shop now',
      status: 'on',
      ...numbers(20, 2, 52, 3, 78, 6, 1100, 3080, 49, 2.8),
    },
    {
      id: 'ad-4',
      adsetId: 'as-3',
      creativeId: 'c-3',
      ...begun('Hands holding · Feed', giftSeason),
      headline: 'Four coasters in sea-glass tones',
      text: `${COASTERS} A small gift that looks like a big one.`,
      cta: 'Shop now',
      status: 'on',
      ...numbers(46, 5, 139, 4, 111, 12, 2100, 5040, 96, 2.4),
    },
    {
      id: 'ad-7',
      adsetId: 'as-3',
      creativeId: 'c-7',
      ...begun('Table scene · Feed', tableScene.published),
      headline: 'A small gift that looks like a big one',
      text: 'Four coasters of sea glass, backed with cork. Only three sets are left this week.',
      cta: 'Shop now',
      status: 'off',
      paused: `Paused ${monthDay(tableScene.paused)} · when the budget moved to Stories`,
      pausedIso: isoDate(tableScene.paused),
      ...numbers(22, 3, 83, 3, 83, 7, 900, 2160, 45, 2.4),
    },
    {
      id: 'ad-5',
      adsetId: 'as-4',
      creativeId: 'c-3',
      ...begun('Hands holding · Stories', giftSeason),
      headline: 'Four coasters in sea-glass tones',
      text: COASTERS,
      cta: 'Shop now',
      status: 'on',
      ...numbers(28, 1, 28, 0, 0, 3, 1300, 3770, 34, 2.9),
    },
    {
      id: 'ad-6',
      adsetId: 'as-5',
      creativeId: 'c-8',
      ...begun('How-to · Feed', dayFrom(now, -15)),
      headline: 'Make your first mosaic this weekend',
      text: 'Everything for a first mosaic in one afternoon, with a 20-minute video that shows how.',
      cta: 'Shop now',
      status: 'off',
      paused: `Paused ${monthDay(dayFrom(now, -5))}`,
      pausedIso: isoDate(dayFrom(now, -5)),
      ...numbers(41, 3, 74, 2, 49, 8, 1900, 4940, 54, 2.6),
    },
  ]
}

const PORTRAIT =
  'Your pet’s portrait, set in glass by hand from one photo. 30 × 30 cm and ready to hang.'
const COASTERS = 'Glass collected on the beach, sorted by colour, set by hand and sealed.'

/** Ads are named after their scene, their placement and their start date. */
const begun = (scene: string, day: Date) => ({
  name: `${scene} · ${monthDay(day)}`,
  ...sinceDay(day),
})

const numbers = (
  ...[spend, orders, sales, mOrders, mValue, carts, reach, impr, clicks, freq]: [
    spend: number,
    orders: number,
    sales: number,
    mOrders: number,
    mValue: number,
    carts: number,
    reach: number,
    impr: number,
    clicks: number,
    freq: number,
  ]
): MockAdNumbers => ({
  spend,
  orders,
  sales,
  mOrders,
  mValue,
  carts,
  reach,
  impr,
  clicks,
  freq,
})
