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

/** A whole number within the range in which numbers stay exact. */
export const WholeSchema = z.int()
export const CountSchema = z.int().min(0)
