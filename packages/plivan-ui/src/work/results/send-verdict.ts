import { isSameText } from '@plivan/contract/records/shared.ts'
import type { ReviewVariants } from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { parentOf } from '../reading/parent-of.ts'
import { readTicket } from '../reading/ticket-reading.ts'
import { unreadIn } from '../reading/unread-in.ts'
import { sendPaid } from '../start/send-paid.ts'

type Verdict = 'approve' | 'decline' | 'skip'

/** Sends one verdict, and updates the store with the ticket from the answer. */
export async function sendVerdict(ticketId: string, verdict: Verdict, body: ReviewVariants) {
  const { snapshots, tickets } = usePlivan.getState()
  const ticket = snapshots[ticketId]?.ticket ?? tickets[ticketId]
  const before = (ticket?.variants ?? []).filter(({ id }) => body.variantIds.includes(id))
  const answer = await sendPaid(
    ticketId,
    () => api.tickets.variants[verdict](ticketId, body),
    ({ ticket }) =>
      before.length > 0 &&
      before.every((held) => {
        const now = ticket.variants.find(({ id }) => id === held.id)
        return now !== undefined && isTaken(now, held, verdict, body)
      }),
  )
  if (answer.ticket.execution.status === 'done') void readAll(ticketId)
  return answer
}

/**
 * Marks the chat's news as read: after the last verdict in the Library, the operator may never open
 * the chat.
 */
async function readAll(ticketId: string) {
  const { markRead, loadTicket, ...board } = usePlivan.getState()
  for (const id of unreadIn(ticketId, board)) void markRead(id)
  const ticket = board.tickets[ticketId]
  const chat = ticket && parentOf(ticket, board.tickets)
  if (!chat) return
  await loadTicket(chat.id).catch(() => null)
  const now = usePlivan.getState().tickets[chat.id]
  // The chat may have ended with this job. If another job has failed, that is still news.
  if (now && readTicket(now).stage === 'done') await readAll(chat.id)
}

/** Whether the result now has this verdict. An approved result may already be at its next step. */
function isTaken(now: Variant, before: Variant, verdict: Verdict, { message }: ReviewVariants) {
  if (verdict === 'skip') return now.status === 'skipped'
  if (verdict === 'approve') return now.status === 'approved' || now.step !== before.step
  const notes = now.feedback.slice(before.feedback.length)
  return notes.some((note) => isSameText(note.message, message))
}
