import { z } from 'zod'
import type { SuggestionChange } from '../engine/change.ts'

const id = z.string().min(1)
const name = z.string().catch('')
const status = z.enum(['active', 'paused'])
const daily = z.number()

const stepsOf = <Fields extends z.ZodRawShape>(fields: Fields) =>
  z.array(z.object({ id, name, ...fields })).min(1)

/** A change with one invalid step is rejected as a whole. */
export const ChangeSchema = z.discriminatedUnion('kind', [
  z.object({ kind: z.literal('status'), steps: stepsOf({ from: status, to: status }) }),
  z.object({ kind: z.literal('budget'), steps: stepsOf({ from: daily, to: daily }) }),
  z.object({ kind: z.literal('copy'), steps: stepsOf({ adsetId: id, copyName: id }) }),
])

/** Drops fields that a newer version may have added to the steps. */
export const serializeChange = (change: SuggestionChange) => ChangeSchema.parse(change)
