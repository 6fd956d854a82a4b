import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import type { RoundReading } from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { howTo } from '../assistant/how-to.ts'
import { ASKS_PRICE, priceAsked } from '../billing/answer-about-prices.ts'
import { refuse } from '../http/refuse.ts'
import { itemIdOf, secondsOf } from '../library/stored-item.ts'
import type { Present } from '../orders/present.ts'
import { withAtHand } from '../orders/product-callings.ts'
import { type Products, readNote, readRequest } from '../orders/read-request.ts'
import {
  leftOutOfNote,
  ordersNothing,
  whyFree,
  whyNotSold,
  whyUndone,
} from '../orders/why-undone.ts'
import { productsOf } from '../products/stored-product.ts'
import type { Store } from '../store/store.ts'
import { namesIn } from '../words/naming/names-in.ts'
import { versionNamed } from '../words/notes.ts'
import { isNewWork } from './life/after-request.ts'
import { takeOf } from './life/changing.ts'
import { isFinal } from './life/finishing.ts'
import {
  asksQuestion,
  asksWhenDone,
  changesNothing,
  replacesWork,
  startsOver,
} from './life/message-intent.ts'
import { bringsPhoto, withoutPhoto } from './life/photo-roles.ts'
import { UNLISTED } from './life/photographed.ts'
import { ordersBeside } from './meant/orders-beside.ts'
import { resultsMeant } from './meant/results-meant.ts'
import { spokenOf } from './meant/spoken-of.ts'
import { priceOf } from './price.ts'
import { jobsMadeBy } from './remove.ts'
import type { Shop } from './shop.ts'
import { namedBeside, presentItem } from './starting-point.ts'
import { isPlanning, freshPlan, planOfRun, type TicketFile } from './ticket-file.ts'
import { workOfPlan, workOfRun } from './work.ts'

/** "So it is 15 seconds?" and "You made it slower?" */
const ASKS_WHETHER =
  /\b(?:is|are|has|have|will|costs?|stays?|made|think)\b|\b(?:it|this|that)['’]s\b/i

/** "Cut to 10 seconds?" asks nothing that could be told. */
function tellsWish(text: string, products: Products) {
  const { wishes, unread } = readNote(text, products)
  const isAsking = beginsAsQuestion(text) || ASKS_WHETHER.test(text)
  return !isAsking && unread.length === 0 && Object.keys(wishes).length > 0
}

/** Words at a review are a question, an order for new work, or notes on the results. */
export function readRound(store: Store, file: TicketFile, words: string): RoundReading {
  const products = productsIn(store, file)
  const hasPhoto = bringsPhoto(words) && photoWaits(store, file)
  const plan = planOfRun(file)
  const planned = plan ? workOfPlan(plan) : []
  const text = hasPhoto ? withoutPhoto(words) : words
  const isAsked = asksQuestion(text) && !tellsWish(text, products)
  const runs = [file, ...jobsMadeBy(store, file)]
  if (isAsked || (!hasPhoto && leavesResults(runs, text, products))) {
    return { kind: 'explain' }
  }
  const work = workOfRun(file)
  const jobs = planned.map(({ media, count, product }) => ({
    media,
    count,
    product: product ?? UNLISTED,
  }))
  const made = jobs.map((job, at) => ({ ...job, id: `${at}` }))
  const { named, results, note } = resultsMeant(text, made, products)
  // "The mug is $20 instead of $28" leaves the lamp beside it alone.
  const isOfProduct = named.has('product') && results.length > 0 && replacesWork(text)
  const meant = jobs.filter((_, at) => !isOfProduct || results.some(({ id }) => id === `${at}`))
  // "The second one slower" orders no other one.
  const read = readRequest(note, {
    products,
    earlier: { jobs: meant, isOpen: false },
    before: { seconds: work?.seconds ?? 0 },
  })
  // "It's called Winter Candles" gives that name also where the shop lists such a thing.
  const isNamed = !read.namesMedia && !read.isMore && namesIn(text).called !== undefined
  const asked = { ...read, isNew: isNewWork(read, meant) }
  if (!startsOver(text) && (isNamed || !ordersBeside(asked, jobs))) return { kind: 'note' }
  // A new round gives up all results that wait, which are paid for. "The vase instead of the mug" and "instead
  // of the second one" leave the one beside it, and "tea instead of coffee" orders nothing.
  const isOfAll =
    !named.has('place') &&
    (read.namesMedia
      ? meant.length === jobs.length
      : new Set(jobs.map(({ product }) => product)).size === 1)
  const isThere = read.jobs.every(({ media, product }) =>
    jobs.some((job) => job.product === product && (job.media === media || !read.namesMedia)),
  )
  const isOrder =
    replacesWork(text) && !read.isMore && isOfAll && (!isThere || read.unread.length === 0)
  const isReplaced = startsOver(text) || isOrder
  const isKept = file.execution.status === 'waiting_review' && !isReplaced
  return { kind: isKept ? 'explain' : 'new_round' }
}

/** Whether somebody has a photo at hand that was not sent yet. The words are read before it comes. */
const photoWaits = (store: Store, { organizationId }: TicketFile) =>
  store
    .all('uploads')
    .some(
      (upload) =>
        upload.organizationId === organizationId &&
        upload.ticketId === null &&
        upload.file?.mime.startsWith('image/'),
    )

/** "Never mind", "Looks good", "Only the second one" and "Keep Look closer" change none of the results. */
function leavesResults(files: TicketFile[], text: string, products: Products) {
  if (changesNothing(text)) return true
  const made = files.flatMap(({ variants }) => variants)
  return !wantsEarlier(files, text) && ordersNothing(spokenOf(text, made).note, products)
}

/** "Use version 1" wants an earlier one. "Version 2 is good" may mean the second of two. */
const wantsEarlier = (files: TicketFile[], text: string) =>
  files
    .flatMap(({ variants }) => variants.flatMap(({ history }) => history))
    .some(({ version }) => version === Number(versionNamed(text)))

/** All that words about a chat may name: the shop's products, and one that only the chat knows. */
function productsIn(store: Store, file: TicketFile) {
  const { product = '', shown } = workOfRun(file) ?? {}
  const unlisted = product === null && shown ? [{ slug: UNLISTED, name: shown.name }] : []
  const plan = planOfRun(file)
  const made = plan ? workOfPlan(plan).map((work) => work.product) : []
  // A new shop lists its first product, whose photo the chat goes on with, under the same name.
  const listed = productsOf(store, file.organizationId).filter(
    ({ name }) => name !== unlisted[0]?.name,
  )
  return [...withAtHand(listed, made), ...unlisted]
}

/** In a chat with one finished video, notes are a change of that video. */
export function readChange(store: Store, file: TicketFile, text: string): RoundReading {
  const reading = readRound(store, file, text)
  const offer = changeOffer(store, file, text)
  if (reading.kind !== 'note' || !offer) return reading
  const { video, present, credits } = offer
  // "The second one" may have been left out, and "the picture" be one of an earlier round.
  const nth = file.variants.filter(isFinal).indexOf(video)
  const made = [{ ...video, nth, product: workOfRun(file)?.product }]
  const isMeant = resultsMeant(text, made, productsIn(store, file)).results.length > 0
  if (!isMeant || namedBeside(store, file, made, text).length > 0) return { kind: 'note' }
  // The planner says why it cannot be done, or what it leaves out. An offer tells no more than its price.
  if (whyNotSold(text, productsIn(store, file), present)) return reading
  return { kind: 'change', delivered: { variantId: video.id, credits } }
}

/** What a change of the finished video costs: as much as a new one of its length, but nothing for silence. */
export function changeOffer(store: Store, file: TicketFile, note: string) {
  const video = deliveredVideo(file)
  const work = workOfRun(file)
  if (!video || !work) return undefined
  const item = store.get('libraryItems', itemIdOf(video))
  const length = (item && secondsOf(item)) ?? work.seconds
  const products = productsIn(store, file)
  const changed = { ...work, count: 1, seconds: lengthAfter(note, length, products) }
  const present = item && presentItem(store, item, takeOf(item.concept, work)?.wishes)
  const credits = whyFree(note, products, present) ? 0 : priceOf([changed])
  return { video, present, length, credits }
}

/** "The 5-minute mask brighter" asks for no other length. */
const lengthAfter = (note: string, seconds: number, products: Products) =>
  readNote(note, products, { seconds }).wishes.seconds ?? seconds

/** Why nobody here can follow a note, or undefined for one that can be done. */
export const whyRefused = (store: Store, file: TicketFile, note: string, present?: Present) =>
  whyUndone(note, productsIn(store, file), present)

/** What a change leaves out of a note that can be done, if anything. */
export const leftOutOf = (store: Store, file: TicketFile, note: string, present?: Present) =>
  leftOutOfNote(note, productsIn(store, file), present)

/** Refuses notes that nobody here can follow, before anything is changed or charged. */
export function expectDoable(store: Store, file: TicketFile, note: string, present?: Present) {
  const why = whyNotSold(note, productsIn(store, file), present)
  if (why) refuse('CONFLICT', why, { cause: 'not_available' })
}

/** Refuses notes that make results longer than those that were paid for. */
export function expectPaid(
  paid: number,
  note: string,
  products: Products,
  wayOn = 'Ask for a new one.',
) {
  if (lengthAfter(note, paid, products) <= paid) return
  refuse('CONFLICT', `This has ${paid} seconds, and longer ones cost more. ${wayOn}`)
}

/** The finished video of a chat, if there is exactly one and nothing else is in progress. */
function deliveredVideo(file: TicketFile) {
  const { execution, jobs, variants } = file
  if (execution.status !== 'done' || jobs.length > 0) return undefined
  if (isPlanning(file) || freshPlan(file)) return undefined
  const videos = variants.filter(({ step, status }) => step === 'video' && status === 'approved')
  return videos.length === 1 ? videos[0] : undefined
}

const HOW_TO_REVIEW = 'Approve what you like, and tell me what to change on the rest.'

/** Answers words about the results that wait for a verdict. */
export function explain(files: TicketFile[], text: string, { products }: Shop) {
  if (!asksQuestion(text)) {
    return leavesResults(files, text, products)
      ? `Everything stays as it is. ${HOW_TO_REVIEW}`
      : 'First approve what waits here, or say what to change. Then ask for more, or do so in a new chat.'
  }
  if (ASKS_PRICE.test(text))
    return priceAsked(text) ?? 'This is paid for already, and so is what you change about it now.'
  if (asksWhenDone(text)) return `It waits for you. ${HOW_TO_REVIEW}`
  const way = howTo(text)
  if (way) return way.text
  const waiting = files.flatMap(({ variants }) => variants.filter(isPending))
  const lines = waiting.map(({ name, concept }) => `- **${name}**: ${concept ?? 'a new idea'}`)
  return lines.length > 0
    ? `Each one tries another first line:\n\n${lines.join('\n')}\n\n${HOW_TO_REVIEW}`
    : 'I write the first line, draw the key frames and stop for you before a video is made.'
}

const isPending = ({ status }: Variant) => status === 'pending'
