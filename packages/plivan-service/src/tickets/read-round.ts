import type { RoundReading } from '@plivan/contract/records/ticket-actions.ts'
import { answerPriceOrBalance } from '../billing/answer-about-prices.ts'
import { refuse } from '../http/refuse.ts'
import { itemIdOf, secondsOf } from '../library/stored-item.ts'
import { withAtHand } from '../orders/product-callings.ts'
import { type Products, readNote, readRequest } from '../orders/read-request.ts'
import { ordersNothing, whyFree, whyNoPaidChange } from '../orders/why-impossible.ts'
import { productsOf } from '../products/stored-product.ts'
import { sentencesOf } from '../reading/sentences.ts'
import type { Store } from '../store/store.ts'
import { wantsOtherIdea } from '../words/intent.ts'
import { bringsPhoto } from '../words/picture-sent.ts'
import { asksSideQuestion, asksCost, textSays } from '../words/sayings.ts'
import { takeOf } from './life/changing.ts'
import { isFinal } from './life/finishing.ts'
import {
  asksQuestion,
  asksForMore,
  changesNothing,
  ordersBesideQuestion,
  replacesWork,
  startsOver,
  tellsWish,
} from './life/message-intent.ts'
import { ordersBeside } from './life/orders-beside-results.ts'
import { UNLISTED } from './life/photographed-product.ts'
import { answerAboutResults, ideasInWords } from './meant/answer-about-results.ts'
import { readResultNote } from './meant/read-result-note.ts'
import { resultsMeant } from './meant/results-meant.ts'
import { priceOf } from './price.ts'
import { jobsMadeBy } from './remove.ts'
import type { Shop } from './shop.ts'
import { earlierResultsNamed, presentItem } from './starting-point.ts'
import { isPlanning, freshPlan, planOfRun, type TicketFile } from './ticket-file.ts'
import { workOfPlan, workOfRun } from './work.ts'

/**
 * Classifies a message at a review: a question, an order for new work, or a note on the results.
 */
export function readRound(store: Store, file: TicketFile, text: string): RoundReading {
  const products = productsIn(store, file)
  const hasPhoto = bringsPhoto(text) && photoWaits(store, file)
  const isAsked =
    asksQuestion(text) && !tellsWish(text, products) && !ordersBesideQuestion(text, products)
  const runs = [file, ...jobsMadeBy(store, file)]
  if (isAsked || (!hasPhoto && leavesResults(runs, text, products))) return { kind: 'explain' }
  if (startsOver(text)) return { kind: 'new_round' }
  const plan = planOfRun(file)
  const made = (plan ? workOfPlan(plan) : []).map(({ media, count, product }, at) => ({
    id: `${at}`,
    media,
    count,
    product: product ?? UNLISTED,
  }))
  // "The second one slower" does not order another one.
  const { results, note } = resultsMeant(text, made, products)
  const read = readRequest(note, {
    products,
    earlier: { jobs: made, isOpen: false },
    before: { seconds: workOfRun(file)?.seconds ?? 0 },
  })
  if (!read.isSaid || !ordersBeside(read, made)) return { kind: 'note' }
  if (file.execution.status !== 'waiting_review') return { kind: 'new_round' }
  // "A different one" and "the finished video" mean the waiting results, unless the message asks
  // for more.
  const isThere = read.jobs.every(({ media, product, count }) =>
    made.some((job) => job.media === media && job.product === product && job.count >= count),
  )
  if (isThere && !asksForMore(text)) return { kind: 'note' }
  // A new round gives up all waiting results, which are paid for. "The vase instead of the mug"
  // does not give up the lamp.
  const isOfAll =
    results.length === made.length &&
    (read.namesMedia || new Set(made.map(({ product }) => product)).size === 1)
  return { kind: replacesWork(text) && !read.isMore && isOfAll ? 'new_round' : 'explain' }
}

/** Whether an uploaded photo is not in any chat yet. A message is read before its photo is sent. */
const photoWaits = (store: Store, { organizationId }: TicketFile) =>
  store
    .all('uploads')
    .some(
      (upload) =>
        upload.organizationId === organizationId &&
        upload.ticketId === null &&
        upload.file?.mime.startsWith('image/'),
    )

/**
 * Whether a message changes none of the results, such as "Never mind", "Looks good", "Only the
 * second one" and "Keep Look closer".
 */
function leavesResults(files: TicketFile[], text: string, products: Products) {
  if (changesNothing(text)) return true
  const made = files.flatMap(({ variants }) => variants)
  return ordersNothing(readResultNote(text, made).note, products)
}

/** The products that a message may name: those of the shop, and one that only the chat knows. */
export function productsIn(store: Store, file: TicketFile) {
  const { product = '', shown } = workOfRun(file) ?? {}
  const unlisted = product === null && shown ? [{ slug: UNLISTED, name: shown.name }] : []
  const plan = planOfRun(file)
  const made = plan ? workOfPlan(plan).map((work) => work.product) : []
  // In a new shop, the product on the chat's photo becomes the first listed one, with the same
  // name.
  const listed = productsOf(store, file.organizationId).filter(
    ({ name }) => name !== unlisted[0]?.name,
  )
  return [...withAtHand(listed, made), ...unlisted]
}

/**
 * Reads a message about finished results. In a chat with one finished video, a note is a change to
 * that video.
 */
export function readChange(store: Store, file: TicketFile, text: string): RoundReading {
  const reading = readRound(store, file, text)
  const offer = changeOffer(store, file, text)
  // A change keeps the idea, so the planner has to offer another one.
  if (reading.kind !== 'note' || !offer || wantsOtherIdea(text)) return reading
  const { video, present, credits } = offer
  // "The second one" may mean a result that was skipped, and "the picture" one of an earlier round.
  const nth = file.variants.filter(isFinal).indexOf(video)
  const made = [{ ...video, nth, product: workOfRun(file)?.product }]
  const isMeant = resultsMeant(text, made, productsIn(store, file)).results.length > 0
  if (!isMeant || earlierResultsNamed(store, file, made, text).length > 0) return { kind: 'note' }
  // The planner can explain what is impossible or left out. The offer of a change only shows its
  // price.
  if (whyNoPaidChange(text, productsIn(store, file), present)) return reading
  return { kind: 'change', delivered: { variantId: video.id, credits } }
}

/**
 * The price of a change to the finished video: that of a new one of its length, or nothing if the
 * note only removes the music.
 */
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

/** Refuses notes that make results longer than those that were paid for. */
export function expectPaid(
  paid: number,
  note: string,
  products: Products,
  wayOn = 'Ask for a new one.',
) {
  if (lengthAfter(note, paid, products) <= paid) return
  refuse('CONFLICT', `This is ${paid} seconds long, and longer ones cost more. ${wayOn}`)
}

/** The finished video of a chat, if there is exactly one and nothing else is in progress. */
function deliveredVideo(file: TicketFile) {
  const { execution, jobs, variants } = file
  if (execution.status !== 'done' || jobs.length > 0) return undefined
  if (isPlanning(file) || freshPlan(file)) return undefined
  const videos = variants.filter(({ step, status }) => step === 'video' && status === 'approved')
  return videos.length === 1 ? videos[0] : undefined
}

const HOW_TO_REVIEW =
  'Approve what you like, leave out what you do not, and tell me what to change on the rest.'

const aboutCredits = (question: string, { balance }: Shop) =>
  answerPriceOrBalance(question, balance()) ??
  'This is paid for already, and so is what you change about it now.'

/** Answers a question that comes with a change: "Brighter, please. Does that cost extra?" */
export function answerQuestionInNote(text: string, shop: Shop) {
  const question = sentencesOf(text).find(asksSideQuestion)
  if (!question) return undefined
  if (asksCost(question)) return aboutCredits(question, shop)
  return textSays('ofNext', question)
    ? 'The new version comes here once it is made.'
    : 'I cannot answer that here.'
}

/** Answers a message about the results that wait for a verdict. */
export function explain(files: TicketFile[], text: string, shop: Shop) {
  if (!asksQuestion(text)) {
    return leavesResults(files, text, shop.products)
      ? `Everything stays as it is. ${HOW_TO_REVIEW}`
      : 'First approve what waits here, or say what to change. Then ask for more, or do so in a new chat.'
  }
  const waiting = files.flatMap(({ variants }) =>
    variants.filter(({ status }) => status === 'pending'),
  )
  return answerAboutResults(text, {
    price: aboutCredits(text, shop),
    done: 'It waits for you.',
    ideas: `Each one tries another first line:\n\n${ideasInWords(waiting)}`,
    next: HOW_TO_REVIEW,
  })
}
