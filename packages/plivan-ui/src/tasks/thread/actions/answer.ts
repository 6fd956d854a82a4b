import type { Answer } from '@plivan/contract/records/message.ts'
import type { AnswerTicket } from '@plivan/contract/records/ticket-actions.ts'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import { NO_WALK, stepperItems } from '../../../work/questions/question-walk.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { localMessage, nextRevision } from './local-message.ts'
import { send } from './send.ts'
import type { ThreadDesk } from './thread-desk.ts'

type Given = Partial<Omit<AnswerTicket, 'messageId'>>

/** Answers the question that the chat asks. Returns whether the answer was sent. */
export async function answerQuestion(desk: ThreadDesk, given: Given) {
  const { ticketId } = desk
  const snapshot = usePlivan.getState().snapshots[ticketId]
  const question = snapshot && pendingQuestion(snapshot)
  if (!question) return false
  const { selectedOptionIds = [], attachmentIds = [], answers = [], skip = false } = given
  const text = given.text?.trim() || null
  const hasAnswer = selectedOptionIds.length + attachmentIds.length + answers.length > 0 || text
  if (!skip && (!hasAnswer || lockHolds('ad', 'task_send'))) return false

  const report = taskEvents(ticketId)
  const answer: Answer = {
    toMessageId: question.remoteId,
    selectedOptionIds,
    text,
    ...(skip && { skipped: true }),
    ...(answers.length > 0 && { answers: answers.map(answerShown) }),
  }
  const local = localMessage({
    ticketId,
    revision: nextRevision(snapshot, question),
    text,
    answer,
    attachmentIds,
  })
  const { sent, errorKind } = await send(desk, null, local, () =>
    api.tickets.answer(ticketId, {
      messageId: question.id,
      selectedOptionIds,
      attachmentIds,
      ...(answers.length > 0 && { answers }),
      ...(text && { text }),
      ...(skip && { skip }),
    }),
  )
  if (sent) usePlivan.getState().setWalk(ticketId, NO_WALK)

  const skipped = answers.filter((entry) => entry.skipped).length
  report('task_question_submitted', {
    question_id: question.id,
    is_form: (question.question?.questions ?? []).length > 0,
    answered_count: skip ? 0 : answers.length > 0 ? answers.length - skipped : 1,
    skipped_count: skip ? stepperItems(question.question, question.id).length : skipped,
    attachments_count: attachmentIds.length,
    whole_skip: skip,
    success: sent,
    error_kind: errorKind,
  })
  return sent
}

type FormAnswer = NonNullable<AnswerTicket['answers']>[number]

/** Until the server's copy arrives, the files are identified by their upload ids. */
const answerShown = ({
  questionId,
  selectedOptionIds = [],
  attachmentIds = [],
  text,
  skipped,
}: FormAnswer) => ({
  questionId,
  selectedOptionIds,
  text: text?.trim() || null,
  ...(skipped && { skipped }),
  ...(attachmentIds.length > 0 && { attachmentKeys: attachmentIds }),
})
