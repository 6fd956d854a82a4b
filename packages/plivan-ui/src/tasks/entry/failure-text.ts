import {
  type ExecutionFailureCause,
  type ExecutionFailureCode,
  SERVICE_FAULT_CAUSES,
  type TicketExecution,
} from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'

const FAILURE_COPY = {
  credits: 'Not enough credits',
  creditsOf: (needed: number, left: number) => `Not enough credits: ${needed} needed, ${left} left`,
  ours: 'Something went wrong on our side',
  page: 'The product page could not be read',
  notFinished: 'This could not be finished',
}

/** These say more than the cause that may come with them. */
const CODES: Partial<Record<ExecutionFailureCode, string>> = {
  page_blocked: FAILURE_COPY.page,
  page_unreachable: FAILURE_COPY.page,
  could_not_start: 'This could not be started',
}

const CAUSES: Partial<Record<ExecutionFailureCause, string>> = {
  content_not_allowed: 'This content is not allowed in ads',
  took_too_long: 'This took too long and was stopped',
}

/** A failed run in the operator's words. */
export function failureText({
  failureCode: code,
  failureCause: cause,
  creditsNeeded: needed,
  creditsLeft: left,
}: TicketExecution) {
  // A fault of the service outweighs whatever it led to.
  if (SERVICE_FAULT_CAUSES.some((ours) => ours === cause)) return FAILURE_COPY.ours
  if (code === 'not_enough_credits') {
    return needed != null && left != null
      ? FAILURE_COPY.creditsOf(needed, left)
      : FAILURE_COPY.credits
  }
  const said = (code && CODES[code]) ?? (cause && CAUSES[cause])
  return said ?? (code === 'restarted' ? FAILURE_COPY.ours : FAILURE_COPY.notFinished)
}

/** The failure stays in sight until somebody puts it away, which older servers cannot note. */
export const keepsFailureLine = ({ archivedAt, execution }: Ticket) =>
  archivedAt === null && execution.status === 'failed' && execution.dismissedAt === null
