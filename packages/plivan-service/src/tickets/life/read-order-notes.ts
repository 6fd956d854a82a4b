import { isDeepStrictEqual } from 'node:util'
import type { Job } from '../../orders/job.ts'
import { headlineOf, namesPrice, type Offer, withPrice } from '../../orders/offer.ts'
import { omit, type Wishes } from '../../orders/order.ts'
import { readRequest } from '../../orders/read-request.ts'
import { containsWords } from '../../reading/same-words.ts'
import { refusedQuotes } from '../../words/refusals.ts'
import type { Shop } from '../shop.ts'
import type { Work } from '../work.ts'
import { type Asked, NOTHING } from './apply-request.ts'

/** The part of an offer that was not chosen with the order, in words. */
export const offerNotChosen = (offer: Offer, theme: string | undefined) =>
  headlineOf(offer.occasion === theme ? { ...offer, occasion: undefined } : offer)

/**
 * Reads from an order's notes how its results should look. Their kind, number and length are
 * already fixed.
 */
export function readOrderNotes(
  ordered: Work,
  notes: string,
  { products }: Shop,
  theme?: string,
): Asked {
  const { media, count, product, seconds, order } = ordered
  const job: Job = { media, count, product }
  const { jobs, wishes, offer, unread } = readRequest(notes, {
    products,
    earlier: { jobs: [job], isOpen: true },
    before: { seconds },
  })
  const [{ each, ...same } = job, ...others] = jobs
  const isMore = others.length > 0 || !isDeepStrictEqual(same, job)
  const isVideo = media === 'video'
  // Drops words quoted in a note, because they would replace those written for the order.
  const written = [order?.words, ...(order?.takes ?? []).map(({ script }) => script)]
    .join(' ')
    .trim()
  const quoted = written ? [wishes, ...(each ?? [])].flatMap(({ lines = [] }) => lines) : []
  const kept = (said: Wishes) => (quoted.length > 0 ? omit(said, ['lines']) : said)
  // What the notes ask for but cannot get: other words, another offer, a price on a picture, and
  // fewer words.
  const untold = [
    ...new Set(quoted.filter((words) => !written.includes(words))),
    offerNotChosen(offer, theme),
    isVideo ? '' : priceAsked(offer, written, products.find(({ slug }) => slug === product)?.price),
    ...refusedQuotes(notes).flatMap((words) =>
      containsWords(words, written) ? `without ${words}` : [],
    ),
  ].filter(Boolean)
  return {
    ...NOTHING,
    jobs: [isMore ? job : { ...job, ...(each && { each: each.map(kept) }) }],
    isMore,
    seconds,
    namesMedia: true,
    wishes: kept(wishes),
    prices: isVideo ? withPrice([], { ...offer, about: undefined }) : [],
    unread: [...unread.filter((words) => words !== order?.music), ...untold],
  }
}

/** The price that a note wants on a picture, unless the picture shows it anyway. */
const priceAsked = ({ price, oldPrice, isPriceShown }: Offer, written: string, usual?: string) =>
  [price, oldPrice].find((sum) => sum && !namesPrice(written, sum)) ??
  (isPriceShown && !namesPrice(written, usual) ? 'price' : '')
