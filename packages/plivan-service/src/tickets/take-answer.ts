import type { Message, Question } from '@plivan/contract/records/message.ts'
import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'
import type { AnswerTicketSchema } from '@plivan/contract/records/ticket-actions.ts'
import type { z } from 'zod'
import { refuse } from '../http/refuse.ts'
import type { Desk } from './desk.ts'
import type { Reply } from './life/planning.ts'
import { nextSubject } from './life/questions.ts'
import { notNow } from './life/turn.ts'
import { openQuestion } from './ticket-file.ts'

type Body = z.output<typeof AnswerTicketSchema>
type Given = Pick<Body, 'selectedOptionIds' | 'text' | 'attachmentIds'>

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
  const subject = nextSubject(file, desk.shopOf(file.organizationId)) ?? 'run'
  const reply = replyTo({ ...asked, question: asked.question }, body, subject)
  return desk.happen(id, { do: 'answer', reply: { ...reply, ...files } })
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
    for (const given of body.answers ?? []) told[given.questionId] = toldBy(given)
    return { answer: { toMessageId, selectedOptionIds: [], text, answers }, text, told }
  }
  expectOptions(question.options, body)
  expectSomething(body.selectedOptionIds.length > 0 || text || body.attachmentIds.length > 0)
  const answer = { toMessageId, selectedOptionIds: body.selectedOptionIds, text }
  return { answer, text, told: { [subject]: toldBy(body) } }
}

const toldBy = ({ selectedOptionIds, text }: Partial<Given>): Json =>
  text?.trim() || (selectedOptionIds?.[0] ?? null)

function expectOptions(options: { id: string }[], { selectedOptionIds }: Given) {
  if (selectedOptionIds.every((chosen) => options.some(({ id }) => id === chosen))) return
  refuse('VALIDATION', 'This was not offered.', { field: 'selectedOptionIds' })
}

function expectSomething(isGiven: unknown) {
  if (!isGiven) refuse('VALIDATION', 'Choose or write something first.')
}
