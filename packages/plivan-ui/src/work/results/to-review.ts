import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { ROUTES } from '../../core/routes.ts'
import { IMAGE_STEP, VIDEO_LAST_GATE } from '../constants.ts'

type Reviewed = Pick<Ticket, 'execution' | 'variants'>

/** The variants that wait for a verdict at the run's gate. */
export const gatePending = ({ execution, variants }: Reviewed) =>
  execution.status === 'waiting_review'
    ? variants.filter(
        ({ status, step }) => status === 'pending' && (!execution.gate || step === execution.gate),
      )
    : []

const RESULT_STEPS: readonly string[] = [IMAGE_STEP, VIDEO_LAST_GATE]

/** Only the finished videos and pictures. Key frames and samples are approved in the chat. */
export const resultsToReview = (ticket: Reviewed) =>
  gatePending(ticket).filter(({ step }) => RESULT_STEPS.includes(step))

/** Where finished videos are reviewed. Every other verdict is given in the chat. */
export function reviewRouteOf(ticket: Reviewed) {
  const [first] = gatePending(ticket)
  return first?.step === VIDEO_LAST_GATE ? ROUTES.libraryReviewOf(first.id) : null
}
