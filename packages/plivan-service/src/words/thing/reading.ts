import type { About, Read, Thing } from '../pieces.ts'
import type { Sense } from '../senses.ts'

/** A thing while it is read, word by word. */
export interface Reading {
  about: About
  start: number
  at: number
  thing: Thing
  /** Looks, lengths and days that belong to it. */
  beside: Read['says']
  /** The thing up to "two" or "the second", in case nothing more of it follows */
  alone?: { to: number; thing: Thing }
}

/** Reads one word of a thing, or leaves it to the next step. "End" stops before that word. */
export type Step = (
  reading: Reading,
  sense: Sense,
  next: Sense | undefined,
) => 'on' | 'end' | 'none' | Read | undefined

/** Ends a thing here, unless more of it follows. */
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
