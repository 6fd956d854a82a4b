import { isDeepStrictEqual } from 'node:util'
import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { readQuestion } from '../../meta/answers/read-question.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { COUNT_MAX, type Job, type SaidJobs, USUAL_JOB } from '../../orders/job.ts'
import { headlineOf, type Offer, type Priced, withPrice } from '../../orders/offer.ts'
import { omit, type Wishes } from '../../orders/order.ts'
import { keepsOrder, openOrder, orderedWork } from '../../orders/ordered-work.ts'
import { calledAt, withAtHand } from '../../orders/product-callings.ts'
import { asksForTooMany, productsNamed, productWith } from '../../orders/product-names.ts'
import { quotesIn, withoutHouse } from '../../orders/quotes.ts'
import { notesBelow, ownWordsIn, readBrief, themeOf } from '../../orders/read-brief.ts'
import { LINK, type Products, readRequest } from '../../orders/read-request.ts'
import { MONTH } from '../../reading/take-days.ts'
import { refusesPrice } from '../../words/refusals.ts'
import { USUAL_SECONDS } from '../price.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { type Work, workOfPlan } from '../work.ts'
import type { NameTold } from './names-told.ts'
import { photographed } from './photographed.ts'
import { notesOnFollowed, workFromItem } from './work-from-item.ts'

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
  /** The open requests that change the words on all that is made, oldest first. */
  wordings: readonly string[]
  offer: Offer
  /** What they say of the prices of single products, or of all, oldest first. */
  prices: readonly Priced[]
  /** What nobody here has understood, and the plan leaves out. */
  unread: string[]
  /** What the newest words say beside it, for which nothing of them can be done. */
  unclear: string[]
}

const NOTHING: Asked = {
  jobs: [],
  seconds: USUAL_SECONDS,
  namesMedia: false,
  isUnderstood: false,
  isNew: false,
  isTooMany: false,
  wishes: {},
  wordings: [],
  offer: {},
  prices: [],
  unread: [],
  unclear: [],
}

export function askedIn(file: TicketFile, shop: Shop): Asked {
  const ordered = orderedWork(file, shop)
  const { text: request, answers } = latestRequest(file)
  const told = typeof answers.product === 'string' ? answers.product : ''
  if (ordered) return besideOrder(ordered, notesBelow(request), shop, themeOf(request))
  const following = file.referenceAsset?.recreate && workFromItem(file)
  if (following) return besideOrder(following, notesOnFollowed(file), shop)
  const open = openRequests(file)
  const shown = photographed(file)
  const order = openOrder(file, shop)
  const [first] = open
  // Its notes are read as they were, and what cannot be followed was told.
  const ordering = order && first && besideOrder(order, notesBelow(first.text), shop)
  const made = open[0] === file.requests[0] ? [] : madeToOrder(file)
  const requests = ordering
    ? open.slice(1)
    : made.length > 0
      ? file.requests.slice(1)
      : file.requests
  const picked = shop.product(told)?.slug ?? productWith(told, shop.products)
  const asked = readAgain({
    before: made.length > 0 ? made.map(jobOf) : changedItem(file),
    secondsBefore: made[0]?.seconds,
    ordering: ordering && {
      ...ordering,
      isMore: false,
      wishes: omit(ordering.wishes, ['seconds']),
      unread: [],
    },
    texts: requests.map(({ text }) => text),
    times: requests.map(({ createdAt }) => createdAt),
    planned: requests.map(({ revision }) => isPlanned(file, revision)),
    notes: requests.map((_, at) => requests[at - 1]?.analysisState === 'superseded'),
    forFigures: open.flatMap(({ text }) => (asksForFigures(text, shop.campaigns) ? text : [])),
    products: shop.products,
    house: shop.house,
    open: ordering ? requests.length : open.length,
    besidePhoto: shown?.request,
    called: shown?.told,
    isListed: !shown || Boolean(picked ?? file.photoProducts?.length),
    picked,
    labels: file.labels,
  })
  // Scripts that are written for an order have no place for an offer either.
  const isWritten =
    order?.media === 'video' &&
    asked.jobs.some((job) => keepsOrder(order, { ...job, product: job.product ?? order.product }))
  const untold = isWritten ? offerNotChosen(asked.offer, themeOf(first?.text ?? '')) : ''
  return untold ? { ...asked, unread: [...asked.unread, untold] } : asked
}

/** An offer that was not chosen with the order. */
const offerNotChosen = (offer: Offer, theme: string | undefined) =>
  headlineOf(offer.occasion === theme ? { ...offer, occasion: undefined } : offer)

/** The notes on an order say how it shall look. What is made, and how long it is, was chosen before. */
function besideOrder(ordered: Work, notes: string, { products }: Shop, theme?: string): Asked {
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
  // Words in a note would stand in place of those that were written for the order.
  const written = [order?.words, ...(order?.takes ?? []).map(({ script }) => script)].join('')
  const quoted = written ? [wishes, ...(each ?? [])].flatMap(({ lines = [] }) => lines) : []
  const kept = (said: Wishes) => (quoted.length > 0 ? omit(said, ['lines']) : said)
  // The words on a picture were ordered too, and the music has the mood that the notes name.
  const untold = [
    ...new Set(quoted.filter((words) => !written.includes(words))),
    offerNotChosen(offer, theme),
    isVideo ? '' : (offer.price ?? ''),
  ].filter(Boolean)
  return {
    ...NOTHING,
    jobs: [isMore ? job : { ...job, ...(each && { each: each.map(kept) }) }],
    isMore,
    seconds,
    namesMedia: true,
    wishes: kept(wishes),
    prices: isVideo ? withPrice([], offer, undefined) : [],
    unread: [...unread.filter((words) => words !== order?.music), ...untold],
  }
}

/** A chat that changes an item of the Library has nothing else to speak of at first. */
const changedItem = ({ referenceAsset, photoProducts = [] }: TicketFile): Job[] =>
  referenceAsset && !referenceAsset.recreate
    ? [{ media: referenceAsset.media, count: 1, product: photoProducts.at(-1)?.product ?? null }]
    : []

/** What an order of the wizard or the Library has made. Nobody reads its lines as sentences. */
function madeToOrder({ referenceAsset, requests, plans }: TicketFile): Work[] {
  const isOrder = referenceAsset?.recreate || readBrief(requests[0]?.text ?? '')
  const plan = isOrder && plans.findLast(({ revision }) => revision === 1)
  return plan ? workOfPlan(plan) : []
}

const jobOf = ({ media, count, product }: Work): Job => ({ media, count, product })

/** Whether a request got a plan that makes something, or was asked about on the way there. */
const isPlanned = ({ plans, messages }: TicketFile, round: number) =>
  plans.some((plan) => plan.revision === round && workOfPlan(plan).length > 0) ||
  // Messages count rounds from 0.
  messages.some(({ revision, question }) => revision === round - 1 && question)

let last: { words: Words; asked: Asked } | undefined

/** The same words are asked for many times while their chat is planned and made. */
function readAgain(words: Words) {
  if (!last || !isDeepStrictEqual(last.words, words)) last = { words, asked: readRequests(words) }
  return last.asked
}

interface Words extends Pick<Shop, 'products' | 'house'> {
  /** What was there before the words. */
  before?: Job[]
  secondsBefore?: number | undefined
  texts: readonly string[]
  /** When each was written. Its products may have other names by now. */
  times?: readonly string[]
  /** Whether each got a plan that makes something. */
  planned?: readonly boolean[]
  /** Whether each changed the plan of the one before, also when that was run long ago. */
  notes?: readonly boolean[]
  /** Those that ask for the ads' numbers. */
  forFigures?: readonly string[]
  /** As many of the last requests add to each other, because their plan was never run. */
  open: number
  /** The one that came with a photo of its product. */
  besidePhoto?: string | undefined
  /** What its product is called. */
  called?: readonly NameTold[] | undefined
  /** Whether what no words name is one of the shop's products, whose films end with its price. */
  isListed?: boolean
  /** What was answered when several products may have been meant. */
  picked?: string | undefined
  /** An order with its notes, whose plan waits. */
  ordering?: Asked | undefined
  labels?: readonly string[]
}

/** Reads all requests of a chat, oldest first. "A bit shorter" still means the videos of the one before. */
export function readRequests({
  before: there = [],
  secondsBefore = USUAL_SECONDS,
  texts,
  times = [],
  planned = [],
  notes = [],
  forFigures = texts.filter((text) => asksForFigures(text)),
  products,
  house,
  open,
  besidePhoto,
  called = [],
  isListed = true,
  picked,
  ordering,
  labels = [],
}: Words): Asked {
  const start = ordering ?? { ...NOTHING, jobs: there, seconds: secondsBefore }
  const isOrder = (text: string, at: number) =>
    at >= texts.length - open && !forFigures.includes(text)
  const firstOpen = texts.findIndex(isOrder)
  const asked = texts.reduce<Asked>((before, text, at) => {
    const isOpen = firstOpen >= 0 && (at > firstOpen || ordering !== undefined)
    const goesOn = isOpen || notes[at] || THE_SAME.test(text)
    const { wishes, wordings, offer, prices } = goesOn ? before : NOTHING
    const seconds = wishes.seconds ?? before.seconds
    const time = times[at]
    const known = time ? calledAt(products, time) : products
    const said = withoutNames(ownWordsIn(besidesExample(text, labels), products), called, known)
    // "Fern & Ember" sells more than its fern.
    const ours = withoutHouse(said, house.name, products)
    // A product with the shop's very name is meant where no other is named.
    const isProduct =
      products.some(({ name }) => name === house.name) && productsNamed(ours, products).length === 0
    const own = isProduct ? said : ours
    const isOfPictures = before.jobs.every(({ media }) => media === 'image')
    const priceOf = (slug: string) => products.find((each) => each.slug === slug)?.price
    const isToldOnly =
      before.jobs.length > 0 &&
      before.jobs.every(({ product }) => (product ? !priceOf(product) : !isListed))
    const read = readRequest(own, {
      products: withAtHand(known, [picked, ...before.jobs.map(({ product }) => product)]),
      earlier: { jobs: before.jobs, isOpen, isPriceTold: isToldOnly },
      before: { seconds, lines: wishes.lines },
      isBesidePhoto: text === besidePhoto,
      told: [prices.at(-1)?.price, ...texts.slice(0, at).toReversed()],
    })
    const unclear = read.unread.filter((words) => TURNING.test(words.replace(LINK, '')))
    // "One more without the price" leaves that of the others.
    const isOfSome = priceless(read.jobs) > priceless(before.jobs)
    // Pictures, and films of what the shop has no price for, show only one that was told. "Not on the pictures"
    // would keep it on the film beside them.
    const isPriceOff =
      (isToldOnly
        ? isOfPictures ||
          !/\b(?:pictures|photos|images)\b|\b(?:of|on|in|from) the (?:\w+ )?one\b/i.test(text)
        : isOfPictures && (offer.price ?? offer.isPriceShown) !== undefined) &&
      refusesPrice(text) &&
      !isOfSome
    const isUnderstood =
      unclear.length === 0 &&
      (read.isSaid || isPriceOff || Object.keys({ ...read.wishes, ...read.offer }).length > 0)
    // What was refused belongs to no plan.
    if (!isUnderstood && (isOpen || unclear.length > 0))
      return { ...before, unclear, isUnderstood, namesMedia: false }
    const isPriced = Boolean(read.offer.price || read.offer.oldPrice || read.prices.length > 0)
    const isOfOthers = read.jobs.every(({ product }) =>
      before.jobs.every((job) => job.product !== product),
    )
    // "A picture of it too" shows the price that the chat has told before, unless it comes with a photo of its own.
    const isOfSame = goesOn || (!isOfOthers && text !== besidePhoto && !refusesPrice(text))
    const told = isOfSame ? before.prices : []
    const pricesLeft = isPriceOff ? [] : told
    // "The first “A”, the others “B”" writes each anew.
    const isApart = read.jobs.some(({ each = [] }) => each.some(({ lines }) => lines))
    const kept = read.wishes.lines && isApart ? [] : [...wordings, text]
    // "14 videos, one for each product" are one of the product that is asked for.
    const isOfTooMany = asksForTooMany(own, products)
    const wanted = read.jobs.reduce((sum, { count }) => sum + count, 0)
    // "For people who give gifts" was planned as a video, of which "make two" are two.
    const wantedJobs = read.jobs.length === 0 && planned[at] ? [USUAL_JOB] : read.jobs
    const isOfAll = isPriceOff || (read.offer.isPriceShown && !isOfSome)
    const jobs = isOfAll ? wantedJobs.map(pricedAlike) : wantedJobs
    return {
      ...read,
      jobs: isOfTooMany && wanted > COUNT_MAX ? jobs.map((job) => ({ ...job, count: 1 })) : jobs,
      unclear,
      isUnderstood,
      wishes: { ...wishes, ...read.wishes },
      wordings: read.wishes.lines || read.wishes.ending ? kept : wordings,
      offer: {
        ...offer,
        ...(isPriceOff && { price: undefined, oldPrice: undefined, isPriceShown: undefined }),
        ...(read.wishes.lines?.length === 0 && { isPriceShown: undefined }),
        ...read.offer,
      },
      prices: isPriced
        ? (read.prices.length > 0 ? read.prices : [{ ...read.offer, about: read.about }]).reduce(
            (all, said) => withPrice(all, said, said.about),
            told,
          )
        : pricesLeft,
      // The length of the mug's film says nothing of the lamp's.
      seconds: read.wishes.seconds ?? (isOfOthers && !goesOn ? USUAL_SECONDS : seconds),
      isNew: isNewWork(read, before.jobs) || (isOpen && before.isNew),
      isMore: read.isMore || (isOpen && before.isMore),
      isTooMany: isOfTooMany || read.jobs.some(({ count }) => count > COUNT_MAX),
      unread: isOpen ? [...before.unread, ...read.unread] : read.unread,
    }
  }, start)
  if (!asked.namesMedia && forFigures.includes(texts.at(-1) ?? '')) return { ...asked, jobs: [] }
  const jobs = asked.jobs.length > 0 ? asked.jobs : [USUAL_JOB]
  return { ...asked, jobs: jobs.map((job) => ({ ...job, count: Math.min(job.count, COUNT_MAX) })) }
}

/** How many are without a price while others have one. */
const priceless = (jobs: readonly Job[]) =>
  jobs.flatMap(({ each = [] }) => each).filter(({ price }) => price === '').length

const pricedAlike = (job: Job): Job =>
  job.each ? { ...job, each: job.each.map((own) => omit(own, ['price'])) } : job

/** The name of a thing may hold any words, and asks for none of them. */
export function withoutNames(text: string, told: readonly NameTold[], products: Products = []) {
  // "This mug" may be one that the shop lists, but not "this mug, called Dawn".
  const isListed = (name: string) =>
    told.length > 1
      ? products.some((product) => product.name.toLowerCase() === name.toLowerCase())
      : productsNamed(name, products).length > 0
  // "The name of the bag is Clara" holds "the bag".
  const all = told.map(({ words }) => words).toSorted((one, other) => other.length - one.length)
  // A picture of a candle says “Light a candle tonight” as it stands.
  const quotes = quotesIn(text).filter((quote) => !all.includes(quote))
  const pattern = String.raw`(?<![\p{L}\d])(?:${[...quotes, ...all].map(escaped).join('|')})(?![\p{L}\d])`
  return told.length === 0
    ? text
    : text.replace(new RegExp(pattern, 'giu'), (found) => {
        const name = told.find(({ words }) => words.toLowerCase() === found.toLowerCase())?.name
        if (!name) return found
        return isListed(name) ? name : '*'
      })
}

/** "The same for the lamp" keeps the words, the offer and the length of the mug. */
const THE_SAME =
  /\bsame(?: (?:\d|two|three|four))?(?: (?:video|film|clip|picture|ad|thing|one)s?)?(?:,? but)? (?:for|as|with|of)\b|\bdo the same\b/i

/** They turn the meaning of all other words. "Or 3 for £15" is a price, and "except it's $28 a month" corrects one. */
const TURNING =
  /\b(?:if|unless|whether|or(?! \d+ for \p{Sc}?\d)|except(?! (?:that )?it)|than|later|credits?|delete|cancel|stop|upload)\b/u

/** "The lamp should be brighter" names a product, and still means the video of it that is there. */
export const isNewWork = ({ isSaid, isMore, namesMedia, jobs }: SaidJobs, before: Job[]) =>
  isSaid && (isMore || namesMedia || !isDeepStrictEqual(jobs, before))

const FIGURES =
  /\b(?:how|numbers|figures|results|sales|revenue|spend|spent|orders|clicks|roas|report)\b/i

/**
 * "What did this cost?", "What does a change cost?" and "Why so expensive?" ask about the chat itself. "This
 * month" is a time.
 */
const OF_CHAT = new RegExp(
  String.raw`\b(?:this(?! (?:week|weekend|month|year|${MONTH}|\w+day)\b)|that|(?<!\bworth )it|changes? costs?)\b|^(?!.*\b(?:ads?|campaigns?|clicks?)\b).*\bexpensive\b`,
  'i',
)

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
