import { isDeepStrictEqual } from 'node:util'
import type { Answer, Message } from '@plivan/contract/records/message.ts'
import type { Plan } from '@plivan/contract/records/plan.ts'
import { type AnalysisState, planningAtMetaLimit } from '@plivan/contract/records/request.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { intentOf } from '../../words/intent.ts'
import { TAKEN_BACK, withoutTakenBack } from '../../words/without-taken-back.ts'
import type { Shop } from '../shop.ts'
import {
  editedResultName,
  latestRequest,
  freshPlan,
  isPlanning,
  openQuote,
  planBefore,
  type TicketFile,
  withMessage,
  withRequest,
  withRun,
} from '../ticket-file.ts'
import { paramsOf, type Work, workOfPlan } from '../work.ts'
import { answerSideQuestion, answerWithoutPlan, WAITS, withNewName } from './answer-without-plan.ts'
import { callsBefore } from './calls.ts'
import { changedResults } from './editing.ts'
import { answerFiguresQuestion } from './figures.ts'
import { resultsMeantIn } from './finished.ts'
import { plain } from './finishing.ts'
import { ideasFor } from './material.ts'
import { ordersBesideResults, withRequestAlone } from './orders-beside-results.ts'
import { productPhoto, withLogoSent, withPhotoRoles } from './photo-roles.ts'
import { type Planned, planFor } from './plan.ts'
import { nextSubject, questionAbout, refusesIdea } from './questions.ts'
import { startAtUnlistedProduct } from './start-at-unlisted-product.ts'
import { runNews, type Turn, turn } from './turn.ts'
import { productIn } from './which-product.ts'

const readingNews = { type: 'analysis.wait_moved', message: 'Reading what you asked for' } as const

export const readRequestNow = (file: TicketFile, at: string): Turn =>
  turn(withRequest(file, at, { analysisState: 'analysing', analysisWait: null }), readingNews)

/** Answers a question, asks for what is missing, or proposes a plan. */
export function askOrPropose(sent: TicketFile, at: string, shop: Shop): Turn {
  const isPictured = shop.product(productIn(sent, shop))?.photo ?? productPhoto(sent)
  const isChange = sent.requests.length > 1 || editedResultName(sent) !== undefined
  // In a new order, the photo may show another product. It is taken for the logo only if the shop
  // has no logo yet.
  const mayBeLogo = isPictured && (!shop.house.logo || isChange)
  const file = mayBeLogo ? withLogoSent(sent) : sent
  const heard = startAtUnlistedProduct(file, shop)
  const words = answerWithoutPlan(heard, at, shop)
  if (words) return reply(file, at, withNewName(words, file, at, shop))
  const subject = nextSubject(heard, shop)
  if (!subject) return propose(file, at, shop)
  const question = questionAbout(subject, heard, shop)
  const calls = callsBefore(heard, shop)
  const asked = withMessage(file, at, { role: 'agent', text: null, question, calls })
  return turn(withRequest(asked, at, { analysisState: 'waiting_input' }), {
    type: 'agent.asked',
    message: question.text,
  })
}

/** Answers without a new plan. A plan that waits for approval keeps waiting. */
function reply(file: TicketFile, at: string, words: string): Turn {
  // Keeps the photo that was sent with a question, for an order that may follow.
  const kept = file.plans.length > 0 ? file : withPhotoRoles(file, latestRequest(file).answers)
  const told = withMessage({ ...kept, autoExecute: false }, at, { role: 'agent', text: words })
  return turn(withKeptPlan(withRequest(told, at, { analysisState: 'ready' })), {
    type: 'agent.replied',
    message: words,
  })
}

/** Lets the plan that was to be changed wait for approval again. */
function withKeptPlan(file: TicketFile): TicketFile {
  const kept = file.plans.at(-1)
  if (kept?.status !== 'superseded') return file
  const plan = { ...kept, requestId: latestRequest(file).id, status: 'proposed' as const }
  return { ...file, plans: [...file.plans.slice(0, -1), plan] }
}

function propose(asked: TicketFile, at: string, shop: Shop): Turn {
  const file = withPhotoRoles(asked, latestRequest(asked).answers)
  const next = planFor(startAtUnlistedProduct(file, shop), at, shop)
  const waiting = planBefore(file)
  // "My daughter makes these mugs" asks for nothing that the waiting plan lacks.
  const isSame =
    waiting && isDeepStrictEqual(comparableWork(next.plan, shop), comparableWork(waiting, shop))
  return isSame && next.isWhole ? reply(file, at, WAITS) : withPlan(file, next, shop)
}

function withPlan(file: TicketFile, { plan, isWhole, isAgain }: Planned, shop: Shop): Turn {
  const at = plan.createdAt
  const [work] = workOfPlan(plan)
  const ready = withRequest(file, at, { analysisState: 'ready', analysisRevision: plan.revision })
  return turn(
    {
      ...ready,
      plans: [...file.plans.map(replaced), plan],
      isWhole: isWhole && !isAgain,
      planApprovedAt: null,
      laterAt: null,
      kind: work ? 'agent' : 'meta_insights',
      ...(work && { photoProducts: withProduct(file, at, work, shop) }),
      params: work ? paramsOf(work) : {},
    },
    { type: 'plan.proposed', message: `The plan is ready: ${plan.title}` },
  )
}

const CHANGED = 'Your product has changed since, so here is a new plan. It cost nothing.'

/**
 * Updates the waiting plan to the products as they are now, and says so in `words`. Returns
 * undefined if that changes nothing.
 */
export function planWithChanges(
  file: TicketFile,
  before: Plan,
  at: string,
  shop: Shop,
  words = CHANGED,
): Turn | undefined {
  const plans = file.plans.filter((plan) => plan !== before)
  // Leaves out later requests such as "What does it cost?", which did not change the plan.
  const requests = file.requests.filter(({ createdAt }) => createdAt <= before.createdAt)
  const then = { ...file, plans, requests }
  const { id, requestId, revision } = before
  const { idea: told } = latestRequest(then).answers
  // After an earlier change, the idea may only be the name of the first take.
  const picked = workOfPlan(before)
    .flatMap(({ idea, order }) => [idea, order?.takes[0]?.name])
    .find((idea) => idea === told)
  const planned = planFor(startAtUnlistedProduct(then, shop), at, shop, picked)
  const plan = { ...planned.plan, id: `${id}-anew`, requestId, revision }
  if (isDeepStrictEqual(comparableWork(plan, shop), comparableWork(before, shop))) return undefined
  const changed = withMessage({ ...file, plans }, at, { role: 'agent', text: words })
  return withPlan(changed, { ...planned, plan }, shop)
}

/**
 * The parts of a plan that the operator can see. A picture shows its price only in its words. The
 * look is left out, because it depends on what else was made since.
 */
const comparableWork = (plan: Plan, shop: Shop) =>
  workOfPlan(plan).map((work) =>
    // A plan that was read from the disk has lost its undefined values.
    plain({
      ...work,
      // Plans from earlier versions do not list their ideas.
      ideas: ideasFor(work, shop).map(({ title }) => title),
      order: { ...work.order, look: undefined },
      shown: { ...work.shown, ...(work.media === 'image' && { price: '' }) },
    }),
  )

const superseded = (plan: Plan): Plan => ({ ...plan, status: 'superseded' })

/** A plan that still waits for approval is superseded by the next one. */
const replaced = (plan: Plan) => (plan.status === 'proposed' ? superseded(plan) : plan)

/** Remembers the chat's product, so that the operator need not name it again. */
function withProduct(
  { messages, photoProducts = [] }: TicketFile,
  at: string,
  { product: slug, shown }: Work,
  shop: Shop,
) {
  const product = shop.product(slug)
  if (!product) return photoProducts
  const productName = product.name
  const known = photoProducts.map((each) =>
    each.product === slug ? { ...each, productName } : each,
  )
  const photos = messages.flatMap(({ attachments }) => attachments)
  const { key = null } = photos.find(({ url }) => nameInAddress(url) === shown?.photo) ?? {}
  const last = known.at(-1)
  if (last?.product === slug && (key === null || last.key === key)) return known
  const entry = { key, number: null, product: product.slug, productName, at }
  return [...known.filter((each) => each.key !== null && each.key !== key), entry]
}

/** The operator's answer. `told` holds it by subject, for the planner. */
export interface Reply extends Pick<Message, 'attachments' | 'attachmentIds'> {
  answer: Answer
  text: string | null
  told: JsonObject
  /** What else the answer asks for. The planner reads it with the request. */
  more?: string
}

export function takeAnswer(file: TicketFile, at: string, reply: Reply): Turn {
  const { answer, text, attachments, attachmentIds, told, more } = reply
  const said = withMessage(file, at, { role: 'user', text, answer, attachments, attachmentIds })
  if (file.execution.status === 'waiting_input') {
    const going = withRun(said, { status: 'running' })
    return turn(going, runNews(going, 'execution.started', 'The work goes on'))
  }
  const request = latestRequest(file)
  // The message box adds lines such as "Product: Mug (slug mug)", which must not run into the new
  // words.
  const apart = /\n|^Product: /.test(request.text) ? '\n' : '. '
  const change = {
    answers: { ...request.answers, ...told },
    ...(more && { text: request.text + apart + more }),
  }
  return turn(
    withRequest(said, at, { analysisState: 'analysing', ...change }),
    { type: 'message.sent', message: 'You answered' },
    readingNews,
  )
}

export function approve(file: TicketFile, at: string, userId: string | null): TicketFile {
  const plan = freshPlan(file)
  if (!plan) return file
  const approved = {
    ...plan,
    status: 'approved' as const,
    approvedAt: at,
    approvedByUserId: userId,
  }
  return {
    ...file,
    plans: [...file.plans.slice(0, -1), approved],
    planApprovedAt: at,
    laterAt: null,
  }
}

interface Saying {
  said: Partial<Message>
  told?: JsonObject
}

/** Takes a new message, even while the planner is still reading the previous one. */
export function followUp(file: TicketFile, at: string, saying: Saying, shop: Shop): Turn {
  const { said } = saying
  // Hides what the operator took back from the planner. The thread still shows it.
  const text = withoutTakenBack(said.text ?? '')
  const start = (before: TicketFile) => startRequest(before, at, { ...saying, text }, shop)
  // A stopped request does not come back. "Never mind" stops the one that is still being read.
  const isStopped = latestRequest(file).analysisState === 'cancelled'
  if (isStopped || (isBeingRead(file) && intentOf(text) === 'stop')) {
    return start(withoutChange(file))
  }
  if (!isBeingRead(file)) return start(file)
  const read = askOrPropose(file, at, shop).file
  if (latestRequest(read).analysisState === 'ready') return start(read)
  const next = start(file)
  const aside = answerFiguresQuestion(text, shop, at) ?? answerWithoutPlan(next.file, at, shop)
  // A message that quotes a result is never an aside: it would turn the order into a change to that
  // result.
  if (!aside || said.quote) return next
  // "Thanks!" and "How much is that?" leave the order as it is. The planner asks its question next.
  const heard = withMessage(file, at, { role: 'user', text: null, ...said })
  const sent = { type: 'message.sent', message: 'You wrote' } as const
  const words = answerSideQuestion(text, shop, at)
  if (!words) return turn(heard, sent)
  const told = withMessage(heard, at, { role: 'agent', text: words })
  return turn(told, sent, { type: 'agent.replied', message: words })
}

const isBeingRead = (file: TicketFile) =>
  ['pending', 'analysing'].includes(latestRequest(file).analysisState)

/** Starts a new request. It supersedes an earlier one that is not finished. */
function startRequest(
  sent: TicketFile,
  at: string,
  { said, told = {}, text }: Saying & { text: string },
  shop: Shop,
): Turn {
  const before = latestRequest(sent)
  // If the operator writes "Make it square" instead of answering, the photo sent earlier still
  // counts.
  const file = isPlanning(sent) ? withPhotoRoles(sent, before.answers) : sent
  const isOpen = freshPlan(file) !== undefined || before.analysisState !== 'ready'
  const goesOn = isOpen && !leavesEdit(file, { ...said, text, told }, shop)
  const analysisState = goesOn ? 'superseded' : 'cancelled'
  const dropped = isOpen ? withRequest(file, at, { analysisState }) : file
  const plans = file.plans.map((plan) => (plan === freshPlan(file) ? superseded(plan) : plan))
  const revision = before.revision + 1
  const request = {
    ...before,
    id: `${file.id}-request-${revision}`,
    revision,
    kind: 'followup' as const,
    text,
    attachmentIds: said.attachmentIds ?? [],
    // When an open plan is updated, the earlier answers still count.
    answers: goesOn ? { ...before.answers, ...told } : told,
    analysisState: 'pending' as const,
    analysisError: null,
    analysisRevision: 0,
    analysisWait: null,
    createdAt: at,
    updatedAt: at,
  }
  const asked = {
    ...dropped,
    plans,
    requests: [...dropped.requests, request],
    planApprovedAt: null,
    laterAt: null,
  }
  const { idea: _, ...others } = request.answers
  const open = refusesIdea(asked, shop) ? withRequest(asked, at, { answers: others }) : asked
  return turn(
    withMessage(open, at, { role: 'user', text: null, ...said }),
    { type: 'message.sent', message: 'You wrote' },
    readingNews,
  )
}

/**
 * Whether a message is about something other than the open plan. Only applies if the message or the
 * plan changes finished results.
 */
function leavesEdit(
  file: TicketFile,
  { quote, text, told }: Pick<Message, 'quote'> & { text: string; told: JsonObject },
  shop: Shop,
) {
  if (quote) {
    const planned = changedResults(file, shop).map(({ id }) => id)
    return !isDeepStrictEqual(planned, [quote.variantId])
  }
  if (!freshPlan(file)?.change) return false
  const before = latestRequest(file)
  const next = { ...before, text }
  const quoted = openQuote(file)
  // "The second one brighter" is not about the quoted result, unless that is the second one.
  const then = { ...file, requests: [{ ...next, answers: told }] }
  const { named, results } = resultsMeantIn(then, text, shop)
  if (quoted && named.has('place')) {
    const ids = results.map(({ id }) => id)
    return !isDeepStrictEqual(ids, [quoted.variantId])
  }
  if (editedResultName(file) !== undefined) {
    return ordersBesideResults({ ...file, requests: [...file.requests, next] }, shop)
  }
  const answers = { ...before.answers, ...told }
  return ordersBesideResults(
    withRequestAlone(file, { ...next, revision: before.revision + 1, answers }),
    shop,
  )
}

export function stopPlanning(file: TicketFile, at: string): Turn {
  const news = { type: 'analysis.cancelled', message: 'You stopped the planning' } as const
  if (file.plans.at(-1)?.status !== 'superseded') {
    return turn(withRequest(file, at, { analysisState: 'cancelled' }), news)
  }
  const ready = withRequest(withoutChange(file), at, { analysisState: 'ready', analysisWait: null })
  const text = 'I stopped. The plan stays as it was.'
  return turn(withKeptPlan(withMessage(ready, at, { role: 'agent', text })), news)
}

/**
 * Takes back everything that was asked for since the last plan. The next message is read together
 * with these requests, so nothing may be left in them.
 */
function withoutChange(file: TicketFile): TicketFile {
  const plan = file.plans.at(-1)
  // Without a plan, the first request stays as the chat's subject.
  const planned = file.requests.findLastIndex(({ id }, at) => at === 0 || id === plan?.requestId)
  const answers = file.requests[planned]?.answers ?? {}
  // A change to a finished result had dropped the order that the plan is for. A chat about a Library
  // item goes on with it. In all others, the next message is an order of its own.
  const goesOn = plan ? plan.status === 'superseded' : Boolean(file.referenceAsset)
  const analysisState = goesOn ? 'superseded' : 'ready'
  return {
    ...file,
    requests: file.requests.map((request, at) => {
      if (at > planned) return { ...request, analysisState, text: TAKEN_BACK, answers }
      return at === planned ? { ...request, analysisState } : request
    }),
    // The revision of a message is the index of its request.
    messages: file.messages.map((message) =>
      message.quote && message.revision > planned
        ? { ...message, quote: { ...message.quote, opensRound: false } }
        : message,
    ),
  }
}

/**
 * Plans a request again that ended without a plan. Does nothing if a colleague has already
 * restarted it.
 */
export function planAgain(file: TicketFile, at: string): Turn {
  const request = latestRequest(file)
  const isStuck = NO_PLAN.includes(request.analysisState) || planningAtMetaLimit(request)
  if (!isStuck) return turn(file)
  const pending = { analysisState: 'pending', analysisError: null, analysisWait: null } as const
  return turn(withRequest(file, at, pending), readingNews)
}

const NO_PLAN: AnalysisState[] = ['failed', 'uncertain', 'cancelled']
