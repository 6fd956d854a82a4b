import { thousandths } from '../../kit/player/clips.ts'
import { COLOUR } from '../entry/colour.ts'
import { DESIGN_LAYER_ID_MAX } from '../entry/design-limits.ts'

/** The reason why a design cannot be saved, as one sentence for the operator. */
export class DesignProblem extends Error {}

export function refuse(problem: string): never {
  throw new DesignProblem(problem)
}

export type Raw = Record<string, unknown>

export const isRecord = (raw: unknown): raw is Raw =>
  typeof raw === 'object' && raw !== null && !Array.isArray(raw)

/** Formats a time, length or scale for a message: "2.5", "0.333". */
export const shown = (value: number) => String(thousandths(value))

export function numberIn(raw: unknown, min: number, max: number, what: string, where: string) {
  if (typeof raw !== 'number' || !Number.isFinite(raw)) {
    return refuse(`${where}: ${what} must be a number.`)
  }
  return raw >= min && raw <= max
    ? raw
    : refuse(`${where}: ${what} must be between ${min} and ${max}, not ${raw}.`)
}

export function colourOf(raw: unknown, what: string, where: string) {
  const colour = typeof raw === 'string' ? raw.trim().toLowerCase() : ''
  return COLOUR.test(colour)
    ? colour
    : refuse(`${where}: ${what} must be a hex colour like #ff5a36.`)
}

const ID = new RegExp(`^[\\w-]{1,${DESIGN_LAYER_ID_MAX}}$`)

/** Reads an id and adds it to `seen`, the ids of the same list so far. Refuses a duplicate. */
export function idOf(raw: unknown, where: string, seen: Set<string>) {
  if (typeof raw !== 'string' || !ID.test(raw)) {
    return refuse(`${where}: the id must be 1 to ${DESIGN_LAYER_ID_MAX} letters, digits, _ or -.`)
  }
  if (seen.has(raw)) return refuse(`${where}: the id "${raw}" is used twice.`)
  seen.add(raw)
  return raw
}

export const lengthOf = (text: string) => Array.from(text).length
