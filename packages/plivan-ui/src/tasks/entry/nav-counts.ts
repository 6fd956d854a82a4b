import { useMemo } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useTaskMockStore } from '../state/task-mock-store.ts'
import { reviewCounts, reviewQueue } from './review-queue.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'

/** The counts on the rail's items. */
export function useNavCounts() {
  const tickets = usePlivan((state) => state.tickets)
  const records = useTaskMockStore((state) => state.tasks)
  return useMemo(
    () => ({
      tasks: Object.values(tickets).filter((ticket) => ticketNeedsYou(ticket, records)).length,
      library: reviewCounts(reviewQueue(tickets)).library,
    }),
    [tickets, records],
  )
}
