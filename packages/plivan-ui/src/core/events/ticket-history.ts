import type { PlivanEvent } from '@plivan/contract/events.ts'
import { api } from '../api/api.ts'
import { onSignOut } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { MAX_RECENT_EVENTS } from './apply-events.ts'

const PAGE_LIMIT = 200

interface KeptHistory {
  events: PlivanEvent[]
  /** The page's cursor when the read began. Later events come from the stream. */
  cursor: number
  resyncs: number
}

const kept = new Map<string, KeptHistory>()
/** Running reads, by ticket and `resyncs`. */
const running = new Map<string, Promise<PlivanEvent[]>>()
onSignOut(() => {
  kept.clear()
  running.clear()
})

/** Returns the ticket's stored events, or null if the live events no longer follow on from them. */
export function keptHistory(ticketId: string) {
  const history = kept.get(ticketId)
  const { stream, resyncs, recentEvents } = usePlivan.getState()
  if (!history || stream !== 'open' || resyncs !== history.resyncs) return null
  const [oldest] = recentEvents
  const gap = recentEvents.length >= MAX_RECENT_EVENTS && oldest && oldest.id > history.cursor
  return gap ? null : history.events
}

/** Reads and keeps the whole history of a ticket. Callers share the request. */
export function readHistory(ticketId: string) {
  // A request from before a resync may lack events, so it is not shared with later callers.
  const key = `${ticketId} ${usePlivan.getState().resyncs}`
  const reading = running.get(key) ?? readAndKeep(ticketId).finally(() => running.delete(key))
  running.set(key, reading)
  return reading
}

async function readAndKeep(ticketId: string) {
  const { cursor, resyncs } = usePlivan.getState()
  const events = await fetchActivity(ticketId)
  kept.set(ticketId, { events, cursor, resyncs })
  return events
}

/** Reads every event of a ticket after the given event id. */
export async function fetchActivity(ticketId: string, after = 0) {
  const events: PlivanEvent[] = []
  let cursor = after
  for (;;) {
    // Each request needs the last id of the one before.
    // oxlint-disable-next-line no-await-in-loop
    const { events: page } = await api.activity(ticketId, cursor, PAGE_LIMIT)
    events.push(...page)
    const last = page.at(-1)?.id ?? cursor
    if (page.length < PAGE_LIMIT || last <= cursor) return events
    cursor = last
  }
}

/** Joins two lists without duplicates and sorts them by event id. */
export const joinEvents = (a: readonly PlivanEvent[], b: readonly PlivanEvent[]) =>
  [...new Map([...a, ...b].map((event) => [event.id, event])).values()].sort((x, y) => x.id - y.id)
