import { plainWords } from '@plivan/contract/plain-words.ts'
import {
  asksWhetherPossible,
  beginsAsQuestion,
  isQuestion,
  lastQuestion,
} from '@plivan/contract/reading/is-question.ts'
import { inQuotes } from '@plivan/contract/reading/sentence.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { howTo, redirectFromChat } from '../../assistant/how-to.ts'
import { answerPriceOrBalance, priceList } from '../../billing/answer-about-prices.ts'
import { isOtherLanguage, NO_LOGOS, NO_TEXTS } from '../../orders/limits.ts'
import { withAtHand } from '../../orders/product-callings.ts'
import { productsNamed } from '../../orders/product-names.ts'
import type { Products } from '../../orders/read-request.ts'
import { ordersNothing, whyFree, whyImpossible } from '../../orders/why-impossible.ts'
import { wishesInWords } from '../../orders/wishes-in-words.ts'
import { wizardOrder } from '../../orders/wizard-order.ts'
import { intentOf } from '../../words/intent.ts'
import { limitsNamed } from '../../words/limits.ts'
import { splitOffName } from '../../words/naming/split-off-name.ts'
import { refusedIn } from '../../words/refusals.ts'
import { asksSideQuestion, asksCost, textSays } from '../../words/sayings.ts'
import { isWord, means, sensesIn } from '../../words/senses.ts'
import { answerAboutResults, ideasInWords } from '../meant/answer-about-results.ts'
import { notesByResult } from '../meant/notes-by-result.ts'
import { costOfRun, priceOfPlan } from '../price.ts'
import type { Shop } from '../shop.ts'
import {
  editedResultName,
  isStoppedHalfway,
  latestRequest,
  openRequests,
  planBefore,
  planOfRun,
  type TicketFile,
} from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import type { Asked } from './apply-request.ts'
import { askedIn } from './asked-in.ts'
import { wantsOtherPlace } from './changing.ts'
import { resultsChangedNow, currentResultIn, resultsTakingPicture } from './editing.ts'
import { answerFiguresQuestion } from './figures.ts'
import {
  type EditedResult,
  finishedIn,
  isDelivered,
  resultsWithProducts,
  workOfResult,
} from './finished.ts'
import {
  changesNothing,
  givesUp,
  ordersBesideQuestion,
  replacesWork,
  startsOver,
} from './message-intent.ts'
import { hasOnlyEditsBefore, newestNotes, notesAbout, ordersNew } from './notes-on-results.ts'
import { nameInRequests, nameForPhoto, UNLISTED, unlistedProduct } from './photographed-product.ts'
import { nextSubject, refusesIdea } from './questions.ts'
import { isThere, wantedAds } from './wanted-ads.ts'
import { productsMeant } from './which-product.ts'

const WHAT_TO_SAY = 'Tell me what to make: videos or pictures, how many, and of which product.'
const FAILED = 'Press “Try again”, or tell me what else to make.'
const ALL_STAYS =
  'Everything stays as it is, and it cost nothing. Tell me whenever you want something else.'
const PLACE_COMES = 'You see the background once it is made, and can ask for another one then.'
const WHICH_ONE =
  'Nothing changes yet, and it cost nothing. Tell me of one that is ready here, such as “the first one brighter”.'
const WHOSE_PHOTO =
  'I cannot tell which product your photo shows. Send it again with “Use this photo for” and the name of one. Nothing changes yet, and it cost nothing.'
export const WAITS =
  'The plan stays as it is, and waits for “Approve and run”. Tell me what to change.'
const UNWANTED =
  'The plan costs nothing until you press “Approve and run”. If you no longer want it, press the three dots at the top and choose “Archive”.'

/**
 * Answers messages that order nothing, and requests for changes that cannot be made. Neither costs
 * anything.
 */
export function answerWithoutPlan(file: TicketFile, at: string, shop: Shop) {
  const { text, attachmentIds } = latestRequest(file)
  const asked = askedIn(file, shop)
  const unlisted = unlistedProduct(file, shop)
  const products = [
    // If one of several mugs has a finished result, "the mug" means that one.
    ...withAtHand(
      shop.products,
      resultsWithProducts(file).map(({ product }) => product),
    ),
    // If the shop lists a product of the same name, "the mug" would be ambiguous.
    ...(unlisted && productsNamed(unlisted.name, shop.products).length === 0
      ? [{ slug: UNLISTED, name: unlisted.name }]
      : []),
  ]
  if (shop.isPast || wizardOrder(file, shop) || refusesIdea(file, shop)) return undefined
  // "Post it on Instagram" with a photo asks for an ad with it.
  const elsewhere = attachmentIds.length === 0 ? redirectFromChat(text) : undefined
  const plan = planBefore(file)
  if (elsewhere) return plan ? `${elsewhere} ${WAITS}` : elsewhere
  const isRunKept = !plan && keepsStopped(file, asked)
  if (asked.jobs.length === 0) {
    // A plan for reading the figures would replace the waiting or latest work, so the answer needs
    // no plan.
    const isWorkThere = isRunKept || isDelivered(file) || (plan && workOfPlan(plan).length > 0)
    return isWorkThere ? answerFiguresQuestion(text, shop, at) : undefined
  }
  const question = questionIn(file, asked, products)
  const answer = question && answerToQuestion(file, question, products, shop)
  if (answer && !(answer === WHAT_TO_SAY && ordersBeside(file))) return answer
  const intent = intentOf(text)
  // Archiving a chat would hide its results too, so it is only suggested before the first run.
  const isUnwanted = intent === 'stop' || givesUp(text, products)
  if (plan && isUnwanted && file.execution.attempts === 0) return UNWANTED
  if (plan && intent === 'yes') return WAITS
  if (changesNothing(text))
    return plan ? WAITS : file.execution.status === 'idle' ? WHAT_TO_SAY : ALL_STAYS
  if (isRunKept) return nextStepHint(file)
  const notes = notesByResult(text, resultsWithProducts(file), shop.products)
  if (isDelivered(file) && notes.every(({ results }) => results.length === 0)) return WHICH_ONE
  // "And one of the mug" may fit two products, and then the operator is asked which one.
  if (nextSubject(file, shop) === 'product' && productsMeant(file, shop).length > 1)
    return undefined
  const edited = resultsChangedNow(file, shop)
  if (edited.length > 0) {
    const why = whyAllStay(file, edited, products, shop)
    return why && plan ? `${why} ${WAITS}` : why
  }
  const ads = wantedAds(file, shop)
  const [first, another] = ads
  // "One for Stories too" may ask for something that exists already.
  if (first?.repeats && ads.every((ad) => isThere(ad, file, shop))) {
    const wanted = wishesInWords({ ...asked.wishes, ...first.each?.[0] })
    return another
      ? `They are like that already (${wanted}), so you can use them there too. It cost nothing.`
      : `“${first.repeats.result.name}” is like that already (${wanted}), so you can use it there too. It cost nothing.`
  }
  // Further changes to finished results are not a new order.
  const isOrder = asked.isUnderstood && (!hasOnlyEditsBefore(file, shop) || ordersNew(file, shop))
  const isRenamed = plan && renamedNow(file, shop) !== undefined
  return isOrder || isRenamed ? undefined : answerToUnclear(file, asked, products)
}

/** The product that the newest words have renamed. */
function renamedNow(file: TicketFile, { products }: Shop) {
  const { createdAt } = latestRequest(file)
  return products.find(({ formerNames }) => formerNames?.at(-1)?.until === createdAt)
}

/**
 * Mentions a product's new name in an answer: "It's called the Moss teapot now" renames the shop's
 * product.
 */
export function withNewName(answer: string, file: TicketFile, at: string, shop: Shop) {
  const { text } = latestRequest(file)
  const renamed = renamedNow(file, shop)
  if (!renamed) return answer
  const told = `It is called “${renamed.name}” from now on. What is made keeps its name`
  const { note: rest } = splitOffName(text)
  const more = answerSideQuestion(rest, shop, at)
  if (!more && ordersNothing(rest, shop.products)) return `${told}, and it cost nothing.`
  return `${told}. ${more ?? answer}`
}

/** Answers a question about ads or prices before there is a plan. */
export const answerSideQuestion = (text: string, shop: Shop, at: string) =>
  answerFiguresQuestion(text, shop, at) ??
  answerPriceOrBalance(text, shop.balance()) ??
  (asksCost(text) ? priceList() : (howTo(text)?.text ?? redirectFromChat(text)))

/** The question that the newest words ask, if any. */
function questionIn(file: TicketFile, { jobs, isUnderstood }: Asked, products: Products) {
  const { text } = latestRequest(file)
  if (ordersBesideQuestion(text, products)) return undefined
  // "Can you make it brighter?" about a result is an order.
  if (!planBefore(file) && editedResultName(file) !== undefined) return undefined
  const isAboutNone = jobs.every(({ product }) => product === null)
  const question = (isAboutNone && lastQuestion(text)) || text
  const isAsking =
    beginsAsQuestion(question) ||
    (isAboutNone && asksWhetherPossible(text)) ||
    howTo(text) !== undefined ||
    (isQuestion(text) && (!isUnderstood || textSays('advice', text)))
  return isAsking ? question : undefined
}

/**
 * "Do you do pictures too? I need one for my page" orders one, and so does "Do you make videos?"
 * with a photo.
 */
function ordersBeside(file: TicketFile) {
  const { text, attachmentIds } = latestRequest(file)
  const namesMedia = sensesIn(text, []).some((sense) => means(sense, 'media'))
  return (attachmentIds.length > 0 && namesMedia) || textSays('thenNeeds', text)
}

function answerToQuestion(file: TicketFile, question: string, products: Products, shop: Shop) {
  const credits = answerPriceOrBalance(question, shop.balance(), products)
  const { text } = latestRequest(file)
  const plan = planBefore(file)
  // Such as "Do I have enough credits for this?"
  const isForPlan = plan && textSays('balance', question)
  if (credits) return isForPlan ? `${credits} ${aboutPlan(plan, text)}` : credits
  if (plan) return aboutPlan(plan, text)
  if (isDelivered(file)) return aboutFinished(file, text)
  return asksCost(text) ? `${priceList()} ${nextStepHint(file)}` : nextStepHint(file)
}

/** Answers unclear words. Undefined if the chat has a subject and can continue with it. */
function answerToUnclear(file: TicketFile, { unclear, jobs }: Asked, products: Products) {
  const { text, attachmentIds } = latestRequest(file)
  if (planBefore(file)) {
    const name = nameForPhoto(file)
    // A listed product keeps its name, whatever the thing on a photo is called.
    const isNamed = jobs.some(
      ({ product }) =>
        product === null || products.some((each) => each.slug === product && each.name === name),
    )
    if (attachmentIds.length > 0 || (name && isNamed)) return undefined
    const isVideo = jobs.some(({ media }) => media === 'video')
    const why = ordersNothing(text, products, isVideo) ? undefined : whyImpossible(text, products)
    return (
      (why && unsaidIn(file)) ?? why ?? (wantsOtherPlace(text) ? `${PLACE_COMES} ${WAITS}` : WAITS)
    )
  }
  if (unclear.length > 0) return `I cannot follow ${inQuotes(unclear, text)}. ${WHAT_TO_SAY}`
  const { logo, writing } = limitsNamed(text)
  if (logo || writing) return `${logo ? NO_LOGOS : NO_TEXTS} ${WHAT_TO_SAY}`
  const { status } = file.execution
  // "Ok" and "continue" do not repeat a run that was stopped or has failed.
  const isAnew = status === 'cancelled' ? startsOver(text) : status !== 'failed'
  if (!isSmallTalk(file) || (isAnew && hasSubject(file))) return undefined
  return isOtherLanguage(text)
    ? `I understand English only. ${nextStepHint(file)}`
    : nextStepHint(file)
}

/**
 * Answers "Leave the size out" if the plan's words do not mention the size. A photo may show it.
 */
function unsaidIn(file: TicketFile) {
  const [newest = '', ...before] = openRequests(file)
    .map(({ text }) => plainWords(text))
    .toReversed()
  const thing = refusedIn(newest)
  const plan = planBefore(file)
  if (!thing || !plan) return undefined
  const isTold = thing.split(' ').some((word) => before.join(' ').includes(word))
  const shown = workOfPlan(plan).flatMap(({ order }) =>
    // The plan does not contain the words of a ready film, so they may mention it.
    order
      ? [order.words, ...order.takes.flatMap(({ script, wishes }) => [script, wishes?.lines])]
      : thing,
  )
  return (isTold || textSays('mustSay', newest)) && !plainWords(shown.join(' ')).includes(thing)
    ? `Nothing in it says “${thing}”. ${WAITS}`
    : undefined
}

/** Tells an operator who has ordered nothing how to continue. */
function nextStepHint({ execution }: TicketFile) {
  const { status, creditsReturned } = execution
  if (status !== 'cancelled') return status === 'failed' ? FAILED : WHAT_TO_SAY
  // The credits of a stopped run are returned when its chat is archived.
  const why = creditsReturned
    ? `which takes **${creditsReturned} credits** again`
    : 'so that you get what is already paid for here'
  return `First press “Continue”, ${why}. Then change it. Ask for more after that, or in a new chat.`
}

/** Why none of the results can be changed as asked, or undefined if one of them can. */
function whyAllStay(file: TicketFile, edited: EditedResult[], products: Products, shop: Shop) {
  const notes = newestNotes(file, shop)
  const shown = edited.filter((each) => notesAbout(file, each, notes).some(({ photo }) => photo))
  if (new Set(shown.map((each) => workOfResult(each)?.product)).size > 1) return WHOSE_PHOTO
  if (resultsTakingPicture(file, edited, shop).length > 0) return undefined
  const [why, ...others] = edited.map((result) => {
    const [{ note } = { note: latestRequest(file).text }] = notesAbout(file, result, notes)
    const present = currentResultIn(file, result, shop)
    return whyImpossible(note, products, present) ?? whyFree(note, products, present)
  })
  return others.every(Boolean) ? why : undefined
}

/** Whether a stopped run should be kept, because the run of a new plan would replace it. */
function keepsStopped(file: TicketFile, { isMore = false, namesMedia, jobs }: Asked) {
  if (file.execution.status !== 'cancelled') return false
  // In "Tea instead of coffee", the word "instead" does not replace the run.
  const plan = planOfRun(file)
  const made = plan ? workOfPlan(plan).map(({ product }) => product) : []
  const isOther = jobs.some(({ product }) => !made.includes(product))
  const replaces = namesMedia || isOther ? replacesWork : startsOver
  return (
    (isMore || isStoppedHalfway(file)) && !openRequests(file).some(({ text }) => replaces(text))
  )
}

/** A longer text counts as a description of the ad. */
const TALK_MAX = 60

/**
 * An operator who picks a product in the message box wants an ad of it, even without writing
 * anything.
 */
const PICKS_PRODUCT = /^Product: /m

/** "Hello" and "thanks" ask for nothing, unlike "an ad" and "something nice". */
function isSmallTalk(file: TicketFile) {
  const { text, attachmentIds } = latestRequest(file)
  if (attachmentIds.length > 0 || text.length >= TALK_MAX || PICKS_PRODUCT.test(text)) return false
  return !sensesIn(text, []).some(
    (sense) => means(sense, 'media') || isWord(sense, 'make', 'something', 'anything'),
  )
}

/** Whether a chat is about something, whatever its newest words say. */
const hasSubject = (file: TicketFile) =>
  file.labels.length > 0 || file.referenceAsset || nameInRequests(file)

function aboutPlan(plan: Plan, text: string) {
  if (asksCost(text)) return `This plan takes **${priceOfPlan(plan)} credits**. ${WAITS}`
  if (!asksSideQuestion(text)) return WAITS
  // Matches "Is it ready?" and "how long will it take?", but not "when does my trial end?"
  return textSays('ofNext', text)
    ? `This plan has not started yet, so I cannot say how long it takes. ${WAITS}`
    : `I cannot answer that here. ${WAITS}`
}

const aboutFinished = (file: TicketFile, text: string) =>
  answerAboutResults(text, {
    price: `This took **${costOfRun(file)} credits**. A change takes as much as a new one like it.`,
    done: 'It is done.',
    ideas: `This is the thought behind it:\n\n${ideasInWords(finishedIn(file))}`,
    next: 'Tell me what to change.',
  })
