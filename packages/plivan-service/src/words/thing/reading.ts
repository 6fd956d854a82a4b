import type { About, Read, Thing } from '../pieces.ts'
import type { Sense } from '../senses.ts'

/** The state while a thing is read word by word */
export interface Reading {
  about: About
  start: number
  at: number
  thing: Thing
  /** The looks, lengths, prices and occasions that belong to it */
  beside: Read['says']
  /** The thing up to "two" or "the second", in case it ends there */
  alone?: { to: number; thing: Thing }
}

/**
 * Reads one word of a thing, or returns undefined to leave it to the next step. "end" stops before
 * the word, and "none" means that there is no thing.
 */
export type Step = (
  reading: Reading,
  sense: Sense,
  next: Sense | undefined,
) => 'on' | 'end' | 'none' | Read | undefined

/** Marks where the thing ends if no more words belong to it. */
export const markPossibleEnd = (reading: Reading, more: Partial<Thing> = {}) => {
  reading.alone = { to: reading.at + 1, thing: { ...reading.thing, ...more } }
  return 'on' as const
}

export const thingUntil = (
  { thing, beside }: Reading,
  to: number,
  more: Partial<Thing> = {},
): Read => ({
  to,
  says: [{ is: 'thing', thing: { ...thing, ...more } }, ...beside],
})
