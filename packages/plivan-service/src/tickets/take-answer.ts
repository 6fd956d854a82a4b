import { isQuestion } from '@plivan/contract/reading/is-question.ts'
import type { Message, Question } from '@plivan/contract/records/message.ts'
import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import type { AnswerTicketSchema } from '@plivan/contract/records/ticket-actions.ts'
import type { z } from 'zod'
import { ASKS_PRICE, priceAsked, priceList } from '../billing/answer-about-prices.ts'
import { refuse } from '../http/refuse.ts'
import { leavesChoice, optionNamed, wantsNothing } from '../reading/loose-answers.ts'
import type { Desk } from './desk.ts'
import type { Reply } from './life/planning.ts'
import { nextSubject } from './life/questions.ts'
import { notNow } from './life/turn.ts'
import { isPlanning, openQuestion, withMessage } from './ticket-file.ts'

type Body = z.output<typeof AnswerTicketSchema>
type Given = Pick<Body, 'selectedOptionIds' | 'text' | 'attachmentIds'>
/** An answer, or a part of one that names its question. */
type Written = Partial<Given> & { questionId?: string }

/** Answers the question for which a chat waits. */
export function answerQuestion(
  desk: Desk,
  id: string,
  body: Body,
  files: Pick<Reply, 'attachments' | 'attachmentIds'> = { attachments: [], attachmentIds: [] },
) {
  const file = desk.get(id)
  const asked = openQuestion(file)
  if (!asked?.question || asked.id !== body.messageId) {
    return notNow('This question is answered already. Look again.')
  }
  const { question } = asked
  const written = isPlanning(file) ? [body, ...(body.answers ?? [])] : []
  const aside = written.find(({ text }) => text && isQuestion(text) && ASKS_PRICE.test(text))?.text
  if (aside) return tellPrices(desk, asked, aside, files)
  const subject = nextSubject(file, desk.shopOf(file.organizationId)) ?? 'run'
  const reply = replyTo({ ...asked, question }, body, subject)
  desk.happen(id, { do: 'answer', reply: { ...reply, ...files } })
  const isOver = written.some(
    (given) => given.text && optionsFor(question, given).length > 0 && wantsNothing(given.text),
  )
  if (isOver) desk.happen(id, { do: 'stop planning' })
}

/** A question is no answer. The planner's own one then stands below what it is told. */
function tellPrices(
  desk: Desk,
  asked: Message,
  text: string,
  files: Pick<Reply, 'attachments' | 'attachmentIds'>,
) {
  const at = desk.at()
  const said = withMessage(desk.get(asked.ticketId), at, { role: 'user', text, ...files })
  const prices = priceAsked(text) ?? priceList()
  const told = withMessage(said, at, { role: 'agent', text: prices })
  const others = told.messages.filter(({ id }) => id !== asked.id)
  const messages = [...others, { ...asked, createdAt: at }]
  desk.keep({ file: { ...told, messages }, news: [{ type: 'agent.replied', message: prices }] })
}

/** The answer for the thread, and what it tells the planner. */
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
    const told: JsonObject = { [subject]: null }
    for (const given of body.answers ?? []) told[given.questionId] = toldBy(question, given)
    return { answer: { toMessageId, selectedOptionIds: [], text, answers }, text, told }
  }
  expectOptions(question.options, body)
  expectSomething(body.selectedOptionIds.length > 0 || text || body.attachmentIds.length > 0)
  const answer = { toMessageId, selectedOptionIds: body.selectedOptionIds, text }
  return { answer, text, told: { [subject]: toldBy(question, body) } }
}

/** All that can be picked where these words were written. */
const optionsFor = ({ options, questions = [] }: Question, given: Written) =>
  questions.find(({ id }) => id === given.questionId)?.options ?? options

function toldBy(question: Question, given: Written): Json {
  const text = given.text?.trim()
  if (!text) return given.selectedOptionIds?.[0] ?? null
  const options = optionsFor(question, given)
  if (options.length === 0) return text
  return optionNamed(text, options)?.id ?? (leavesChoice(text) ? null : text)
}

function expectOptions(options: { id: string }[], { selectedOptionIds }: Given) {
  if (selectedOptionIds.every((chosen) => options.some(({ id }) => id === chosen))) return
  refuse('VALIDATION', 'This was not offered.', { field: 'selectedOptionIds' })
}

function expectSomething(isGiven: unknown) {
  if (!isGiven) refuse('VALIDATION', 'Choose or write something first.')
}
