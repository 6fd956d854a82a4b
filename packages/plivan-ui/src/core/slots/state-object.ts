import type { Json, JsonObject } from '@plivan/contract/records/shared.ts'

/** Use this to check stored values, because an older version may have written another shape. */
export const isStateObject = (value: Json | undefined): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)
