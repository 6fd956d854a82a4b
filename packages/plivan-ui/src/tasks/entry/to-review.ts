import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { ROUTES } from '../../core/routes.ts'

type Reviewed = Pick<Ticket, 'execution' | 'variants'>

/** The results of a run that stopped for the operator's verdict. */
export const variantsToReview = ({ execution, variants }: Reviewed) =>
  execution.status === 'waiting_review'
    ? variants.filter(
        ({ status, step }) => status === 'pending' && (!execution.gate || step === execution.gate),
      )
    : []

/** Where finished videos are reviewed. Every other verdict is given in the chat. */
export function reviewRouteOf(ticket: Reviewed) {
  const [first] = variantsToReview(ticket)
  return first?.step === 'video' ? ROUTES.libraryReviewOf(first.id) : null
}
