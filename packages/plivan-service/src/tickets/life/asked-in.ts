import { isDeepStrictEqual } from 'node:util'
import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { readQuestion } from '../../meta/answers/read-question.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import type { Job } from '../../orders/job.ts'
import { refusesPrice } from '../../orders/limits.ts'
import type { Wishes } from '../../orders/order.ts'
import { orderedWork } from '../../orders/ordered-work.ts'
import { calledAt } from '../../orders/product-callings.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import type { SaidJobs } from '../../orders/read-jobs.ts'
import { type Offer, type Priced, withPrice } from '../../orders/read-offer.ts'
import { readRequest } from '../../orders/read-request.ts'
import { USUAL_SECONDS } from '../price.ts'
import type { Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { NO_NAME, photographed } from './photographed.ts'

/** What a chat asks for, after all that was said in it. */
export interface Asked {
  /** Empty when the words ask for the ads' numbers and not for new ads. */
  jobs: Job[]
  seconds: number
  /** Whether the newest words name videos or pictures. */
  namesMedia: boolean
  /** Whether they ask for anything at all that can be made or changed. */
  isUnderstood: boolean
  /** Whether the open requests ask for other videos or pictures than those before. */
  isNew: boolean
  /** Whether they ask for more beside those. */
  isMore?: boolean | undefined
  /** Whether more are asked for than are made at once. */
  isTooMany: boolean
  /** What the open requests say of all that is made. */
  wishes: Wishes
  offer: Offer
  /** What they say of the prices of single products, or of all, oldest first. */
  prices: readonly Priced[]
  /** What nobody here has understood, and the plan leaves out. */
  unread: string[]
  /** What the newest words say beside it, for which nothing of them can be done. */
  unclear: string[]
}

/** As many are made at once. */
export const COUNT_MAX = 8

const NOTHING: Asked = {
  jobs: [],
  seconds: USUAL_SECONDS,
  namesMedia: false,
  isUnderstood: false,
  isNew: false,
  isTooMany: false,
  wishes: {},
  offer: {},
  prices: [],
  unread: [],
  unclear: [],
}

export function askedIn(file: TicketFile, shop: Shop): Asked {
  const ordered = orderedWork(file, shop)
  if (ordered) {
    const { media, count, product, seconds } = ordered
    return { ...NOTHING, jobs: [{ media, count, product }], seconds, namesMedia: true }
  }
  const open = openRequests(file)
  return readAgain({
    before: changedItem(file),
    texts: file.requests.map(({ text }) => text),
    times: file.requests.map(({ createdAt }) => createdAt),
    forFigures: open.flatMap(({ text }) => (asksForFigures(text, shop.campaigns) ? text : [])),
    products: shop.products,
    house: shop.house,
    open: open.length,
    besidePhoto: photographed(file)?.request,
    labels: file.labels,
  })
}

/** A chat that changes an item of the Library has nothing else to speak of at first. */
const changedItem = ({ referenceAsset, photoProducts = [] }: TicketFile): Job[] =>
  referenceAsset && !referenceAsset.recreate
    ? [{ media: referenceAsset.media, count: 1, product: photoProducts.at(-1)?.product ?? null }]
    : []

let last: { words: Words; asked: Asked } | undefined

/** The same words are asked for many times while their chat is planned and made. */
function readAgain(words: Words) {
  if (!last || !isDeepStrictEqual(last.words, words)) last = { words, asked: readRequests(words) }
  return last.asked
}

interface Words extends Pick<Shop, 'products' | 'house'> {
  /** What was there before the chat. */
  before?: Job[]
  texts: readonly string[]
  /** When each was written. Its products may have other names by now. */
  times?: readonly string[]
  /** Those that ask for the ads' numbers. */
  forFigures?: readonly string[]
  /** As many of the last requests add to each other, because their plan was never run. */
  open: number
  /** The one that came with a photo of its product. */
  besidePhoto?: string | undefined
  labels?: readonly string[]
}

/** Reads all requests of a chat, oldest first. "A bit shorter" still means the videos of the one before. */
export function readRequests({
  before: known = [],
  texts,
  times = [],
  forFigures = texts.filter((text) => asksForFigures(text)),
  products,
  house,
  open,
  besidePhoto,
  labels = [],
}: Words): Asked {
  const start = { ...NOTHING, jobs: known }
  const isOrder = (text: string, at: number) =>
    at >= texts.length - open && !forFigures.includes(text)
  const firstOpen = texts.findIndex(isOrder)
  const asked = texts.reduce<Asked>((before, text, at) => {
    const isOpen = firstOpen >= 0 && at > firstOpen
    const { wishes, offer, prices } = isOpen ? before : NOTHING
    const seconds = wishes.seconds ?? before.seconds
    // "Fern & Ember" sells more than its fern.
    const own = ownWordsIn(besidesExample(text, labels)).replaceAll(house.name || NO_NAME, 'us')
    const time = times[at]
    const read = readRequest(own, {
      products: time ? calledAt(products, time) : products,
      earlier: { jobs: before.jobs, isOpen },
      before: { seconds, lines: wishes.lines },
      isBesidePhoto: text === besidePhoto,
    })
    const unclear = read.unread.filter((words) => TURNING.test(words))
    // A picture has no price of its own, and shows the one that was asked for.
    const isPriceOff =
      offer.price !== undefined &&
      before.jobs.every(({ media }) => media === 'image') &&
      refusesPrice(text)
    const isUnderstood =
      unclear.length === 0 &&
      (read.isSaid || isPriceOff || Object.keys({ ...read.wishes, ...read.offer }).length > 0)
    // What was refused belongs to no plan.
    if (!isUnderstood && (isOpen || unclear.length > 0))
      return { ...before, unclear, isUnderstood, namesMedia: false }
    const isPriced = Boolean(read.offer.price || read.offer.oldPrice)
    const pricesLeft = isPriceOff ? [] : prices
    return {
      ...read,
      unclear,
      isUnderstood,
      wishes: { ...wishes, ...read.wishes },
      offer: {
        ...offer,
        ...(isPriceOff && { price: undefined, oldPrice: undefined }),
        ...read.offer,
      },
      prices: isPriced ? withPrice(prices, read.offer, read.about) : pricesLeft,
      seconds: read.wishes.seconds ?? seconds,
      isNew: isNewWork(read, before.jobs) || (isOpen && before.isNew),
      isMore: read.isMore || (isOpen && before.isMore),
      isTooMany: read.jobs.some(({ count }) => count > COUNT_MAX),
      unread: isOpen ? [...before.unread, ...read.unread] : read.unread,
    }
  }, start)
  if (!asked.namesMedia && forFigures.includes(texts.at(-1) ?? '')) return { ...asked, jobs: [] }
  const jobs =
    asked.jobs.length > 0 ? asked.jobs : [{ media: 'video' as const, count: 1, product: null }]
  return { ...asked, jobs: jobs.map((job) => ({ ...job, count: Math.min(job.count, COUNT_MAX) })) }
}

/** They turn the meaning of all other words. */
const TURNING = /\b(?:if|unless|whether|or|except|than|later|credits?|delete|cancel|stop|upload)\b/

/** "The lamp should be brighter" names a product, and still means the video of it that is there. */
export const isNewWork = ({ isSaid, isMore, namesMedia, jobs }: SaidJobs, before: Job[]) =>
  isSaid && (isMore || namesMedia || !isDeepStrictEqual(jobs, before))

const FIGURES =
  /\b(?:how|numbers|figures|results|sales|revenue|spend|spent|orders|clicks|roas|report)\b/i

/** "What did this cost?" and "Why so expensive?" ask about the chat itself. */
const OF_CHAT =
  /\b(?:this|that|(?<!\bworth )it)\b|^(?!.*\b(?:ads?|campaigns?|clicks?)\b).*\bexpensive\b/i

const SPENT = /\bspen[dt]\b/i
const HOW_IT_DID = /\bhow did\b(?! you\b).+\bdo\b/i

/**
 * "Which ads sold best?" asks for numbers, and "drop one" does not. The campaigns are read only for words
 * that may name one.
 */
export function asksForFigures(text: string, campaigns: Shop['campaigns'] = () => []) {
  if (OF_CHAT.test(text) || !(beginsAsQuestion(text) || FIGURES.test(text))) return false
  const plain = readQuestion(text, { campaigns: [], ads: [] }, ANY_DAY)
  if (plain.unread.length === 0) return plain.topic !== undefined
  if (!plain.isAboutAds && !HOW_IT_DID.test(text)) return false
  const named = readQuestion(text, { campaigns: campaigns(), ads: [] }, ANY_DAY)
  if (named.names.length === 0 || named.unread.length > 0) return false
  const { topic, days } = named
  if (!topic) return HOW_IT_DID.test(text)
  // "What does the Fluted vase cost?" asks for the price of a video of it.
  const isPrice = topic.kind === 'figure' && topic.figure === 'spend'
  return !isPrice || days !== undefined || SPENT.test(text)
}

/** Which days a question names does not matter here. */
const ANY_DAY = '2000-01-01'
