import { z } from 'zod'
import { JsonSchema } from './shared.ts'

/** "org": shared by the organisation's members; "user": the member's own. */
export const STATE_SCOPES = ['user', 'org'] as const
export const StateScopeSchema = z.enum(STATE_SCOPES)

/** The most keys that one read may name. */
export const STATE_KEYS_MAX = 50
/** The largest value of a slot, as JSON text. */
export const STATE_VALUE_MAX_BYTES = 64 * 1024

export const StateEntrySchema = z.object({ key: z.string(), value: JsonSchema })
/** Keys that were never written are left out. */
export const StateEntriesSchema = z.object({ entries: z.array(StateEntrySchema) })

export type StateScope = z.infer<typeof StateScopeSchema>
export type StateEntry = z.infer<typeof StateEntrySchema>
