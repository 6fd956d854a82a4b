import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import { num } from '../../lib/figures.ts'
import { plural } from '../../lib/words.ts'
import { CREDITS_COPY } from '../credits/credits-copy.ts'
import { planName, resetDay } from './plan-catalogue.ts'

/** The video length that `prices.video` pays for. */
export const VIDEO_PRICE_SECONDS = 15
/** The longest video that the service makes. */
export const RENDER_SECONDS_MAX = 30
/** The video lengths to choose from. */
export const VIDEO_LENGTHS = [VIDEO_PRICE_SECONDS, RENDER_SECONDS_MAX]

export function videoCredits(prices: CreditPriceList, seconds?: number | null) {
  const base = Math.max(0, prices.video)
  if (typeof seconds !== 'number' || !Number.isFinite(seconds) || seconds <= 0) return base
  const length = Math.ceil(seconds)
  const exact = prices.videoLengths?.find((row) => row.seconds === length)
  if (exact) return Math.max(0, exact.credits)
  return Math.ceil((base * length) / VIDEO_PRICE_SECONDS)
}

export type CostKind = 'image' | 'video' | 'v2image' | 'v2video'

/** A second version costs the same as the first. */
export function creditPriceTable(
  prices: CreditPriceList,
  seconds?: number | null,
): Record<CostKind, number> {
  const { image } = prices
  const video = videoCredits(prices, seconds)
  return { image, video, v2image: image, v2video: video }
}

/** An action's cost and the balance that remains. Without a known balance only the cost is given. */
export function creditLine(credits: number, balance: number | null, what = '') {
  const { cost, leftAfter, short } = CREDITS_COPY
  const line = { credits, cost: cost(num(credits)), what }
  if (balance === null) return { ...line, after: '', short: false }
  const left = balance - credits
  return { ...line, after: left < 0 ? short(num(-left)) : leftAfter(num(left)), short: left < 0 }
}

export function creditPlanLine(
  plan: string | null,
  monthly: number | null,
  resetsAt: string | null,
) {
  if (!plan || monthly === null) return ''
  const { line, noMonthly } = CREDITS_COPY.plan
  const name = planName(plan)
  return monthly <= 0 ? noMonthly(name) : line(name, num(monthly), resetDay(resetsAt))
}

/** 0: enough credits; 1: enough for one more video; 2: enough for images only; 3: not enough. */
export function creditsLowLevel(balance: number | null, { image, video }: CreditPriceList) {
  if (balance === null) return 0
  if (balance <= 0 || balance < Math.min(image, video)) return 3
  if (balance < video) return 2
  return balance < 2 * video ? 1 : 0
}

/** How many videos or pictures a balance pays for, in words. */
export function makesWords(balance: number, prices: CreditPriceList) {
  const { makes, makesImages, makesNothing } = CREDITS_COPY
  const images = countOf(balance, prices.image)
  const videos = countOf(balance, prices.video)
  if (images === 0 && videos === 0) return makesNothing
  const imageWords = plural(images, 'picture')
  return videos === 0 ? makesImages(imageWords) : makes(plural(videos, 'video'), imageWords)
}

export const countOf = (credits: number, price: number) =>
  price > 0 ? Math.max(0, Math.floor(credits / price)) : 0
