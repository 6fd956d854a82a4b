import { type JsonObject, JsonObjectSchema } from '@plivan/contract/records/shared.ts'

/** Leaves out undefined properties, as the server does. */
export const toStored = (value: object): JsonObject =>
  JsonObjectSchema.parse(JSON.parse(JSON.stringify(value)))

export const stateValueBytes = (value: object) =>
  new TextEncoder().encode(JSON.stringify(value)).length
