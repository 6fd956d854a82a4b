import { isSameText } from '@plivan/contract/records/shared.ts'
import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import { isJobTicket, type TicketSummary } from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { create } from 'zustand'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { startTimer } from '../../core/analytics/timer.ts'
import { errorCodeOf, type EventProperties, track } from '../../core/analytics/track.ts'
import { api } from '../../core/api/api.ts'
import { isAbortError } from '../../core/errors/abort.ts'
import { errorMessage, isNetworkError } from '../../core/errors/api-error.ts'
import { onUserLeft } from '../../core/sign-out.ts'
import { keepUnsent } from '../../core/storage/keep-unsent.ts'
import { isBoardFiltered } from '../../core/store/board-actions.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { DAY } from '../../lib/times.ts'

interface OrderName {
  /** Two attempts with the same value are the same order. */
  order: string
  /** Identifies the order on the server. Another window that sends the same key begins nothing new. */
  key: string
}

/**
 * Begins a chat, and puts it on the board. Everything that may cost credits starts here. An answer
 * can get lost after the work has begun, so each order has a key, with which a retry finds that
 * work instead of paying again.
 *
 * `facts` are added to the product event. Returns null if the operator has signed out during the
 * request. Throws when no started work was found.
 */
export async function startTicket(
  body: CreateTicket,
  facts: EventProperties,
  { order = JSON.stringify(body), key = crypto.randomUUID() }: Partial<OrderName> = {},
): Promise<TicketSummary | null> {
  const userId = usePlivan.getState().session?.user.id
  const submission = ticketSubmission(facts)
  const card = await fileOnce(body, { order, key }).catch((error: unknown) => {
    submission.failed(error)
    throw error
  })
  submission.created(card.id)
  const { session, upsertTicket } = usePlivan.getState()
  if (session?.user.id !== userId) return null
  upsertTicket(card)
  return card
}

/**
 * What to tell the operator when `startTicket` failed. `failed` turns the reason of a refusal into
 * a sentence.
 */
export const startFailure = (error: unknown, failed = (reason: string) => reason) =>
  isUnanswered(error) ? MAY_HAVE_BEGUN : failed(errorMessage(error))

const MAY_HAVE_BEGUN = 'No answer came. Try again: what has begun is not made or paid for twice.'

const TrySchema = z.object({
  key: z.string(),
  request: z.string(),
  /** The ids of the chats that existed before the attempt. */
  before: z.array(z.string()),
  at: z.number(),
})
type Try = z.infer<typeof TrySchema>

/**
 * "Try again" may stay on the screen overnight or over a weekend. After this time, the same words
 * are a new order.
 */
const TRY_LASTS_MS = 7 * DAY

/**
 * The orders whose outcome is unknown. They survive an expired session and a reload of the page,
 * which can happen while a request is on its way.
 */
const useTries = create<Readonly<Record<string, Try>>>(() => ({}))
onUserLeft(() => useTries.setState({}, true))
keepUnsent(useTries, {
  name: 'started-work',
  schema: z.record(z.string(), TrySchema),
  written: (tries) => (Object.keys(tries).length > 0 ? tries : null),
  putBack: (tries) => tries,
})
const unsure = {
  get(order: string) {
    const held = useTries.getState()[order]
    return held && Date.now() - held.at < TRY_LASTS_MS ? held : undefined
  },
  set: (order: string, attempt: Try) => useTries.setState({ [order]: attempt }),
  delete(order: string) {
    const { [order]: _, ...rest } = useTries.getState()
    useTries.setState(rest, true)
  },
}

async function fileOnce(body: CreateTicket, { order, key }: OrderName): Promise<TicketSummary> {
  const earlier = unsure.get(order)
  const attempt = earlier ?? {
    key,
    request: body.request,
    before: await ownChats(),
    at: Date.now(),
  }
  const made = earlier && (await findOnServer(earlier))
  const board = watchBoard(attempt)
  unsure.set(order, attempt)
  try {
    const card = made ?? (await Promise.race([api.tickets.create(body, attempt.key), board.shown]))
    unsure.delete(order)
    return card
  } catch (error) {
    const found = isUnanswered(error) && (await findOnServer(attempt).catch(() => undefined))
    // A request without an answer may still arrive, so the next attempt counts as the same order.
    // That includes a request that was dropped because the session ended.
    const isUnsure = isUnanswered(error) || isNetworkError(error) || isAbortError(error)
    if (found || !isUnsure) unsure.delete(order)
    if (found) return found
    throw error
  } finally {
    board.stop()
  }
}

/**
 * The ids of the operator's chats, read from the server when the board is not loaded or is
 * filtered.
 */
async function ownChats() {
  const { tickets, boardLoaded, boardFilter } = usePlivan.getState()
  const isOwn = boardLoaded && !isBoardFiltered(boardFilter)
  // A board that cannot be read must not keep the work from starting.
  const read = isOwn ? null : await api.tickets.list().catch(() => null)
  return read ? read.tickets.map(({ id }) => id) : Object.keys(tickets)
}

const findOnServer = async (attempt: Try) => begunBy(attempt, (await api.tickets.list()).tickets)

/**
 * A server that does not support keys returns none. In that case a new chat with the same words is
 * the match.
 */
const begunBy = ({ key, request, before }: Try, tickets: readonly TicketSummary[]) =>
  tickets.find((ticket) =>
    ticket.key
      ? ticket.key === key
      : !isJobTicket(ticket) &&
        isSameText(ticket.latestRequest?.text, request) &&
        !before.includes(ticket.id),
  )

function watchBoard(attempt: Try) {
  let stop = () => {}
  const shown = new Promise<TicketSummary>((resolve) => {
    stop = usePlivan.subscribe(({ tickets }) => {
      const made = begunBy(attempt, Object.values(tickets))
      if (made) resolve(made)
    })
  })
  return { shown, stop }
}

/** Reports the outcome of sending a new chat as a product event. */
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
    /** The draft was invalid and was not sent. */
    invalid: (code: string) =>
      tell({ outcome: 'failed', reason: 'draft_invalid', error_code: code }),
  }
}
