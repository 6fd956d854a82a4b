import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { jobRows } from '../../../work/reading/job-rows.ts'
import { roundJobsOf } from '../../model/jobs/round-jobs.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import { isPreparingPlan } from '../../model/status/lock-reason.ts'
import { answerStep, matchOption, type Written } from './answer-step.ts'
import { answerQuestion } from './answer.ts'
import { localMessage, nextRevision } from './local-message.ts'
import { send } from './send.ts'
import type { ThreadDesk } from './thread-desk.ts'
import { stepAnswer, walkNow } from './walk.ts'

/**
 * Sends the operator's text to the right place: to the result that the message box quotes, to the
 * open question, or to the chat as a message. Returns whether it was sent.
 */
export async function submit(desk: ThreadDesk, written: Written) {
  const snapshot = usePlivan.getState().snapshots[desk.ticketId]
  if (!snapshot) return false
  const plain = () => sendMessage(desk, written)
  const { text, attachmentIds, typed = false } = written
  const words = { snapshot, jobs: roundJobsNow(snapshot), text, attachmentIds, sendMessage: plain }
  const sendToResult = typed ? null : desk.takeWords(words)
  const question = pendingQuestion(snapshot)?.question
  if (question && !sendToResult) {
    const isForm = (question.questions ?? []).length > 0
    const whole = typed ? written : withCardWords(desk, written)
    return isForm ? answerStep(desk, whole) : answerWithWords(desk, whole)
  }
  if (lockHolds('ad', 'task_send')) return false
  const report = reporter(desk, written)
  if (!sendToResult) return report(await plain())
  desk.state.setState({ reviewing: true })
  try {
    return report(await sendToResult())
  } finally {
    desk.state.setState({ reviewing: false })
  }
}

function roundJobsNow({ ticket, plans }: TicketSnapshot) {
  const { tickets, snapshots } = usePlivan.getState()
  return roundJobsOf(plans, jobRows(ticket, tickets, snapshots), snapshots)
}

/** Adds the text and files of the message box to what was typed into the question's card. */
function withCardWords(desk: ThreadDesk, written: Written): Written {
  const walk = walkNow(desk)
  const text = written.text.trim()
  if (!walk || matchOption(walk.current, text, false)) return written
  const inCard = stepAnswer(walk).text.trim()
  const isAnew = text !== '' && desk.state.getState().reopened.includes(walk.current.id)
  // If the answer is refused, this text also stays in the card. A corrected text from the message
  // box must then replace it.
  if (!inCard) desk.state.setState(({ reopened }) => ({ reopened: [...reopened, walk.current.id] }))
  // The text of the card may have been copied into the message box and continued there.
  if (!inCard || isAnew || text.startsWith(inCard)) return written
  // After a refused answer, the card already holds both texts in a single line.
  const whole = inCard.endsWith(text) ? inCard : `${inCard} ${text}`
  return { ...written, text: whole, typed: true }
}

/** Typed text replaces a single pick. */
function answerWithWords(desk: ThreadDesk, { text, attachmentIds }: Written) {
  const walk = walkNow(desk)
  const keepsPick = walk?.current.type === 'options' && (walk.current.multiSelect || !text.trim())
  return answerQuestion(desk, {
    selectedOptionIds: keepsPick ? [...stepAnswer(walk).optionIds] : [],
    text,
    attachmentIds: [...attachmentIds],
  })
}

async function sendMessage(desk: ThreadDesk, { text, attachmentIds }: Written) {
  const { ticketId } = desk
  const snapshot = usePlivan.getState().snapshots[ticketId]
  const words = text.trim()
  if (!snapshot || !words) return NOT_SENT
  const message = { text: words, attachmentIds: [...attachmentIds] }
  const local = localMessage({ ticketId, revision: nextRevision(snapshot), ...message })
  return send(desk, 'message', local, () => api.tickets.message(ticketId, message))
}

/**
 * Returns the function that reports a sent message, together with the state of the chat before
 * sending.
 */
function reporter({ ticketId }: ThreadDesk, written: Written) {
  const report = taskEvents(ticketId)
  const snapshot = usePlivan.getState().snapshots[ticketId]
  const isPreparing = snapshot ? isPreparingPlan(snapshot) : false
  return ({ sent, intent, errorKind }: Sent) => {
    if (intent !== null) {
      report('task_message_sent', {
        intent,
        attachments_count: written.attachmentIds.length,
        text_length: written.text.trim().length,
        // The message box always begins empty.
        seeded_version_2: false,
        while_preparing: isPreparing,
        success: sent,
        error_kind: errorKind,
      })
    }
    return sent
  }
}
