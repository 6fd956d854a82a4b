import type { PlivanEvent } from '@plivan/contract/events.ts'

/**
 * Returns the events that arrived between two states of the store, or all when the last known one
 * has dropped out of the list. Does not compare ids, because new events may have lower ones.
 */
export function eventsSince(now: readonly PlivanEvent[], before: readonly PlivanEvent[]) {
  const last = before.at(-1)
  return last ? now.slice(now.lastIndexOf(last) + 1) : now
}
