import {
  type Board,
  type TicketSummary,
  TicketSummarySchema,
} from '@plivan/contract/records/ticket.ts'
import { z } from 'zod'
import { createYielder } from '../../lib/yielder.ts'
import { readAnswer } from './read-answer.ts'

/** The cards that the page holds, by ticket id. */
export type HeldCards = Readonly<Record<string, TicketSummary>>

const FrameSchema = z.object({ tickets: z.array(z.unknown()), cursor: z.int() })

/**
 * Reads a board card by card, with pauses, so that a long board does not block the window. Returns
 * the held object for an unchanged card, so that its components do not render again.
 */
export async function readBoard(answer: unknown, held: HeldCards = {}): Promise<Board> {
  const { tickets, cursor } = readAnswer(FrameSchema, answer, 'board')
  const read: TicketSummary[] = []
  const pause = createYielder()
  for (const answered of tickets) {
    const card = readCard(answered, held)
    if (card) read.push(card)
    await pause()
  }
  return { cursor, tickets: read }
}

function readCard(card: unknown, held: HeldCards) {
  const before = held[idOf(card)]
  if (before && isSame(card, before)) return before
  try {
    const read = readAnswer(TicketSummarySchema, card, 'board')
    // The schema drops unknown fields, after which the card may equal the held one.
    return before && isSame(read, before) ? before : read
  } catch {
    // `readAnswer` has logged the error.
    return undefined
  }
}

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null

const idOf = (card: unknown) => (isRecord(card) ? String(card.id) : '')

/** Compares an answer with a held record. Plain loops are fast enough for thousands of cards. */
function isSame(answered: unknown, held: unknown): boolean {
  // Treats missing and null as equal.
  if ((answered ?? null) === (held ?? null)) return true
  if (!isRecord(answered) || !isRecord(held)) return false
  if (Array.isArray(held) && answered.length !== held.length) return false
  for (const key in answered) if (!isSame(answered[key], held[key])) return false
  for (const key in held) if (answered[key] === undefined && !isFilledIn(held[key])) return false
  return true
}

/** The schema fills in these values for missing fields. */
const isFilledIn = (value: unknown) =>
  value === null || (Array.isArray(value) && value.length === 0)
