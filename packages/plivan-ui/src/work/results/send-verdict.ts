import { lookAlike } from '@plivan/contract/records/shared.ts'
import type { ReviewVariants } from '@plivan/contract/records/ticket-actions.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { unreadIn } from '../reading/unread-in.ts'
import { sendPaid } from '../start/send-paid.ts'

type Verdict = 'approve' | 'decline' | 'skip'

/** Sends one verdict. The store then holds the ticket as the answer tells it. */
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
  if (answer.ticket.execution.status === 'done') readAll(ticketId)
  return answer
}

/** Whoever gives the last verdict in the Library may never open the chat, whose news would stay. */
function readAll(ticketId: string) {
  const { markRead, ...board } = usePlivan.getState()
  for (const id of unreadIn(ticketId, board)) void markRead(id)
}

/** Whether the result has this verdict now. An approved one may be at its next step already. */
function isTaken(now: Variant, before: Variant, verdict: Verdict, { message }: ReviewVariants) {
  if (verdict === 'skip') return now.status === 'skipped'
  if (verdict === 'approve') return now.status === 'approved' || now.step !== before.step
  const notes = now.feedback.slice(before.feedback.length)
  return notes.some((note) => lookAlike(note.message, message))
}
