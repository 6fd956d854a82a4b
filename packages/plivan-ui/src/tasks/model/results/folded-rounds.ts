import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { TicketResult } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { failedRunResult } from '../messages/run-explanation.ts'

/**
 * The results of rounds that ended before the ticket's current variants were created. Without
 * variants, returns all results.
 */
export function roundsBeforeItems(results: readonly TicketResult[], variants: readonly Variant[]) {
  const begun = Math.min(...variants.map(({ createdAt }) => Date.parse(createdAt)))
  return results.filter(({ finishedAt }) => Date.parse(finishedAt) < begun)
}

/** The earlier rounds, except those that another part of the chat shows. */
export function foldedRounds(
  results: readonly TicketResult[],
  variants: readonly Variant[],
  shown: readonly { revision: number }[],
  execution: TicketExecution,
) {
  const shownRevisions = new Set(shown.map(({ revision }) => revision))
  const explained = failedRunResult(execution, results)
  return roundsBeforeItems(results, variants).filter(
    (round) => !shownRevisions.has(round.revision) && round !== explained,
  )
}
