import type { PlivanEvent } from '@plivan/contract/events.ts'

/**
 * The events that have come between two states of the store, which may have lower ids than those
 * before. Gives all when the last known one is no longer in the list.
 */
export function eventsSince(now: readonly PlivanEvent[], before: readonly PlivanEvent[]) {
  const last = before.at(-1)
  return last ? now.slice(now.lastIndexOf(last) + 1) : now
}
