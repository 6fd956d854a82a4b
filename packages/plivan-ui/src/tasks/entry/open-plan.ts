import type { TicketSummary } from '@plivan/contract/records/ticket.ts'

/**
 * Whether a plan waits to be run. When its start has failed, for example for lack of credits, the
 * failure is shown instead, although the server still calls the plan ready.
 */
export function hasOpenPlan({
  planReady,
  latestRequest,
  execution: { status, finishedAt },
}: Pick<TicketSummary, 'planReady' | 'latestRequest' | 'execution'>) {
  const hasFailed =
    status === 'failed' && Date.parse(finishedAt ?? '') > Date.parse(latestRequest?.createdAt ?? '')
  return planReady && !hasFailed
}
