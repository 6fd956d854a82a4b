import { useMemo } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useTaskMockStore } from '../state/task-mock-store.ts'
import { reviewCounts, useReviewQueue } from './review-queue.ts'
import { ticketNeedsYou } from './ticket-needs-you.ts'

/** The counts on the rail's items. */
export function useNavCounts() {
  const tickets = usePlivan((state) => state.tickets)
  const records = useTaskMockStore((state) => state.tasks)
  const queue = useReviewQueue()
  return useMemo(
    () => ({
      tasks: Object.values(tickets).filter((ticket) => ticketNeedsYou(ticket, records)).length,
      library: reviewCounts(queue).library,
    }),
    [tickets, records, queue],
  )
}
