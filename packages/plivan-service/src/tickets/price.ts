import { CREDIT_PRICES } from '../billing/catalogue.ts'
import type { Work } from './asked-work.ts'

const BASE_SECONDS = 15

/** The price of the work in credits. */
export const priceOf = (work: Pick<Work, 'media' | 'count' | 'seconds'>[]) =>
  work.reduce((sum, { media, count, seconds }) => sum + count * priceOfOne(media, seconds), 0)

export function priceOfOne(media: Work['media'], seconds: number) {
  if (media === 'image') return CREDIT_PRICES.image
  const listed = CREDIT_PRICES.videoLengths?.find((length) => length.seconds === seconds)
  return listed?.credits ?? Math.ceil((CREDIT_PRICES.video * seconds) / BASE_SECONDS)
}
