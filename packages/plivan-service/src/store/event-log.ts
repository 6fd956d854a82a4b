import type { JsonObject } from '@plivan/contract/records/shared.ts'

/** An event, which the stream sends to all members of the organisation. */
export interface StoredEvent {
  /** Counts all events of the service, and never starts again from 0. */
  id: number
  organizationId: string
  at: string
  /** "message" for all events of tickets. Other events have names of their own. */
  name: string
  data: JsonObject
}

/** Enough events for a page that was disconnected for a while. */
const EVENTS_MAX = 20_000

/** Adds events. Old ones are removed in batches, so that the log is seldom copied. */
export function logged(events: StoredEvent[], news: StoredEvent[]) {
  for (const event of news) events.push(event)
  return events.length > 1.5 * EVENTS_MAX ? events.slice(-EVENTS_MAX) : events
}
