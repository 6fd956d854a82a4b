import type { PlivanEvent } from '@plivan/contract/events.ts'
import { api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { MAX_RECENT_EVENTS } from './apply-events.ts'

const PAGE_LIMIT = 200

interface KeptHistory {
  events: PlivanEvent[]
  /** Where the page stood when the read began; later events come live. */
  cursor: number
  resyncs: number
}

const kept = new Map<string, KeptHistory>()
onSignOut(() => kept.clear())

/** The ticket's stored events, as long as the live ones still follow on from them. */
export function keptHistory(ticketId: string) {
  const history = kept.get(ticketId)
  const { stream, resyncs, recentEvents } = usePlivan.getState()
  if (!history || stream !== 'open' || resyncs !== history.resyncs) return null
  const [oldest] = recentEvents
  const gap = recentEvents.length >= MAX_RECENT_EVENTS && oldest && oldest.id > history.cursor
  return gap ? null : history.events
}

/** Reads the whole history of a ticket and keeps it. */
export async function readHistory(ticketId: string) {
  const { cursor, resyncs } = usePlivan.getState()
  const events = await fetchActivity(ticketId)
  kept.set(ticketId, { events, cursor, resyncs })
  return events
}

/** Every event of a ticket after the given one. */
export async function fetchActivity(ticketId: string, after = 0) {
  const events: PlivanEvent[] = []
  let cursor = after
  for (;;) {
    // Each page starts where the one before it ended.
    // oxlint-disable-next-line no-await-in-loop
    const { events: page } = await api.activity(ticketId, cursor, PAGE_LIMIT)
    events.push(...page)
    const last = page.at(-1)?.id ?? cursor
    if (page.length < PAGE_LIMIT || last <= cursor) return events
    cursor = last
  }
}

/** Joins two lists by event id, in rising order. */
export const joinEvents = (a: readonly PlivanEvent[], b: readonly PlivanEvent[]) =>
  [...new Map([...a, ...b].map((event) => [event.id, event])).values()].sort((x, y) => x.id - y.id)
