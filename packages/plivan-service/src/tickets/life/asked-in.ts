import { isDeepStrictEqual } from 'node:util'
import { isSameMoney } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { withoutExample } from '../../orders/example-builds.ts'
import { type Job, USUAL_JOB } from '../../orders/job.ts'
import { omit } from '../../orders/order.ts'
import { withNamesAt, NOT_LISTED } from '../../orders/product-callings.ts'
import { productsNamed, pickProduct } from '../../orders/product-names.ts'
import { withoutHouse } from '../../orders/quotes.ts'
import {
  briefNotes,
  ownWordsIn,
  readBrief,
  themeOf,
  unknownScene,
} from '../../orders/read-brief.ts'
import { type Products, readRequest } from '../../orders/read-request.ts'
import { keepsOrder, openWizardOrder, wizardOrder } from '../../orders/wizard-order.ts'
import { wantsOtherIdea } from '../../words/intent.ts'
import { isPersonOrPlace } from '../../words/limits.ts'
import type { NameTold } from '../../words/naming/own-name.ts'
import { jobsOf, rowsOf } from '../../words/rows/row.ts'
import { priceAt, type Shop } from '../shop.ts'
import { latestRequest, openItem, openRequests, type TicketFile } from '../ticket-file.ts'
import { type Work, workOfPlan } from '../work.ts'
import { applyRequest, type Asked, NOTHING, type Written } from './apply-request.ts'
import { asksForFigures } from './asks-for-figures.ts'
import { ideaTitlesOf } from './material.ts'
import { photographedProduct } from './photographed-product.ts'
import { readOrderNotes, offerNotChosen } from './read-order-notes.ts'
import { notesOnFollowed, workFromItem } from './work-from-item.ts'

/** Reads everything that a chat asks for, after all its messages. */
export function askedIn(file: TicketFile, shop: Shop): Asked {
  const ordered = wizardOrder(file, shop)
  if (ordered) return readOwnWords(ordered, latestRequest(file).text, shop)
  const following = file.referenceAsset?.recreate && workFromItem(file)
  if (following) return readOrderNotes(following, notesOnFollowed(file), shop)
  const order = openWizardOrder(file, shop)
  const chat = chatOf(file, shop)
  // Later messages add to the ordered videos, whose number and length only the first one knows.
  if (openItem(file)?.recreate) {
    const start = askedIn({ ...file, requests: file.requests.slice(0, 1) }, shop)
    return readAgain({ ...chat, start, requests: chat.requests.slice(1) })
  }
  if (!order) return readAgain(chat)
  const [brief, ...changes] = chat.requests.slice(-openRequests(file).length)
  const noted = readOwnWords(order, brief?.text ?? '', shop)
  const start = { ...noted, isMore: false, wishes: omit(noted.wishes, ['seconds']) }
  const asked = readAgain({ ...chat, start, requests: changes })
  // The scripts of an order are already written, so they cannot mention an offer that is added
  // later.
  const isWritten =
    order.media === 'video' &&
    asked.jobs.some((job) => keepsOrder(order, { ...job, product: job.product ?? order.product }))
  const untold = isWritten ? offerNotChosen(asked.offer, themeOf(brief?.text ?? '')) : ''
  return untold ? { ...asked, unread: [...asked.unread, untold] } : asked
}

/** Reads what the operator has written in an order: its notes, and a picture type of their own. */
function readOwnWords(order: Work, brief: string, shop: Shop): Asked {
  const noted = readOrderNotes(order, briefNotes(brief), shop, themeOf(brief))
  const type = unknownScene(brief)
  // A studio picture may be what "Packshot" asks for, but not what "On a plate", "Dog" or "Garden
  // table" does.
  const missing = readRequest(type, shop).unread.filter(
    (words) => words !== plainWords(type) || [words, ...words.split(' ')].some(isPersonOrPlace),
  )
  return { ...noted, unread: [...missing, ...noted.unread] }
}

/** Everything about a chat that is needed to read its requests. */
interface Chat extends Pick<Shop, 'products' | 'house'> {
  /** The state before these requests. */
  start?: Asked
  /** Oldest first. */
  requests: readonly Sent[]
  /** The names that the chat gives to the product on a photo. */
  called?: readonly NameTold[] | undefined
  isListed?: boolean
  picked?: string | undefined
  labels?: readonly string[]
}

interface Sent extends Written {
  /** When the request was sent. Products may have been renamed since. */
  createdAt?: string
  /** Whether the request asks for the ads' numbers. */
  isForFigures: boolean
  /** The product that the previous request was planned for, if there is only one. */
  about?: string | undefined
  /** The product that the operator has chosen for the chat since the previous round. */
  chosen?: string | undefined
  /** What the plan that the request changes would make, with the idea of each video or picture. */
  planned?: readonly Job[]
  /** The answer to the question of which product is meant. */
  answered?: Json | undefined
}

function chatOf(file: TicketFile, shop: Shop): Chat {
  const open = openRequests(file)
  const isForFigures = ({ text }: { text: string }) => asksForFigures(text, shop.campaigns)
  const firstOrder = open.findIndex((request) => !isForFigures(request))
  const shown = photographedProduct(file)
  const { product } = latestRequest(file).answers
  const told = typeof product === 'string' ? product : ''
  const picked = shop.product(told)?.slug ?? pickProduct(told, shop.products)
  const made = open[0] === file.requests[0] ? [] : madeToOrder(file)
  // "The same for my vase" asks for one more like the last, but of another product.
  const likeThat = file.like && [{ ...jobOf(file.like), count: 1, product: null }]
  const requests = file.requests.map((request, at) => {
    const isOpen = firstOrder >= 0 && open.indexOf(request) > firstOrder
    return {
      text: request.text,
      createdAt: request.createdAt,
      isOpen,
      ...productsSince(file, file.requests[at - 1]),
      // "The mug" orders one, also if the mug was just chosen.
      ...(productsNamed(request.text, shop.products).length > 0 && { chosen: undefined }),
      planned: isOpen ? jobsBefore(file, request, shop) : [],
      answered: request.answers.product,
      isNote: file.requests[at - 1]?.analysisState === 'superseded',
      isPlanned: isPlanned(file, request.revision),
      isBesidePhoto: request.text === shown?.request,
      isForFigures: open.includes(request) && isForFigures(request),
    }
  })
  return {
    products: shop.products,
    house: shop.house,
    start: {
      ...NOTHING,
      jobs: likeThat ?? (made.length > 0 ? made.map(jobOf) : changedItem(file)),
      seconds: (file.like ?? made[0])?.seconds ?? NOTHING.seconds,
    },
    requests: made.length > 0 ? requests.slice(1) : requests,
    called: shown?.told,
    isListed: !shown || Boolean(picked ?? file.photoProducts?.length),
    picked,
    labels: file.labels,
  }
}

/** All videos and pictures in the plan that was waiting when a request arrived. */
function jobsBefore({ plans }: TicketFile, { revision }: { revision: number }, shop: Shop): Job[] {
  const waited = plans.findLast((plan) => plan.revision === revision - 1 && plan.change === null)
  const work = waited ? workOfPlan(waited) : []
  // The product on a photo joins the shop after its first plan, so that plan has no slug for it.
  const slugOf = ({ product, shown }: Work) =>
    product ?? shop.products.find(({ photo }) => photo && photo === shown?.photo)?.slug ?? null
  return work.map((each) => ({
    ...jobOf(each),
    product: slugOf(each),
    ideas: ideaTitlesOf(each, shop),
  }))
}

/** What became known about the chat's product after a request. */
function productsSince(
  { plans, messages }: TicketFile,
  before?: TicketFile['requests'][number],
): Pick<Sent, 'about' | 'chosen'> {
  // If the chat has begun anew since, its earlier requests have no text.
  if (!before?.text) return {}
  const { revision, analysisState, createdAt } = before
  const plan = plans.findLast((each) => each.revision === revision && each.change === null)
  const [only, another] = new Set(plan && workOfPlan(plan).map(({ product }) => product))
  const about = another === undefined ? (only ?? undefined) : undefined
  // A choice that is made while a plan waits is for that plan alone.
  if (analysisState === 'superseded') return { about }
  const choice = messages.findLast(
    (message) =>
      message.productChange &&
      // Messages count rounds from 0.
      message.revision === revision - 1 &&
      message.createdAt > createdAt,
  )?.productChange
  // One of several products may be on a photo, and the others stay as they are.
  return { about, chosen: choice?.key && !about ? undefined : choice?.product }
}

/**
 * Fills in the product that earlier requests were about without naming it. "One more" shows the one
 * that was chosen since.
 */
const withProduct = (asked: Asked, { about, chosen }: Sent): Asked => ({
  ...asked,
  jobs: asked.jobs.map((job) => ({ ...job, product: chosen ?? job.product ?? about ?? null })),
  prices: asked.prices.map((price) => ({ ...price, about: price.about ?? about })),
})

/** Replaces the prices that a chat gives with those that the shop has changed since. */
function withShopPrices(asked: Asked, products: Chat['products'], since: string): Asked {
  const shown = new Set(asked.jobs.map(({ product }) => product))
  const [only] = shown.size === 1 ? shown : []
  const prices = asked.prices.map((told) => {
    const product = products.find(({ slug }) => slug === (told.about ?? only))
    if (!told.price || !product?.price || priceAt(product, since) === product.price) return told
    // "Was $118, now $49" stays when the shop's price becomes $49 too.
    const isSame = isSameMoney(product.price, told.price)
    return isSame ? told : { about: product.slug, price: product.price }
  })
  return { ...asked, prices }
}

/**
 * Continues with the ads of the waiting plan. It may have left out one that the operator has
 * already. Each keeps its idea, unless the operator wants other ideas.
 */
function withPlanned(asked: Asked, { planned = [], text }: Sent): Asked {
  const ads = rowsOf(planned)
  if (ads.length === 0) return asked
  const before = rowsOf(asked.jobs)
  const rows = ads.map((ad, at) => ({
    ...ad,
    own: (before.length === ads.length && before[at]?.own) || {},
    ...(wantsOtherIdea(text) && { idea: null }),
  }))
  return { ...asked, jobs: jobsOf(rows) }
}

/** Splits an ad for several products into one for each that the operator has chosen since. */
function withOneEach(asked: Asked, { answered }: Sent): Asked {
  const products = asked.together.filter(
    (slug) => Array.isArray(answered) && answered.includes(slug),
  )
  if (products.length === 0) return asked
  const jobs = asked.jobs.flatMap((job) =>
    job.product === null ? products.map((product) => ({ ...job, count: 1, product })) : job,
  )
  return { ...asked, jobs }
}

/** The Library item that a chat changes, which its first request is about. */
const changedItem = ({ referenceAsset, photoProducts = [] }: TicketFile): Job[] =>
  referenceAsset && !referenceAsset.recreate
    ? [{ media: referenceAsset.media, count: 1, product: photoProducts.at(-1)?.product ?? null }]
    : []

/** The work of an order from the wizard or the Library. Its lines must not be read as sentences. */
function madeToOrder({ referenceAsset, requests, plans }: TicketFile): Work[] {
  const isOrder = referenceAsset?.recreate || readBrief(requests[0]?.text ?? '')
  const plan = isOrder && plans.findLast(({ revision }) => revision === 1)
  return plan ? workOfPlan(plan) : []
}

const jobOf = ({ media, count, product }: Work): Job => ({ media, count, product })

/** Whether a request led to a plan that makes something, or to a question. */
const isPlanned = ({ plans, messages }: TicketFile, round: number) =>
  plans.some((plan) => plan.revision === round && workOfPlan(plan).length > 0) ||
  // Messages count rounds from 0.
  messages.some(({ revision, question }) => revision === round - 1 && question)

let last: { chat: Chat; asked: Asked } | undefined

/** Caches the last reading, because the same requests are read many times in a row. */
function readAgain(chat: Chat) {
  if (!last || !isDeepStrictEqual(last.chat, chat)) last = { chat, asked: readRequests(chat) }
  return last.asked
}

/** Reads all requests of a chat, one after the other. */
export function readRequests(chat: Chat): Asked {
  const { start = NOTHING, requests, called = [], isListed = true, picked } = chat
  const asked = requests.reduce<Asked>((before, request, at) => {
    const { createdAt } = request
    const products = createdAt ? withNamesAt(chat.products, createdAt) : chat.products
    const earlier = requests.slice(0, at).map(({ text }) => text)
    const said = {
      ...request,
      own: ownWordsOf(request.text, products, chat),
      products,
      names: namesOfChat(called, products),
      isListed,
      picked,
      earlier: earlier.toReversed(),
    }
    const known = withProduct(withPlanned(before, request), request)
    const told = withOneEach(applyRequest(known, said), request)
    return createdAt ? withShopPrices(told, chat.products, createdAt) : told
  }, start)
  if (!asked.namesMedia && requests.at(-1)?.isForFigures) return { ...asked, jobs: [] }
  return asked.jobs.length > 0 ? asked : { ...asked, jobs: [USUAL_JOB] }
}

/** The operator's own words in a request, with "us" for the shop's name. */
function ownWordsOf(text: string, products: Chat['products'], { house, labels = [] }: Chat) {
  const said = ownWordsIn(withoutExample(text, labels), products)
  // The name "Fern & Ember" does not ask for a fern.
  return withoutHouse(said, house.name, products)
}

/**
 * All names that a chat gives to the thing on its photo. Each name is read as one product, because
 * its words ask for nothing. "This mug" may be one that the shop lists, but not "this mug, called
 * Dawn".
 */
export function namesOfChat(told: readonly NameTold[], products: Products): Products {
  const listed = told.flatMap(
    ({ name }) =>
      products.find((product) => product.name.toLowerCase() === name.toLowerCase())?.slug ?? [],
  )
  const [only, ...others] = told
  const mayBeListed = only && others.length === 0 && productsNamed(only.name, products).length > 0
  if (mayBeListed && listed.length === 0) return []
  const slug = listed.at(-1) ?? NOT_LISTED
  return told.map(({ words }) => ({ slug, name: words }))
}
