import { isDeepStrictEqual } from 'node:util'
import {
  COUNT_MAX,
  type Earlier,
  type Job,
  type RequestedJobs,
  USUAL_JOB,
} from '../../orders/job.ts'
import { NO_TERMS, type Offer, type Priced, termsInWords, withPrice } from '../../orders/offer.ts'
import { omit, type Wishes } from '../../orders/order.ts'
import { withAtHand } from '../../orders/product-callings.ts'
import { asksForTooMany } from '../../orders/product-names.ts'
import { type Products, type ReadRequest, readRequest } from '../../orders/read-request.ts'
import { refusesPrice } from '../../words/refusals.ts'
import { textSays } from '../../words/sayings.ts'
import { isWord, means, sensesIn } from '../../words/senses.ts'
import { USUAL_SECONDS } from '../price.ts'

/** Everything that a chat asks for, after all its messages. */
export interface Asked {
  /** Empty when the words ask for the ads' numbers and not for new ads. */
  jobs: Job[]
  seconds: number
  /** Whether the newest words name videos or pictures. */
  namesMedia: boolean
  /** Whether the newest words ask for anything that can be made or changed. */
  isUnderstood: boolean
  /** Whether the open requests ask for other videos or pictures than the earlier requests. */
  isNew: boolean
  /** Whether the open requests ask for more in addition to the earlier ones. */
  isMore?: boolean | undefined
  /** Whether the chat asks for more ads than can be made together. */
  isTooMany: boolean
  /** Wishes in the open requests that apply to everything. */
  wishes: Wishes
  /** The open requests that change the words on ads, oldest first. */
  wordings: readonly string[]
  offer: Offer
  /** Products that are wanted together in one ad, although an ad can show only one of them. */
  together: readonly string[]
  /** The prices that the requests give for single products or for all, oldest first. */
  prices: readonly Priced[]
  /** The words that were not understood, which the plan leaves out. */
  unread: string[]
  /** Unread words of the newest request that may change its meaning, so none of it can be done. */
  unclear: string[]
}

export const NOTHING: Asked = {
  jobs: [],
  seconds: USUAL_SECONDS,
  namesMedia: false,
  isUnderstood: false,
  isNew: false,
  isTooMany: false,
  wishes: {},
  wordings: [],
  offer: {},
  together: [],
  prices: [],
  unread: [],
  unclear: [],
}

/** A request, with what the chat knows about it. */
export interface Written {
  text: string
  /** Whether the request changes a plan that was never run. */
  isOpen: boolean
  /** Whether the request changed the plan of the previous one, even if that was run long ago. */
  isNote?: boolean
  /** Whether the request led to a plan that makes something. */
  isPlanned?: boolean
  /** Whether the request came with a photo of its product. */
  isBesidePhoto?: boolean
}

/** A request with all data that is needed to read it. */
export interface PreparedRequest extends Written {
  /** The request's own words, without those of an example or a signature. */
  own: string
  /** The shop's products with the names that they had at that time. */
  products: Products
  /** The names that the chat gives to the thing on its photo. */
  names: Products
  /** Whether an unnamed product is one that the shop lists, so that films end with its price. */
  isListed: boolean
  /** The slug of the product that the operator picked when several were possible. */
  picked: string | undefined
  /** The requests before it, newest first. */
  earlier: readonly string[]
}

/**
 * Adds one more request to what the chat asks for. "A bit shorter" still means the earlier videos.
 */
export function applyRequest(before: Asked, said: PreparedRequest): Asked {
  const { text, isOpen } = said
  const goesOn = isOpen || said.isNote || textSays('same', text)
  const kept = goesOn ? before : NOTHING
  const seconds = kept.wishes.seconds ?? before.seconds
  const { reduced } = before.offer
  const isPriceTold = hasOnlyToldPrices(before.jobs, said)
  const isPriceShown = (kept.offer.price ?? kept.offer.isPriceShown) !== undefined
  const earlier = { jobs: before.jobs, isOpen, isPriceTold, isPriceShown }
  const read = readSaid(said, { ...kept, seconds }, earlier)
  const isPriceOff = takesPriceOff(read, text, earlier)
  const unclear = read.unread.filter((words) => textSays('turning', words))
  const isUnderstood =
    unclear.length === 0 &&
    (read.isSaid || isPriceOff || Object.keys({ ...read.wishes, ...read.offer }).length > 0)
  // A request that is refused adds nothing to the plan.
  if (!isUnderstood && (isOpen || unclear.length > 0))
    return { ...before, unclear, isUnderstood, namesMedia: false }
  const isOfOthers = read.jobs.every(({ product }) =>
    before.jobs.every((job) => job.product !== product),
  )
  // "A picture of it too" shows the price given earlier in the chat, unless it has its own photo.
  const isOfSame = goesOn || (!isOfOthers && !said.isBesidePhoto && !refusesPrice(text))
  const isTooMany = asksForTooMany(said.own, said.products)
  // "For people who give gifts" was planned as one video, so "make two" means two videos.
  const wanted = read.jobs.length === 0 && said.isPlanned ? [USUAL_JOB] : read.jobs
  // "Add “Free shipping” to the first one", but not "And a picture that says “Hello”"
  const each = read.isMore ? [] : read.jobs.flatMap((job) => job.each ?? [])
  const isWording = [read.wishes, ...each].some(({ lines, ending }) => lines ?? ending)
  return {
    ...read,
    jobs: jobsAfter(wanted, { isTooMany, isPriceOff }),
    unclear,
    isUnderstood,
    wishes: { ...kept.wishes, ...read.wishes },
    wordings: isWording ? [...kept.wordings, text] : kept.wordings,
    offer: {
      ...kept.offer,
      ...(isPriceOff && { price: undefined, oldPrice: undefined, isPriceShown: undefined }),
      // "Without words" also removes the price that an earlier request put on a picture.
      ...(read.wishes.lines?.length === 0 && { isPriceShown: undefined }),
      // "Both in wide too" repeats an ad with a discount and one without. "Make it 30%" is then for
      // the first one only.
      ...(read.isMore && reduced && { reduced }),
      ...read.offer,
      ...termsAfter(kept, read, said),
    },
    together: read.together.length > 0 || !isOpen ? read.together : before.together,
    prices: pricesAfter(isOfSame ? before.prices : [], read, isPriceOff),
    // The length of the mug's film does not apply to the lamp's.
    seconds: read.wishes.seconds ?? (isOfOthers && !goesOn ? USUAL_SECONDS : seconds),
    isNew: isNewWork(read, before.jobs) || (isOpen && before.isNew),
    isMore: read.isMore || (isOpen && before.isMore),
    isTooMany:
      isTooMany ||
      read.jobs.some(({ count }) => count > COUNT_MAX) ||
      // After a request for too many, "brighter" leaves the number as it is.
      (isOpen && before.isTooMany && countIn(read.jobs) === countIn(before.jobs)),
    unread: isOpen ? [...before.unread, ...read.unread] : read.unread,
  }
}

/** Reads a request together with everything that its words may refer to. */
const readSaid = (said: PreparedRequest, { seconds, wishes, prices }: Asked, earlier: Earlier) =>
  readRequest(said.own, {
    products: [
      ...withAtHand(said.products, [said.picked, ...earlier.jobs.map(({ product }) => product)]),
      ...said.names,
    ],
    earlier,
    before: { seconds, lines: wishes.lines },
    isBesidePhoto: said.isBesidePhoto,
    told: [prices.at(-1)?.price, ...said.earlier],
  })

/** "The lamp should be brighter" names a product, but means the existing video of it. */
export const isNewWork = ({ isSaid, isMore, namesMedia, jobs }: RequestedJobs, before: Job[]) =>
  isSaid && (isMore || namesMedia || !isDeepStrictEqual(jobs, before))

/** Whether all prices were only given in the chat, so that a film can do without them. */
const hasOnlyToldPrices = (jobs: readonly Job[], { products, isListed }: PreparedRequest) =>
  jobs.length > 0 &&
  jobs.every(({ product }) =>
    product ? !products.find(({ slug }) => slug === product)?.price : !isListed,
  )

/** Whether a request removes all prices. Films still end with the price that the shop has. */
function takesPriceOff(
  { jobs }: ReadRequest,
  text: string,
  { jobs: before, isPriceTold, isPriceShown }: Required<Earlier>,
) {
  // "One more without the price" leaves the price on the others.
  if (!refusesPrice(text) || countWithoutPrice(jobs) > countWithoutPrice(before)) return false
  if (before.every(({ media }) => media === 'image')) return isPriceTold || isPriceShown
  // "Not on the pictures" keeps the price on the film that was ordered with them.
  return isPriceTold && !textSays('ofSome', text)
}

/** How many of the ads have no price while others have one. */
const countWithoutPrice = (jobs: readonly Job[]) =>
  jobs.flatMap(({ each = [] }) => each).filter(({ price }) => price === '').length

const countIn = (jobs: readonly Job[]) => jobs.reduce((sum, { count }) => sum + count, 0)

function jobsAfter(jobs: readonly Job[], is: { isTooMany: boolean; isPriceOff: boolean }) {
  const wanted = countIn(jobs)
  return jobs.map((job) => ({
    ...job,
    // "14 videos, one for each product" becomes one video, and the operator is asked which product.
    count: is.isTooMany && wanted > COUNT_MAX ? 1 : Math.min(job.count, COUNT_MAX),
    ...(is.isPriceOff && job.each && { each: job.each.map((own) => omit(own, ['price'])) }),
  }))
}

/** The terms of the chat's offer after a request, and the products that they are for. */
function termsAfter(
  { jobs: planned, offer: held }: Asked,
  { offer, about, jobs, unread }: ReadRequest,
  { text, products }: PreparedRequest,
): Offer {
  const { saved, reduced } = held
  const before = productsIn(planned)
  const shown = productsIn(jobs)
  if ('saved' in offer && !offer.saved) {
    // "No discount on the lamp" leaves it on the mug.
    const left = shown.filter(
      (slug) => about && slug !== about && (reduced ?? shown).includes(slug),
    )
    return left.length > 0 ? { saved, reduced: left } : { reduced: undefined }
  }
  if (!termsInWords(offer)) {
    // After "the mug, 20% off", "and one of the lamp" promises nothing for the lamp, but "the same
    // for the lamp" does. Words that are not understood, such as "full price", may rule that out.
    const isSame = textSays('same', text) && unread.length === 0
    const isAdded =
      before.length < shown.length && before.every((slug) => shown.includes(slug)) && !isSame
    return termsInWords(held) && !reduced && before.length > 0 && isAdded ? { reduced: before } : {}
  }
  const senses = sensesIn(text, products)
  const isRepeated = saved !== undefined && offer.saved === saved
  if (!offer.reduced) {
    // "Make it 30% off" is for the products that had a discount, unless it names others or all.
    const isNamed = senses.some((sense) => means(sense, 'all') || sense.slugs.length > 0)
    const isSame = !isRepeated && !isNamed && shown.some((slug) => reduced?.includes(slug))
    return { reduced: isSame ? reduced : undefined }
  }
  // "The lamp is 20% off too" leaves it on the mug, but "only the lamp is 20% off" does not.
  if (isRepeated && !senses.some((sense) => isWord(sense, 'only', 'just')))
    return { reduced: reduced && [...reduced, ...offer.reduced] }
  // A chat has one offer at a time, so another one for another product replaces it.
  const isOfSame = offer.reduced.every((slug) => (reduced ?? before).includes(slug))
  return isOfSame ? { reduced: offer.reduced } : { ...NO_TERMS, ...offer }
}

const productsIn = (jobs: readonly Job[]) => [
  ...new Set(jobs.flatMap(({ product }) => product ?? [])),
]

function pricesAfter(before: readonly Priced[], read: ReadRequest, isPriceOff: boolean) {
  const { offer, about } = read
  const told = read.prices.length > 0 ? read.prices : [{ ...offer, about }]
  const isTold = told.some(({ price, oldPrice }) => price ?? oldPrice)
  if (!isTold) return isPriceOff ? [] : before
  return told.reduce(withPrice, before)
}
