import { STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { z } from 'zod'
import { stateValueBytes } from '../../core/slots/stored-value.ts'

/** Stored lists are parsed leniently: invalid entries are dropped and the others are kept. */

/** A required text. */
export const requiredText = z.string().trim().min(1)

/** An optional text with a default. */
export const text = (missing = '') => z.string().catch(missing)

/** An optional text that is undefined if empty. */
export const optionalText = requiredText.optional().catch(undefined)

/** A flag that is stored only if it is true. */
export const flag = z.literal(true).optional().catch(undefined)

const ListSchema = z.object({ items: z.array(z.unknown()) })

export const itemsOf = <Item>(list: unknown, schema: z.ZodType<Item>): Item[] =>
  (ListSchema.safeParse(list).data?.items ?? []).flatMap((item) => {
    const read = schema.safeParse(item)
    return read.success ? [read.data] : []
  })

export const uniqueBy = <Item>(items: readonly Item[], keyOf: (item: Item) => string) => [
  ...items
    .reduce(
      (found, item) => (found.has(keyOf(item)) ? found : found.set(keyOf(item), item)),
      new Map<string, Item>(),
    )
    .values(),
]

export const fitsSlot = (value: object, maxBytes = STATE_VALUE_MAX_BYTES) =>
  stateValueBytes(value) <= maxBytes
