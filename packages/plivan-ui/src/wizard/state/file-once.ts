import type { CreateTicket } from '@plivan/contract/records/ticket-create.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { isUnanswered } from '../../core/actions/action-result.ts'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'

interface Try {
  request: string
  /** The chats that were there before it. */
  before: ReadonlySet<string>
}

/** The last try, while nobody knows what became of it. */
let unsure: Try | undefined
onSignOut(() => {
  unsure = undefined
})

/**
 * Begins a chat whose work is paid for at once. Its answer can get lost after the work has begun, so
 * the chat itself counts as the answer too, and another try looks for it before it pays again.
 */
export async function fileOnce(body: CreateTicket): Promise<TicketSummary> {
  const { request } = body
  const earlier = unsure?.request === request ? unsure : undefined
  const made = earlier && chatOf(earlier, (await api.tickets.list()).tickets)
  const now = earlier ?? { request, before: new Set(Object.keys(usePlivan.getState().tickets)) }
  const board = watchBoard(now)
  unsure = now
  try {
    const card = made ?? (await Promise.race([api.tickets.create(body), board.shown]))
    unsure = undefined
    return card
  } catch (error) {
    if (!isUnanswered(error)) unsure = undefined
    throw error
  } finally {
    board.stop()
  }
}

const chatOf = ({ request, before }: Try, tickets: readonly TicketSummary[]) =>
  tickets.find(({ id, latestRequest }) => !before.has(id) && latestRequest?.text === request)

function watchBoard(attempt: Try) {
  let stop = () => {}
  const shown = new Promise<TicketSummary>((resolve) => {
    stop = usePlivan.subscribe(({ tickets }) => {
      const made = chatOf(attempt, Object.values(tickets))
      if (made) resolve(made)
    })
  })
  return { shown, stop }
}
