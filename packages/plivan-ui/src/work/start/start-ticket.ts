import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { errorCodeOf, type EventProperties, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage, isNetworkError } from '../../core/errors/api-error.ts'
import { createUserStorage } from '../../core/storage/user-storage.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { HOUR } from '../../lib/times.ts'

/**
 * Begins a chat, and puts it on the board. Everything that may cost credits starts here: an answer
 * can get lost after the work has begun, so the chat itself counts as the answer too, and another
 * try looks for it before it sends and pays again.
 *
 * `facts` are what product events tell about it. Null when the operator has signed out meanwhile.
 * Throws when nothing was started, as far as anybody knows.
 */
export async function startTicket(
  body: CreateTicket,
  facts: EventProperties,
): Promise<TicketSummary | null> {
  const userId = usePlivan.getState().session?.user.id
  const submission = ticketSubmission(facts)
  const card = await fileOnce(body).catch((error: unknown) => {
    submission.failed(error)
    throw error
  })
  submission.created(card.id)
  const { session, upsertTicket } = usePlivan.getState()
  if (session?.user.id !== userId) return null
  upsertTicket(card)
  return card
}

/** What to tell the operator when that failed. `failed` puts the reason of a refusal into words. */
export const startFailure = (error: unknown, failed = (reason: string) => reason) =>
  isUnanswered(error) ? MAY_HAVE_BEGUN : failed(errorMessage(error))

const MAY_HAVE_BEGUN = 'No answer came. Try again: what has begun is not made or paid for twice.'

const TrySchema = z.object({ key: z.string(), at: z.number() })
type Try = z.infer<typeof TrySchema>

/** Later the same words are a new order. */
const TRY_LASTS_MS = HOUR

/**
 * By what was sent, the orders of which nobody knows what became. They outlive the window, which may
 * be loaded again while an order is on its way.
 */
const storage = createUserStorage('started-work', z.record(z.string(), TrySchema))
const unsure = {
  get(sent: string) {
    const held = storage.read()?.[sent]
    return held && Date.now() - held.at < TRY_LASTS_MS ? held : undefined
  },
  set: (sent: string, attempt: Try) => storage.write({ ...storage.read(), [sent]: attempt }),
  delete(sent: string) {
    const { [sent]: _, ...rest } = storage.read() ?? {}
    storage.write(Object.keys(rest).length > 0 ? rest : null)
  },
}

async function fileOnce(body: CreateTicket): Promise<TicketSummary> {
  const sent = JSON.stringify(body)
  const attempt = unsure.get(sent) ?? { key: crypto.randomUUID(), at: Date.now() }
  const order = { ...body, key: attempt.key }
  const board = watchBoard(attempt.key)
  unsure.set(sent, attempt)
  try {
    const card = await Promise.race([api.tickets.create(order), board.shown])
    unsure.delete(sent)
    return card
  } catch (error) {
    // Without an answer it may still be on its way, so the next try is the same order.
    if (!(isUnanswered(error) || isNetworkError(error))) unsure.delete(sent)
    throw error
  } finally {
    board.stop()
  }
}

function watchBoard(key: string) {
  let stop = () => {}
  const shown = new Promise<TicketSummary>((resolve) => {
    stop = usePlivan.subscribe(({ tickets }) => {
      const made = Object.values(tickets).find((ticket) => ticket.key === key)
      if (made) resolve(made)
    })
  })
  return { shown, stop }
}

/** Reports once what became of a new chat that is being sent. */
export function ticketSubmission(facts: EventProperties) {
  const elapsed = startTimer()
  const tell = (outcome: EventProperties) =>
    track('ticket_submitted', { ...facts, ...outcome, latency_ms: elapsed() })

  return {
    created: (ticketId: string) => tell({ outcome: 'created', ticket_id: ticketId }),
    failed: (cause: unknown) =>
      tell({
        outcome: 'failed',
        reason: isNetworkError(cause) ? 'network' : 'server_error',
        error_code: errorCodeOf(cause),
      }),
    /** The draft itself could not be sent. */
    invalid: (code: string) =>
      tell({ outcome: 'failed', reason: 'draft_invalid', error_code: code }),
  }
}
