import { isDeepStrictEqual } from 'node:util'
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
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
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
  const { text } = latestRequest(file)
  if (ordered) {
    const noted = readOrderNotes(ordered, briefNotes(text), shop, themeOf(text))
    const type = unknownScene(text)
    // A studio picture may be what "Packshot" asks for, but not what "On a plate" or "Dog" does.
    const missing = readRequest(type, shop).unread.filter(
      (words) => words !== plainWords(type) || isPersonOrPlace(words),
    )
    return { ...noted, unread: [...missing, ...noted.unread] }
  }
  const following = file.referenceAsset?.recreate && workFromItem(file)
  if (following) return readOrderNotes(following, notesOnFollowed(file), shop)
  const order = openWizardOrder(file, shop)
  const chat = chatOf(file, shop)
  if (!order) return readAgain(chat)
  const [brief, ...changes] = chat.requests.slice(-openRequests(file).length)
  const noted = readOrderNotes(order, briefNotes(brief?.text ?? ''), shop)
  // The plan for the order has already said which of its notes cannot be followed.
  const start = { ...noted, isMore: false, wishes: omit(noted.wishes, ['seconds']), unread: [] }
  const asked = readAgain({ ...chat, start, requests: changes })
  // The scripts of an order are already written, so they cannot mention an offer that is added
  // later.
  const isWritten =
    order.media === 'video' &&
    asked.jobs.some((job) => keepsOrder(order, { ...job, product: job.product ?? order.product }))
  const untold = isWritten ? offerNotChosen(asked.offer, themeOf(brief?.text ?? '')) : ''
  return untold ? { ...asked, unread: [...asked.unread, untold] } : asked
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
  /** The idea of each video or picture in the plan that the request changes. */
  planned?: readonly string[]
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
      planned: isOpen ? ideasBefore(file, request, shop) : [],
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

/** The ideas of all videos and pictures in the plan that was waiting when a request arrived. */
function ideasBefore({ plans }: TicketFile, { revision }: { revision: number }, shop: Shop) {
  const waited = plans.findLast((plan) => plan.revision === revision - 1 && plan.change === null)
  return waited ? workOfPlan(waited).flatMap((work) => ideaTitlesOf(work, shop)) : []
}

/** Lets each video or picture keep its idea, unless the operator wants other ideas. */
function withIdeas(asked: Asked, { planned = [], text }: Sent): Asked {
  const all = asked.jobs.reduce((sum, { count }) => sum + count, 0)
  if (planned.length === 0 || planned.length !== all) return asked
  const left = wantsOtherIdea(text) ? planned.map(() => null) : [...planned]
  return { ...asked, jobs: asked.jobs.map((job) => ({ ...job, ideas: left.splice(0, job.count) })) }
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
    return withOneEach(applyRequest(withIdeas(before, request), said), request)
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
function namesOfChat(told: readonly NameTold[], products: Products): Products {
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
