import { z } from 'zod'

export type Json = string | number | boolean | null | Json[] | { [name: string]: Json }

/** Any JSON value. It is not checked further, because parsed JSON contains nothing else. */
export const JsonSchema = z.custom<Json>()

export const JsonObjectSchema = z.record(z.string(), JsonSchema)
export type JsonObject = z.infer<typeof JsonObjectSchema>

/** A time as the server writes it. Readers treat a time that they cannot parse as missing. */
export const ISO = z.string().min(1)

export const IdSchema = z.string().min(1).max(64)

/** A yes/no flag in a query string: "true", "false" or left out. */
export const BooleanQuery = z
  .enum(['true', 'false'])
  .default('false')
  .transform((word) => word === 'true')

/** Counts characters as people do: an emoji is one character. */
export const fitsCharacters = (max: number) => (text: string) => Array.from(text).length <= max

/**
 * Text that must stay exactly as it is: quoted words, which are drawn into the ad, and the file
 * names of photos, in which macOS uses rare kinds of spaces.
 */
const EXACT = '[“„«"][^“”„«»"\\n]*[”“»"]|^Product: .*'
/** Only spaces between words, so that lists keep their indentation. */
const BLANKS = String.raw`(?<=\S)[^\S\n]+(?=\S)`
const EXACT_OR_BLANKS = new RegExp(`(${EXACT})|${BLANKS}`, 'gmu')

/**
 * Normalises a text: several spaces become one, and invisible characters from copied text are
 * removed.
 */
export const normalizeText = (text: string) =>
  text
    .normalize('NFC')
    .replaceAll(/[\u00ad\u200b\u2060\ufeff]/g, '')
    .replaceAll(EXACT_OR_BLANKS, (_, exact?: string) => exact ?? ' ')

/** Whether the server's text is the one that was sent, even if its spaces are different. */
export const isSameText = (one: string | null | undefined, other: string | null | undefined) =>
  normalizeText(one ?? '') === normalizeText(other ?? '')

/** A message from the operator to the planner. */
export const ChatTextSchema = z.string().transform(normalizeText)

/** A whole number within the range in which numbers stay exact. */
export const WholeSchema = z.int()
export const CountSchema = z.int().min(0)
