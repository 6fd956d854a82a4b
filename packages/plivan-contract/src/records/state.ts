import { z } from 'zod'
import { CountSchema, JsonSchema } from './shared.ts'

/** "org": shared by the organisation's members; "user": the member's own. */
export const STATE_SCOPES = ['user', 'org'] as const
export const StateScopeSchema = z.enum(STATE_SCOPES)

/** The most keys that one read may name. */
export const STATE_KEYS_MAX = 50
/** The largest value of a slot, as JSON text. */
export const STATE_VALUE_MAX_BYTES = 64 * 1024

/** Rises with every write of a slot, from 1; 0 stands for a slot that holds nothing. */
const VersionSchema = CountSchema

export const StateEntrySchema = z.object({
  key: z.string(),
  value: JsonSchema,
  /** Left out by a server that does not count them. */
  version: VersionSchema.optional(),
})
/** Keys that were never written are left out. */
export const StateEntriesSchema = z.object({ entries: z.array(StateEntrySchema) })

export const SetStateSchema = z.object({
  value: JsonSchema,
  /**
   * The version that the new value was made from. When the slot has another one, nothing is
   * written and the call fails with REVISION_CONFLICT. Left out, the write always succeeds.
   */
  expectedVersion: VersionSchema.optional(),
})

/** The details of that failure: what the slot holds now, to merge with and write again. */
export const StateConflictSchema = z.object({ value: JsonSchema, version: VersionSchema })

export type StateScope = z.infer<typeof StateScopeSchema>
export type StateEntry = z.infer<typeof StateEntrySchema>
export type SetState = z.input<typeof SetStateSchema>
export type StateConflict = z.infer<typeof StateConflictSchema>
