import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/now.ts'
import { jobState } from './job-state.ts'
import { variantsToReview } from './to-review.ts'

/** What the service does for the operator, in four figures. */
export const useGeneratingCounts = () =>
  generatingCounts(
    usePlivan(({ tickets }) => tickets),
    useNow(),
  )

export function generatingCounts(tickets: Readonly<Record<string, TicketSummary>>, now: number) {
  const counts = { generating: 0, toAnswer: 0, toReview: 0, failed: 0 }
  for (const ticket of Object.values(tickets)) {
    const state = jobState(ticket, now)
    if (state !== null && state !== 'ready') counts[state] += 1
    // Key frames are approved in their chat, which already counts as one to answer.
    if (ticket.archivedAt === null) {
      counts.toReview += variantsToReview(ticket).filter(({ step }) => step !== 'keyframes').length
    }
  }
  return counts
}
