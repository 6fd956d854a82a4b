import {
  type Board,
  type TicketSummary,
  TicketSummarySchema,
} from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { readAnswer } from './read-answer.ts'

/** The cards that the page holds, by ticket. */
export type HeldCards = Readonly<Record<string, TicketSummary>>

const FrameSchema = z.object({ tickets: z.array(z.unknown()), cursor: z.int() })

/**
 * Reads a board card by card. Most cards of a large board are as they were: those come back as the
 * very objects that are held, so that nothing that shows them is drawn again.
 */
export function readBoard(answer: unknown, held: HeldCards = {}): Board {
  const { tickets, cursor } = readAnswer(FrameSchema, answer, 'board')
  return { cursor, tickets: tickets.flatMap((card) => readCard(card, held) ?? []) }
}

function readCard(card: unknown, held: HeldCards) {
  const before = held[idOf(card)]
  if (before && isSame(card, before)) return before
  try {
    const read = readAnswer(TicketSummarySchema, card, 'board')
    // The answer may hold what reading drops, such as the fields of a newer server.
    return before && isSame(read, before) ? before : read
  } catch {
    // The log says which card is missing, and why.
    return undefined
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

const idOf = (card: unknown) => (isRecord(card) ? String(card.id) : '')

/** Whether the answer says what is held. Plain loops, since a board has thousands of cards. */
function isSame(answered: unknown, held: unknown): boolean {
  if (answered === held) return true
  if (!isRecord(answered) || !isRecord(held)) return false
  if (Array.isArray(held) && answered.length !== held.length) return false
  for (const key in answered) if (!isSame(answered[key], held[key])) return false
  for (const key in held) if (answered[key] === undefined && !isFilledIn(held[key])) return false
  return true
}

/** What reading a card puts in place of a field that the server leaves out. */
const isFilledIn = (value: unknown) =>
  value === null || (Array.isArray(value) && value.length === 0)
