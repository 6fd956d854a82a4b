import { z } from 'zod'

const STORAGE_KEY = 'marketing-plivan:panel-unsent'
const MAX_ENTRIES = 50
/**
 * Events that are older than this are sent without their time, because the analytics service no
 * longer changes its reports about earlier times.
 */
const MAX_AGE_MS = 5 * 60_000

const EventSchema = z.object({
  name: z.string(),
  properties: z.record(
    z.string(),
    z.union([z.string(), z.number(), z.boolean(), z.array(z.string())]),
  ),
  /** The time of the event, which may be sent later. */
  at: z.number(),
})
const StoredSchema = z.array(z.unknown())

export type ProductEvent = z.infer<typeof EventSchema>

const isRecent = ({ at }: ProductEvent) => {
  const age = Date.now() - at
  return age >= 0 && age <= MAX_AGE_MS
}

/** The part of the analytics client that sends events. */
export interface EventClient {
  capture(name: string, properties: ProductEvent['properties'], options?: { timestamp: Date }): void
}

/** Keeps events until the analytics client is loaded, even if the window closes before that. */
export function createUnsentEventBuffer() {
  let waiting = takeStored()
  let client: EventClient | undefined

  const save = () => {
    if (waiting.length > 0) store(waiting)
  }
  // A page restored from the browser's page cache still has the events, so the stored copy is
  // removed.
  const forget = () => store([])
  addEventListener('pagehide', save)
  addEventListener('pageshow', forget)

  return {
    add(event: ProductEvent) {
      if (client) client.capture(event.name, event.properties)
      else waiting = [...waiting, event].slice(-MAX_ENTRIES)
    },
    /** Sends the queued events. Later ones are sent immediately. */
    sendTo(loaded: EventClient) {
      client = unfailing(loaded)
      for (const event of waiting) sendLate(client, event)
      waiting = []
    },
    dispose() {
      removeEventListener('pagehide', save)
      removeEventListener('pageshow', forget)
    },
  }
}

/** Keeps errors of the client away from the code that reports an event. */
const unfailing = (client: EventClient): EventClient => ({
  capture(...event) {
    try {
      client.capture(...event)
    } catch (error) {
      console.info('[plivan] an event was not sent', error)
    }
  },
})

function sendLate(client: EventClient, event: ProductEvent) {
  if (isRecent(event)) {
    client.capture(event.name, event.properties, { timestamp: new Date(event.at) })
  } else {
    client.capture(event.name, event.properties)
  }
}

function takeStored(): ProductEvent[] {
  try {
    const stored = StoredSchema.parse(JSON.parse(localStorage.getItem(STORAGE_KEY) ?? '[]'))
    return stored.flatMap((entry) => EventSchema.safeParse(entry).data ?? []).filter(isRecent)
  } catch {
    return []
  } finally {
    store([])
  }
}

function store(events: ProductEvent[]) {
  try {
    if (events.length > 0) localStorage.setItem(STORAGE_KEY, JSON.stringify(events))
    else localStorage.removeItem(STORAGE_KEY)
  } catch {
    // If storage is full or blocked, only the events are lost.
  }
}
