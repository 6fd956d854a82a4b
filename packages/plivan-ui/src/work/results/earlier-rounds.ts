import { readLeniently } from '@plivan/contract/read-leniently.ts'
import {
  type Ticket,
  type TicketResult,
  type TicketSnapshot,
} from '@plivan/contract/records/ticket.ts'
import { type Variant, VariantSchema } from '@plivan/contract/records/variant.ts'

/** A finished round of a chat whose results a later one has replaced in the ticket. */
export interface EarlierRound {
  /** Counts from 0. */
  revision: number
  variants: Variant[]
  finishedAt: string
}

type Rounds = Pick<TicketSnapshot, 'results'> & { ticket: Pick<Ticket, 'variants'> }

/** The oldest first. Rounds that made no pictures or videos are left out. */
export function earlierRounds({ ticket, results }: Rounds): EarlierRound[] {
  const present = new Set(ticket.variants.map(({ id }) => id))
  return results
    .flatMap((round) => {
      const variants = itemsOf(round).filter(({ id }) => !present.has(id))
      const { revision, finishedAt } = round
      return variants.length > 0 ? { revision, variants, finishedAt } : []
    })
    .sort((a, b) => a.revision - b.revision)
}

const itemsOf = ({ result }: TicketResult) =>
  Array.isArray(result.variants)
    ? result.variants.flatMap((entry) => readLeniently(VariantSchema, entry)?.data ?? [])
    : []

/** The ticket as it was when that round ended. */
export const ticketOfRound = (ticket: Ticket, { variants, finishedAt }: EarlierRound): Ticket => ({
  ...ticket,
  variants,
  execution: { ...ticket.execution, status: 'done', gate: null, finishedAt },
})
