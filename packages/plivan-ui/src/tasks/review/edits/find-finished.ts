import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { earlierRounds, runIdOf } from '../../../work/results/earlier-rounds.ts'
import type { TaskEdit } from '../../../work/start/chat-arrival.ts'

/** A result of a chat or of one of its jobs. */
interface FoundResult {
  variant: Variant
  /** The earlier round that made the result, or null if it belongs to the current round. */
  round: number | null
}

interface Made {
  variants: readonly Variant[]
  round: number | null
  /** The run that made the results, or null if the service does not say. */
  runId: string | null
}

/**
 * The finished result that another page asks to change. If the request names a run, results of
 * other runs do not match.
 */
export function findFinished(
  { variantId, runId }: Pick<TaskEdit, 'variantId' | 'runId'>,
  chat: TicketSnapshot,
  jobs: readonly Ticket[],
): FoundResult | null {
  const present = [chat.ticket, ...jobs].map(({ variants, execution }): Made => ({
    variants,
    round: null,
    runId: runIdOf(execution.result),
  }))
  const earlier = earlierRounds(
    chat,
    jobs.flatMap(({ variants }) => variants),
  )
    .toReversed()
    .map(({ revision, ...made }): Made => ({ ...made, round: revision }))
  const found = [...present, ...earlier].flatMap(({ variants, ...made }) =>
    variants.filter(({ id }) => id === variantId).map((variant) => ({ variant, ...made })),
  )
  // If the request names no run, the result of any run matches.
  const fitting = found.filter((made) => !runId || made.runId === null || made.runId === runId)
  return fitting.find((made) => made.runId === runId) ?? fitting[0] ?? null
}
