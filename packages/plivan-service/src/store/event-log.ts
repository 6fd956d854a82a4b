import type { JsonObject } from '@plivan/contract/records/shared.ts'

/** An event as the stream sends it to everybody in the organisation. */
export interface StoredEvent {
  /** One count for all events of the service. It never starts again. */
  id: number
  organizationId: string
  at: string
  /** "message" for events of tickets; the others are told apart by name. */
  name: string
  data: JsonObject
}

/** More than a page misses while it is away; the journal would otherwise grow for ever. */
const EVENTS_MAX = 20_000

export const withinLog = (events: StoredEvent[]) => events.slice(-EVENTS_MAX)
