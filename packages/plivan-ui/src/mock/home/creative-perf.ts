import { md } from '../shop/dates.ts'

export interface CreativePerf {
  id: string
  /** Over the last 30 days. */
  orders: number
  /** The cost per order in dollars, for a creative that ran as an ad. */
  cpo?: number
  where: string
}

/** The orders from each of the shop's creatives, and where it ran; best first. */
export const buildMockCreativePerf = (now: Date): CreativePerf[] => [
  { id: 'c-1', orders: 24, cpo: 6.1, where: 'Pet lovers · Reels' },
  { id: 'c-3', orders: 9, cpo: 8.4, where: 'Gift season' },
  { id: 'c-2', orders: 6, where: `Instagram · posted ${md(now, -6)}` },
  { id: 'c-8', orders: 3, cpo: 13.6, where: 'Starter Kit · how-to' },
  { id: 'c-4', orders: 2, where: `Instagram · posted ${md(now, -10)}` },
]
