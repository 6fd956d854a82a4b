import { beginsAsQuestion } from '@plivan/contract/reading/is-question.ts'
import type { Message, Question } from '@plivan/contract/records/message.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import type { AnswerTicketSchema } from '@plivan/contract/records/ticket-actions.ts'
import { UPLOAD_ROLES } from '@plivan/contract/records/upload.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import { omit } from '../orders/order.ts'
import { productsNamed } from '../orders/product-names.ts'
import { QUOTE_YOUR_WORDS } from '../orders/quotes.ts'
import { readRequest } from '../orders/read-request.ts'
import { pickIn, refusesOption } from '../reading/loose-answers.ts'
import { intentOf } from '../words/intent.ts'
import { namesIn } from '../words/naming/names-in.ts'
import { capital } from '../words/naming/split-off-name.ts'
import { textBegins, textSays } from '../words/sayings.ts'
import type { Desk } from './desk.ts'
import { answerSideQuestion } from './life/answer-without-plan.ts'
import { answersWithOrder } from './life/answers-with-order.ts'
import { askedIn } from './life/asked-in.ts'
import { asksQuestion } from './life/message-intent.ts'
import { nameAnswered } from './life/name-answered.ts'
import type { Reply } from './life/planning.ts'
import { nextSubject } from './life/questions.ts'
import { startAtUnlistedProduct } from './life/start-at-unlisted-product.ts'
import { notNow } from './life/turn.ts'
import { productsInOne } from './life/which-product.ts'
import type { Shop } from './shop.ts'
import { isPlanning, openQuestion, type TicketFile, withMessage } from './ticket-file.ts'

type Body = z.output<typeof AnswerTicketSchema>
type Given = Pick<Body, 'selectedOptionIds' | 'text' | 'attachmentIds'>
/** An answer, or a part of one that names its question. */
type Written = Partial<Given> & { questionId?: string }
type Files = Pick<Reply, 'attachments' | 'attachmentIds'>

/** Answers the question that a chat is waiting for. */
export function answerQuestion(
  desk: Desk,
  id: string,
  body: Body,
  files: Files = { attachments: [], attachmentIds: [] },
) {
  const file = desk.get(id)
  const asked = openQuestion(file)
  if (!asked?.question || asked.id !== body.messageId) {
    return notNow('This question is answered already. Look again.')
  }
  const { question } = asked
  const written: Written[] = isPlanning(file) ? [body, ...(body.answers ?? [])] : []
  const shop = desk.shopOf(file.organizationId)
  const heard = startAtUnlistedProduct(file, shop)
  const subject = nextSubject(heard, shop) ?? 'run'
  const aside = asideIn(question, written, subject)
  if (aside) return answerAside(desk, asked, { text: aside, ...files })
  const reply = replyTo({ ...asked, question }, body, subject)
  const order = written
    .filter(({ questionId = subject }) => subject === 'photos' || questionId === subject)
    .map((given) => ownWords(question, given))
    .find((words) => words && answersWithOrder(heard, subject, words, shop))
  if (order) {
    // The question stays open unless the new request settles it.
    const { [subject]: _, ...others } = reply.told
    const told = Object.fromEntries(Object.entries(others).filter(([, words]) => words !== order))
    return desk.happen(id, {
      do: 'write',
      said: { text: order, answer: reply.answer, ...files },
      told,
    })
  }
  const several = subject === 'product' ? severalIn(question, body.text, heard, shop) : undefined
  const isOver = written.some((given) => endsPlanning(question, given))
  // "Never mind" must not become the idea of a later request.
  const told = isOver ? {} : { ...reply.told, ...several?.told }
  desk.happen(id, {
    do: 'answer',
    reply: { ...reply, ...several, told, ...files },
  })
  if (isOver) desk.happen(id, { do: 'stop planning' })
}

/**
 * Reads an answer that means several products, such as "The mug and the lamp" and "both". The
 * request names them from then on.
 */
function severalIn(
  { options }: Question,
  text = '',
  file: TicketFile,
  shop: Shop,
): Pick<Reply, 'told' | 'more'> | undefined {
  const inOne = productsInOne(file, shop)
  if (inOne.length > 0) {
    const isAll = intentOf(text) === 'all' || textSays('both', text)
    const { jobs } = readRequest(text, shop)
    const product = inOne.filter((slug) => isAll || jobs.some((job) => job.product === slug))
    if (product.length > 1) return { told: { product }, more: '' }
    // "I want them in it" does not say which one.
    const isOpen = !pickIn(text, options) && productsNamed(text, shop.products).length === 0
    const [first = null] = inOne
    return text && isOpen ? { told: { product: first, isPicked: true }, more: '' } : undefined
  }
  const asked = askedIn(file, shop)
  // In "A video with 20% off", the offer is for the whole shop. "With the price" is about each
  // product.
  const isOfShop =
    Object.keys(omit(asked.offer, ['isPriceShown'])).length > 0 &&
    asked.jobs.every(({ count }) => count === 1)
  // In the demo shop, "all" gets one of the ready films that show the whole shop.
  const isEach = intentOf(text) === 'all' && (options.length === 2 || !textSays('both', text))
  const isAll = isEach && !isOfShop && !shop.isStocked(null)
  const words = isAll ? options.map(({ label }) => label).join(', ') : text
  const { jobs, unread, wishes, offer, namesMedia } = readRequest(words, shop)
  const named = [...new Set(jobs.flatMap(({ product }) => product ?? []))]
  if (named.length < 2 || unread.length > 0) return undefined
  // "One for the mug and one for the lamp" would order two more videos, so the request only gets
  // the names.
  const isOneEach = !namesMedia && jobs.every(({ count, each }) => count === 1 && !each)
  const isPlain = isOneEach && Object.keys({ ...wishes, ...offer }).length === 0
  const names = named.map((slug) => shop.product(slug)?.name).join(', ')
  return { told: {}, more: isPlain ? names : words }
}

/** The operator's own words. Empty if they pick an option. */
const ownWords = (question: Question, given: Written) =>
  given.text && !pickIn(given.text, optionsFor(question, given)) ? given.text.trim() : ''

/**
 * Whether an answer ends the planning. Its last line decides, because "Cancel" may follow words
 * that were typed earlier. A product that has "no" name still gets its ad.
 */
function endsPlanning(question: Question, given: Written) {
  const last = given.text?.split('\n').at(-1) ?? ''
  const isForName = isOpen(question) && !textBegins('refuses', last)
  return (isForName || optionsFor(question, given).length > 0) && intentOf(last) === 'stop'
}

/**
 * Whether an answer refuses the options: "not the mug" always does, "None of these" and "all of
 * them" only if they are ideas.
 */
const picksNone = (text: string, subject: string, options: Question['options']) =>
  refusesOption(text, options) ||
  (subject === 'idea' && ['otherIdea', 'all'].includes(intentOf(text)))

/**
 * The operator's words if they answer nothing: a question in return, or "None of these". Undefined
 * if another field of the form has an answer, which still counts.
 */
function asideIn(question: Question, written: Written[], subject: string) {
  const isNoAnswer = (given: Written) =>
    isAside(question, given) || picksNone(given.text ?? '', subject, optionsFor(question, given))
  const isAnswered = written.some((given) => !isNoAnswer(given) && saysSomething(given))
  return isAnswered ? undefined : written.find(isNoAnswer)?.text
}

/**
 * Whether an answer is a question in return. "Which one is best?" is not, because it leaves the
 * choice to the planner, and neither is "A lamp?" about a photo.
 */
const isAside = (question: Question, given: Written) =>
  given.text !== undefined &&
  !question.questions?.some(({ id, photo }) => id === given.questionId && photo) &&
  asksQuestion(given.text) &&
  // "Luna?" is a name.
  (!isOpen(question) || beginsAsQuestion(given.text)) &&
  !pickIn(given.text, optionsFor(question, given))

/** Whether a question has no options, such as the one for a name. */
const isOpen = ({ options, questions = [] }: Question) => options.length + questions.length === 0

const saysSomething = ({ text, selectedOptionIds = [], attachmentIds = [] }: Written) =>
  Boolean(text?.trim()) || selectedOptionIds.length + attachmentIds.length > 0

const HOW_TO_ANSWER = `Pick one, say it in your own words, or say “You choose”. ${QUOTE_YOUR_WORDS}`
const HOW_TO_SKIP = 'Write it in a few words, or press “Skip”.'

/**
 * Answers a question that was asked in return. The planner's own question moves below the answer.
 */
function answerAside(desk: Desk, asked: Message, said: Files & { text: string }) {
  const at = desk.at()
  const heard = withMessage(desk.get(asked.ticketId), at, { role: 'user', ...said })
  const { question } = asked
  const help =
    question && !isOpen(question) ? [...optionsIn(question), HOW_TO_ANSWER] : [HOW_TO_SKIP]
  const words =
    answerSideQuestion(said.text, desk.shopOf(heard.organizationId), at) ?? help.join('\n\n')
  const told = withMessage(heard, at, { role: 'agent', text: words })
  const others = told.messages.filter(({ id }) => id !== asked.id)
  const messages = [...others, { ...asked, createdAt: at }]
  desk.keep({ file: { ...told, messages }, news: [{ type: 'agent.replied', message: words }] })
}

/** Lists all options with their descriptions. */
function optionsIn({ options, questions = [] }: Question) {
  const all = [...options, ...questions.flatMap((item) => item.options)]
  const lines = all.map(({ label, description }) =>
    description ? `- **${label}**: ${description}` : `- **${label}**`,
  )
  return lines.length > 0 ? [lines.join('\n')] : []
}

/** The answer as the thread shows it, and as the planner reads it. */
function replyTo(
  asked: Message & { question: Question },
  body: Body,
  /** The subject of the question, for questions without parts. */
  subject: string,
): Omit<Reply, 'attachments' | 'attachmentIds'> {
  const toMessageId = asked.remoteId
  const { question } = asked
  if (body.skip) {
    const answer = { toMessageId, selectedOptionIds: [], text: null, skipped: true }
    return { answer, text: null, told: { [subject]: null } }
  }
  const text = body.text?.trim() || null
  if (question.questions?.length) {
    const answers = (body.answers ?? []).map((given) => {
      const item = question.questions?.find(({ id }) => id === given.questionId)
      if (!item) return refuse('VALIDATION', 'This was not asked.', { field: 'answers' })
      expectOptions(item.options, given)
      return {
        questionId: given.questionId,
        selectedOptionIds: given.selectedOptionIds,
        text: given.text?.trim() || null,
        ...(given.skipped && { skipped: true }),
        ...(given.attachmentIds.length > 0 && { attachmentKeys: given.attachmentIds }),
      }
    })
    expectSomething(answers.length > 0)
    const all = body.answers ?? []
    const told = all.map((given) => toldOf(given.questionId, question, given))
    return {
      answer: { toMessageId, selectedOptionIds: [], text, answers },
      text,
      told: Object.assign({ [subject]: null }, ...told),
      more: all
        .map((given) => moreIn(given.questionId, question, given))
        .join(' ')
        .trim(),
    }
  }
  expectOptions(question.options, body)
  expectSomething(saysSomething(body))
  const answer = { toMessageId, selectedOptionIds: body.selectedOptionIds, text }
  return {
    answer,
    text,
    told: toldOf(subject, question, body),
    more: moreIn(subject, question, body),
  }
}

/** The options of the question or the field that an answer is for. */
const optionsFor = ({ options, questions = [] }: Question, given: Written) =>
  questions.find(({ id }) => id === given.questionId)?.options ?? options

/** What an answer tells the planner about its subject. */
function toldOf(subject: string, question: Question, given: Written): JsonObject {
  const text = given.text?.trim()
  if (!text || isAside(question, given)) return { [subject]: given.selectedOptionIds?.[0] ?? null }
  const options = optionsFor(question, given)
  if (subject === 'name') return { name: nameAnswered(text).name }
  // "White" fits each of three white shirts, so the first one is taken.
  const [fitting] =
    subject === 'product' ? options.flatMap((each) => pickIn(text, [each]) ?? []) : []
  const picked = pickIn(text, options) ?? fitting
  if (!picked) return photoTold(subject, question, text) ?? { [subject]: text }
  const isOpen = subject === 'product' && !picked.id
  // "None of these" does not leave the choice to the planner, unlike "None, surprise me".
  if (isOpen && intentOf(text.replace(picked.more, '')) === 'otherIdea') {
    return { [subject]: picked.more.trim() || text }
  }
  const [first] = options
  // If the operator leaves the product to the planner, the question for the idea is skipped too. An
  // attached photo shows the product instead.
  const isLeft = isOpen && !given.attachmentIds?.length
  if (isLeft && first) return { product: first.id, isPicked: true, idea: null }
  return { [subject]: picked.id ?? null }
}

/**
 * Reads what the only photo shows in the operator's own words: "a photo of the lamp", "my new
 * scarf", "just an example". Undefined for any other question.
 */
function photoTold(subject: string, { questions = [] }: Question, text: string) {
  const [item, another] = questions
  if (!item?.photo || another || item.options.every(({ id }) => id !== 'product')) return undefined
  const products = item.options
    .filter(({ id }) => !UPLOAD_ROLES.some((role) => role === id))
    .map(({ id, label }) => ({ slug: id, name: label }))
  const [listed] = productsNamed(text, products)
  if (listed) return { [subject]: listed }
  if (textSays('model', text)) return { [subject]: 'reference' }
  const { called, first } = namesIn(text)
  const thing = called ?? first
  return { [subject]: 'product', ...(thing && { name: capital(thing.name) }) }
}

/** What an answer asks for in addition to what it picks or names. */
const moreIn = (subject: string, question: Question, { text = '', ...given }: Written) =>
  subject === 'name'
    ? nameAnswered(text).more
    : (pickIn(text, optionsFor(question, given))?.more ?? '')

function expectOptions(options: { id: string }[], { selectedOptionIds }: Given) {
  if (selectedOptionIds.every((chosen) => options.some(({ id }) => id === chosen))) return
  refuse('VALIDATION', 'This was not offered.', { field: 'selectedOptionIds' })
}

function expectSomething(isGiven: unknown) {
  if (!isGiven) refuse('VALIDATION', 'Choose or write something first.')
}
