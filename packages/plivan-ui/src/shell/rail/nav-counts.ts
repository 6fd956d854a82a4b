import { useMemo } from 'react'
import { useOffFlowCount } from '../../flows/entry/off-flows.ts'
import { useBoard } from '../../work/reading/board.ts'
import { ticketNeedsYou } from '../../work/reading/ticket-reading.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { reviewCounts, useReviewQueue } from '../../work/results/review-queue.ts'

export function useNavCounts() {
  const tickets = useBoard()
  const records = useTaskMockStore((state) => state.tasks)
  const queue = useReviewQueue()
  const retargeting = useOffFlowCount()
  return useMemo(
    () => ({
      tasks: Object.values(tickets).filter((ticket) => ticketNeedsYou(ticket, records)).length,
      library: reviewCounts(queue).library,
      retargeting,
    }),
    [tickets, records, queue, retargeting],
  )
}
