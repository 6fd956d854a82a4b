import { type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'

/** Leaves out members without a value, as the server does. */
export const toStored = (value: object): JsonObject =>
  JsonObjectSchema.parse(JSON.parse(JSON.stringify(value)))

/** How much room a value takes in its slot. */
export const stateValueBytes = (value: object) =>
  new TextEncoder().encode(JSON.stringify(value)).length
