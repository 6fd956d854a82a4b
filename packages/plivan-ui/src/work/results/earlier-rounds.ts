import { readLeniently } from '@plivan/contract/read-leniently.ts'
import type { JsonObject } from '@plivan/contract/records/shared.ts'
import {
  type Ticket,
  type TicketResult,
  type TicketSnapshot,
} from '@plivan/contract/records/ticket.ts'
import { type Variant, VariantSchema } from '@plivan/contract/records/variant.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { groupBy } from '../../lib/group-by.ts'
import { listOf, textOf } from './json-fields.ts'

/** A finished round whose results a later round has replaced in the ticket. */
export interface EarlierRound {
  /** Counts from 0. */
  revision: number
  /** The run that made the variants, or null if the service does not say. */
  runId: string | null
  variants: Variant[]
  finishedAt: string
}

type Rounds = Pick<TicketSnapshot, 'results'> & { ticket: Pick<Ticket, 'variants'> }

/**
 * The earlier rounds, oldest first, without those that made no pictures or videos. `jobItems` are
 * the results of the chat's current jobs, which do not count as earlier.
 */
export function earlierRounds(
  { ticket, results }: Rounds,
  jobItems: readonly Pick<Variant, 'id'>[] = [],
): EarlierRound[] {
  const present = new Set([...ticket.variants, ...jobItems].map(({ id }) => id))
  return results
    .flatMap((round) => {
      const variants = itemsOf(round).filter(({ id }) => !present.has(id))
      const { revision, finishedAt, result } = round
      return variants.length > 0 ? { revision, runId: runIdOf(result), variants, finishedAt } : []
    })
    .sort((a, b) => a.revision - b.revision)
}

export const runIdOf = (result: JsonObject | null) => textOf(result?.runId) || null

/** The result of a round with jobs contains the result of each job. */
const itemsOf = ({ result }: TicketResult) =>
  [result, ...listOf(result.results)]
    .flatMap((part) => (isStateObject(part) ? listOf(part.variants) : []))
    .flatMap((entry) => readLeniently(VariantSchema, entry)?.data ?? [])

/**
 * The ticket as it was when the round ended, once for each of its jobs. In a single ticket, the
 * pictures of one job would be taken for an earlier step of another job's videos.
 */
export const ticketsOfRound = (ticket: Ticket, { variants, finishedAt }: EarlierRound): Ticket[] =>
  [...groupBy(variants, ({ ticketId }) => ticketId).values()].map((ofJob) => ({
    ...ticket,
    variants: ofJob,
    execution: { ...ticket.execution, status: 'done', gate: null, finishedAt },
  }))
