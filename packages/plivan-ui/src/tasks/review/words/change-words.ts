import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { errorCodeOf } from '../../../core/analytics/track.ts'
import { api } from '../../../core/api/api.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { typedSince } from '../../../lib/typed-since.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { reviewGateDecided } from '../../../work/reading/chat-events.ts'
import { sendNotes } from '../../../work/record/task-changes.ts'
import {
  setPinDraft,
  setTaskEdit,
  taskMockNow,
  useTaskMockStore,
} from '../../../work/record/task-mock-store.ts'
import { sendVerdict } from '../../../work/results/send-verdict.ts'
import { sendWords } from '../../../work/start/send-words.ts'
import { followupWordsNow } from '../../compose/followup/followup-words.ts'
import { NOTE_MAX } from '../../model/constants.ts'
import { NOT_SENT, type Sent } from '../../model/messages/sent.ts'
import type { ThreadWords } from '../../parts/thread-parts.ts'
import type { WordsTarget } from '../edits/edit-target.ts'
import { keepNote } from '../notes/keep-note.ts'
import { notesMessage, notesRefusal, pictureNotes, pinsOfNotes } from '../notes/picture-notes.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { gateDecision } from '../verdicts/gate-decision.ts'
import type { ReviewDesk, RoundAsk } from '../verdicts/review-desk.ts'
import { withReason } from './decline-reasons.ts'

const COPY = REVIEW_COPY.refused

type Target<Kind> = Extract<WordsTarget, { kind: Kind }>

/** Saves the text as the note of the pin that was just set. The note is sent later. */
export async function pinWords({ ticket, variant, draft }: Target<'pin'>, { text }: ThreadWords) {
  const note = text.trim()
  const { x, y } = draft
  const { version, step } = variant
  const pin = { x, y, text: note, version, step, at: new Date().toISOString() }
  const isKept = note !== '' && keepNote(ticket, variant, pin)
  if (isKept) setPinDraft(null)
  return { sent: isKept, intent: null } satisfies Sent
}

/** Requests a new version of one result, and includes its unsent notes. */
export async function editVariant(
  desk: ReviewDesk,
  { ticket, variant, quoted, reason }: Target<'review'>,
  { text, attachmentIds }: ThreadWords,
): Promise<Sent> {
  const typed = text.trim()
  const words = withReason(typed, reason)
  const notes = pictureNotes(taskMockNow(ticket.id).notes[variant.id], variant, ticket)
  const message = notesMessage(notes, words)
  const refusal =
    notesRefusal(notes) ?? (message.length > NOTE_MAX ? COPY.noteTooLong(NOTE_MAX) : null)
  if (refusal) showFailure(refusal, 'ticket_edit_refused')
  if (!words || refusal) return NOT_SENT

  const decision = gateDecision([variant], {
    verdict: 'decline',
    press: 'decline',
    declineReason: reason,
    noteLength: [typed, ...notes.map((note) => note.text.trim())].join('').length,
    pinsCount: notes.length,
  })
  const { id, step, version } = variant
  const sent = await sendEdit(desk, { text: message, quoted }, () =>
    sendVerdict(ticket.id, 'decline', {
      variantIds: [id],
      step,
      message,
      quote: { variantId: id, version: variant.inUse ?? version },
      ...(notes.length > 0 && { pins: pinsOfNotes(notes) }),
      ...(attachmentIds.length > 0 && { attachmentIds: [...attachmentIds] }),
    }),
  )
  reviewGateDecided(decision, sent.sent, sent.errorKind)
  if (sent.sent) sendNotes(ticket.id, id, notes)
  return { ...sent, intent: null }
}

/** Opens a round of the chat that changes a finished result. */
export function editFinished(
  desk: ReviewDesk,
  { version, assetId, quoted }: Target<'finished'>,
  { text, attachmentIds }: ThreadWords,
): Promise<Sent> {
  const { variantId } = quoted
  const saying = { text: text.trim(), quoted }
  return sendEdit(desk, saying, () =>
    sendWords(desk.chatId, saying, () =>
      api.tickets.message(desk.chatId, {
        text: saying.text,
        attachmentIds: [...attachmentIds],
        quote: { variantId, version },
        referenceAssetId: assetId,
      }),
    ),
  )
}

/** Sends a request for a change, and shows its text in the chat until the server responds. */
async function sendEdit(
  desk: ReviewDesk,
  roundAsk: RoundAsk,
  request: () => Promise<TicketSnapshot>,
): Promise<Sent> {
  if (desk.state.getState().roundAsk || !roundAsk.text) return NOT_SENT
  desk.state.setState({ roundAsk, failure: null })
  const { editing: chosen } = useTaskMockStore.getState()
  const written = followupWordsNow(desk.chatId)
  try {
    const answer = await request()
    // The message is added to the chat, even if the response is the ticket of a job.
    if (answer.ticket.id !== desk.chatId) await readChat(desk.chatId)
    // The message box may be about another result by now.
    const { editing } = useTaskMockStore.getState()
    if (editing?.variantId === roundAsk.quoted?.variantId) {
      // Text that was typed during the request is still about this result, not about the others
      // that wait.
      const goesOn =
        editing?.kind === 'review' && typedSince(written, followupWordsNow(desk.chatId)) !== ''
      setTaskEdit(goesOn ? { ...editing, reason: undefined } : null)
    }
    return { sent: true, intent: 'edit' }
  } catch (error) {
    // The unsent text is still about the original result, even if another one was chosen during the
    // request.
    if (desk.isOpen && followupWordsNow(desk.chatId) === written) setTaskEdit(chosen)
    showFailure(error, 'ticket_send', COPY.notSent)
    return { sent: false, intent: 'edit', errorKind: errorCodeOf(error) }
  } finally {
    desk.state.setState({ roundAsk: null })
  }
}

/** If this fails, the next event loads the chat again. */
const readChat = (id: string) =>
  usePlivan
    .getState()
    .loadTicket(id)
    .catch(() => null)
