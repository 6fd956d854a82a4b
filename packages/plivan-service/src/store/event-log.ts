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

/** More than a page misses while it is away. */
const EVENTS_MAX = 20_000

/** The log with what is new. The oldest events go many at once, so that most changes cost little. */
export function logged(events: StoredEvent[], news: StoredEvent[]) {
  for (const event of news) events.push(event)
  return events.length > 1.5 * EVENTS_MAX ? events.slice(-EVENTS_MAX) : events
}
