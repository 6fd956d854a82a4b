import type { Variant } from '@plivan/contract/records/variant.ts'
import { errorCodeOf } from '../../../core/analytics/track.ts'
import { api } from '../../../core/api/api.ts'
import { isNotFound } from '../../../core/errors/api-error.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { reviewGateDecided } from '../../../work/reading/chat-events.ts'
import { sendVerdict } from '../../../work/results/send-verdict.ts'
import { sendWords } from '../../../work/start/send-words.ts'
import { messageFiles } from '../../compose/drafts/kept-drafts.ts'
import { NOTE_MAX } from '../../model/constants.ts'
import type { GateTarget } from '../../model/jobs/round-jobs.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import type { ThreadWords } from '../../parts/thread-parts.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { gateDecision } from '../verdicts/gate-decision.ts'
import { sendHeldApprovals } from '../verdicts/held-approvals.ts'
import { resultNow, type ReviewDesk } from '../verdicts/review-desk.ts'

const COPY = REVIEW_COPY.refused

type Words = Pick<ThreadWords, 'text' | 'attachmentIds'>

/**
 * Sends a message while results wait for a verdict. The service decides whether it is a question,
 * an order for new work, or a note on all results that wait.
 */
export async function askAtGate(
  desk: ReviewDesk,
  targets: readonly GateTarget[],
  { text, attachmentIds }: Words,
): Promise<Sent> {
  const words = { text: text.trim(), attachmentIds }
  if (!words.text || desk.state.getState().roundAsk) return NOT_SENT
  if (words.text.length > NOTE_MAX) {
    showFailure(COPY.noteTooLong(NOTE_MAX), 'ticket_gate_ask_too_long')
    return NOT_SENT
  }
  desk.state.setState({ roundAsk: { text: words.text, quoted: null } })
  try {
    return await sendAsRead(desk, targets, words)
  } finally {
    desk.state.setState({ roundAsk: null })
  }
}

async function sendAsRead(
  desk: ReviewDesk,
  targets: readonly GateTarget[],
  words: Words,
): Promise<Sent> {
  const { chatId } = desk
  let kind: string
  try {
    kind = (await api.tickets.round.read(chatId, { text: words.text })).kind
  } catch (error) {
    // An older server treats every message as a note.
    if (isNotFound(error)) return noteAfterHeld(desk, targets, words)
    showFailure(error, 'ticket_gate_ask_read', COPY.notSent)
    return { sent: false, intent: 'gate_note', errorKind: errorCodeOf(error) }
  }
  if (kind === 'new_round') {
    await sendHeldApprovals(desk, true)
    return startNewRound(chatId, words)
  }
  if (kind !== 'explain') return noteAfterHeld(desk, targets, words)
  // The service has already added its answer to the chat.
  await usePlivan
    .getState()
    .loadTicket(chatId)
    .catch((error: unknown) => showFailure(error, 'ticket_gate_ask_reload'))
  giveBackFiles(chatId, words.attachmentIds)
  return { sent: true, intent: 'explain' }
}

/**
 * Puts the files back. The message box removes all files of a sent message, but a question does not
 * use them.
 */
function giveBackFiles(chatId: string, uploadIds: readonly string[]) {
  const files = messageFiles(chatId)
  for (const { upload, source, label, role } of files.store.getState().drafts) {
    if (upload && uploadIds.includes(upload.id)) files.adopt([upload], { source, label, role })
  }
}

/**
 * Sends the note to the results that are still open. Results that the operator has just approved
 * are left out, even if the approval fails.
 */
async function noteAfterHeld(desk: ReviewDesk, targets: readonly GateTarget[], words: Words) {
  const sending = sendHeldApprovals(desk, true)
  const tried = desk.state.getState().judging
  await sending
  const { judging } = desk.state.getState()
  const isOpen = (result: Variant) =>
    ![...tried, ...judging].includes(result.id) &&
    (resultNow(result)?.variant ?? result).status === 'pending'
  const left = targets.flatMap(({ ticketId, variants }) => {
    const open = variants.filter(isOpen)
    return open.length > 0 ? { ticketId, variants: open } : []
  })
  if (left.length > 0) return sendNote(left, words)
  showFailure(COPY.allApproved, 'ticket_gate_note_all_approved')
  return NOT_SENT
}

async function sendNote(
  targets: readonly GateTarget[],
  { text, attachmentIds }: Words,
): Promise<Sent> {
  const decision = gateDecision(
    targets.flatMap(({ variants }) => variants),
    { verdict: 'decline', press: 'chat_bar_note', noteLength: text.length },
  )
  const ended = await Promise.allSettled(
    targets.map(({ ticketId, variants }) =>
      sendVerdict(ticketId, 'decline', {
        variantIds: variants.map(({ id }) => id),
        step: variants[0]?.step,
        message: text,
        ...(attachmentIds.length > 0 && { attachmentIds: [...attachmentIds] }),
      }),
    ),
  )
  const failed = ended.find((end) => end.status === 'rejected')
  const errorKind = failed && errorCodeOf(failed.reason)
  reviewGateDecided(decision, !failed, errorKind)
  if (!failed) return { sent: true, intent: 'gate_note' }
  const { reason: error } = failed
  // A job that the note does not concern returns its results unchanged.
  const isTaken = ({ id, status }: Variant) =>
    status !== 'pending' && targets.some(({ variants }) => variants.some((each) => each.id === id))
  const isPart = ended.some(
    (end) => end.status === 'fulfilled' && end.value.ticket.variants.some(isTaken),
  )
  showFailure(error, 'ticket_note_send', isPart ? COPY.partlySent : COPY.notSent)
  return { sent: false, intent: 'gate_note', errorKind }
}

async function startNewRound(chatId: string, { text, attachmentIds }: Words): Promise<Sent> {
  try {
    await sendWords(chatId, { text }, () =>
      api.tickets.round.start(chatId, { text, attachmentIds: [...attachmentIds] }),
    )
    return { sent: true, intent: 'new_round' }
  } catch (error) {
    const say = isNotFound(error) ? () => COPY.noNewRound : COPY.notSent
    showFailure(error, 'ticket_round_start', say)
    return { sent: false, intent: 'new_round', errorKind: errorCodeOf(error) }
  }
}
