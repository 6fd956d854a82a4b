import { z } from 'zod'
import { CountSchema, JsonSchema } from './shared.ts'

/** "org": shared by the organisation's members; "user": the member's own. */
export const STATE_SCOPES = ['user', 'org'] as const
export const StateScopeSchema = z.enum(STATE_SCOPES)

/** The most keys that one read may request. */
export const STATE_KEYS_MAX = 50
/** The largest value of a slot, as JSON text. */
export const STATE_VALUE_MAX_BYTES = 64 * 1024

/** Rises with every write to a slot, starting at 1. 0 means an empty slot. */
const VersionSchema = CountSchema

export const StateEntrySchema = z.object({
  key: z.string(),
  value: JsonSchema,
  /** Missing from servers that do not count versions. */
  version: VersionSchema.optional(),
})
/** Keys that were never written are left out. */
export const StateEntriesSchema = z.object({ entries: z.array(StateEntrySchema) })

export const SetStateSchema = z.object({
  value: JsonSchema,
  /**
   * The version that the new value is based on. If the slot has another version, nothing is written
   * and the call fails with REVISION_CONFLICT. Without this field, the write always succeeds.
   */
  expectedVersion: VersionSchema.optional(),
})

/** The details of REVISION_CONFLICT: the slot's current value, to merge with and write again. */
export const StateConflictSchema = z.object({ value: JsonSchema, version: VersionSchema })

export type StateScope = z.infer<typeof StateScopeSchema>
export type StateEntry = z.infer<typeof StateEntrySchema>
export type SetState = z.input<typeof SetStateSchema>
export type StateConflict = z.infer<typeof StateConflictSchema>
