import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { useShallow } from 'zustand/react/shallow'
import { errorCodeOf } from '../../../core/analytics/track.ts'
import type { AccountData } from '../../../core/store/plivan-state.ts'
import { usePlivan } from '../../../core/store/plivan-store.ts'
import { groupBy } from '../../../lib/group-by.ts'
import { showFailure } from '../../../work/answers/show-result.ts'
import { reviewGateDecided } from '../../../work/reading/chat-events.ts'
import { addVerdict, sendNotes } from '../../../work/record/task-changes.ts'
import { setTaskEdit, useTaskMockStore } from '../../../work/record/task-mock-store.ts'
import { verdictTaken } from '../../../work/record/task-record.ts'
import { sendVerdict } from '../../../work/results/send-verdict.ts'
import { followupWordsNow } from '../../compose/followup/followup-words.ts'
import { NOTE_MAX } from '../../model/constants.ts'
import {
  nextVersion,
  notesMessage,
  notesRefusal,
  type OpenNotes,
  openNotes,
  pinsOfNotes,
} from '../notes/picture-notes.ts'
import { REVIEW_COPY } from '../review-copy.ts'
import { gateDecision } from './gate-decision.ts'
import { isWritingAbout } from './judge.ts'
import { reviewDesk, type ReviewDesk, useReview } from './review-desk.ts'

const COPY = REVIEW_COPY.refused

/** The unsent notes in a chat and its jobs, and the version that sending them makes. */
export function useMakeVersion(chatId: string) {
  const sheets = usePlivan(useShallow(({ snapshots }) => snapshotsOfChat(chatId, snapshots)))
  const tasks = useTaskMockStore((state) => state.tasks)
  const busy = useReview(chatId, ({ judging }) => judging.length > 0)
  const open = openNotes(ticketsOf(sheets), tasks)
  return {
    open,
    count: open.flatMap(({ notes }) => notes).length,
    version: nextVersion(open, sheets),
    busy,
    send: () => void makeVersion(reviewDesk(chatId), sheets),
  }
}

/** The chat first, then its jobs. */
function snapshotsOfChat(chatId: string, snapshots: AccountData['snapshots']) {
  const jobs = Object.values(snapshots).filter(({ ticket }) => ticket.parentId === chatId)
  return [snapshots[chatId] ?? [], jobs].flat()
}

const ticketsOf = (sheets: readonly TicketSnapshot[]) => sheets.map(({ ticket }) => ticket)

/** Sends the notes, so that each of their results gets a new version. */
export async function makeVersion(desk: ReviewDesk, sheets: readonly TicketSnapshot[]) {
  const open = openNotes(ticketsOf(sheets), useTaskMockStore.getState().tasks)
  const variants = open.map(({ variant }) => variant)
  const ids = variants.map(({ id }) => id)
  const isBusy = desk.state.getState().judging.some((id) => ids.includes(id))
  if (open.length === 0 || isBusy || isRefused(open)) return
  // The new version would not include a note that is still being written.
  if (isWritingAbout(desk, ids)) return desk.state.setState({ failure: COPY.isEdited })

  const at = new Date().toISOString()
  const version = nextVersion(open, sheets)
  const texts = open.flatMap(({ notes }) => notes.map(({ text }) => text.trim()))
  const decision = gateDecision(variants, {
    verdict: 'decline',
    press: 'makeVersion',
    noteLength: texts.join('').length,
    pinsCount: texts.length,
  })
  desk.state.setState(({ judging }) => ({ judging: [...judging, ...ids], failure: null }))
  const { landed, failure } = await sendOneByOne(open)
  for (const [ticket, sent] of groupBy(landed, (entry) => entry.ticket)) {
    const judged = sent.map(({ variant }) => variant)
    addVerdict(ticket.id, {
      press: 'makeVersion',
      step: judged[0]?.step ?? '',
      at,
      variantIds: judged.map(({ id }) => id),
      runStartedAt: ticket.execution.startedAt,
      version,
      ...verdictTaken({ ticket: sent.at(-1)?.answer ?? ticket }, judged),
    })
  }
  stopEditing(desk.chatId, landed)
  desk.state.setState(({ judging }) => ({ judging: judging.filter((id) => !ids.includes(id)) }))
  reviewGateDecided(decision, failure === null, errorCodeOf(failure))
}

/** Resets the message box if it asks what to change in a result whose notes have just been sent. */
function stopEditing(chatId: string, landed: readonly Landed[]) {
  const { editing } = useTaskMockStore.getState()
  const isSent = landed.some(({ variant }) => variant.id === editing?.variantId)
  if (isSent && !followupWordsNow(chatId).trim()) setTaskEdit(null)
}

function isRefused(open: readonly OpenNotes[]) {
  if (open.some(({ notes }) => notesMessage(notes).length > NOTE_MAX)) {
    showFailure(COPY.noteTooLong(NOTE_MAX), 'ticket_version_note_too_long')
    return true
  }
  const refusal = open.flatMap(({ notes }) => notesRefusal(notes) ?? [])[0]
  if (refusal) showFailure(refusal, 'ticket_version_note_refused')
  return refusal !== undefined
}

interface Landed {
  ticket: Ticket
  variant: Variant
  answer: Ticket
}

/** Sends the notes one result at a time. Notes that could not be sent are kept. */
async function sendOneByOne(open: readonly OpenNotes[]) {
  const landed: Landed[] = []
  let failure: unknown = null
  for (const { ticket, variant, notes } of open) {
    try {
      const answer = await sendVerdict(ticket.id, 'decline', {
        variantIds: [variant.id],
        step: variant.step,
        message: notesMessage(notes),
        pins: pinsOfNotes(notes),
      })
      sendNotes(ticket.id, variant.id, notes)
      landed.push({ ticket, variant, answer: answer.ticket })
    } catch (error) {
      failure ??= error
      showFailure(error, 'ticket_version_send', COPY.notSent)
    }
  }
  return { landed, failure }
}
