import { atMetaLimit } from '@plivan/contract/records/execution.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { memoizeEach } from '../../lib/memoize-each.ts'

/**
 * The board as the operator sees it. A job that is held up by Meta's usage limit also holds up its
 * chat, although the server still reports the chat as running.
 */
export const boardOf = memoizeEach((tickets: AccountData['tickets']): AccountData['tickets'] => {
  const heldUp = new Set(
    Object.values(tickets).flatMap(({ parentRemoteId, execution }) =>
      parentRemoteId !== null && atMetaLimit(execution) ? parentRemoteId : [],
    ),
  )
  if (heldUp.size === 0) return tickets
  const isHeldUp = ({ remoteId, execution }: TicketSummary) =>
    remoteId !== null && heldUp.has(remoteId) && execution.status === 'running'
  return Object.fromEntries(
    Object.entries(tickets).map(([id, ticket]) => [
      id,
      isHeldUp(ticket) ? withMetaLimit(ticket) : ticket,
    ]),
  )
})

const withMetaLimit = memoizeEach((ticket: TicketSummary): TicketSummary => ({
  ...ticket,
  execution: { ...ticket.execution, status: 'pending_capacity', queueReason: 'meta_limit' },
}))

export const useBoard = () => usePlivan(({ tickets }) => boardOf(tickets))
