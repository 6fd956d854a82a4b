import { z } from 'zod'

export type Json = string | number | boolean | null | Json[] | { [name: string]: Json }

/** Any JSON value. Whoever reads JSON gets nothing else, so its members need no look. */
export const JsonSchema = z.custom<Json>()

export const JsonObjectSchema = z.record(z.string(), JsonSchema)
export type JsonObject = z.infer<typeof JsonObjectSchema>

/** A time as the server writes it; a reader that cannot parse it treats the time as missing. */
export const ISO = z.string().min(1)

export const IdSchema = z.string().min(1).max(64)

/** A yes/no flag of an address: "true", "false" or left out. */
export const BooleanQuery = z
  .enum(['true', 'false'])
  .default('false')
  .transform((word) => word === 'true')

/** For texts whose length people see counted: an emoji is one character to them. */
export const fitsCharacters = (max: number) => (text: string) => Array.from(text).length <= max

/** Words that shall be drawn, and the name of a photo's file, in which a Mac writes rare blanks. */
const EXACT = '[“„«"][^“”„«»"\\n]*[”“»"]|^Product: .*'
/** The indentation of a list stays too. */
const BLANKS = String.raw`(?<=\S)[^\S\n]+(?=\S)`
const EXACT_OR_BLANKS = new RegExp(`(${EXACT})|${BLANKS}`, 'gmu')

/** Words as they look: "two  videos" has one blank, and what programs hide in copied words is gone. */
export const asItLooks = (text: string) =>
  text
    .normalize('NFC')
    .replaceAll(/[\u00ad\u200b\u2060\ufeff]/g, '')
    .replaceAll(EXACT_OR_BLANKS, (_, exact?: string) => exact ?? ' ')

/** Whether a server holds the words that were sent, in whichever way it writes their blanks. */
export const lookAlike = (one: string | null | undefined, other: string | null | undefined) =>
  asItLooks(one ?? '') === asItLooks(other ?? '')

/** What the operator says to the planner. */
export const SaidSchema = z.string().transform(asItLooks)

/** A whole number within the range in which numbers stay exact. */
export const WholeSchema = z.int()
export const CountSchema = z.int().min(0)
