import { RESYNC_EVENT, SESSION_ENDED_EVENT } from '@plivan/contract/events.ts'
import type { Service } from '../module.ts'
import type { StoredEvent } from '../store/event-log.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

const KEEP_ALIVE_MS = 20_000

interface StreamOptions {
  session: Stored<'sessions'>
  organizationId: string
  cursor: number
}

/** Sends all events after the cursor, then each new one, until the session ends. */
export function eventStream({ store }: Service, options: StreamOptions) {
  const { session, organizationId } = options
  let stop = () => {}

  const stream = new ReadableStream<Uint8Array>({
    start(controller) {
      const encoder = new TextEncoder()
      const write = (text: string) => controller.enqueue(encoder.encode(text))
      let cursor = options.cursor

      function catchUp() {
        const current = store.get('sessions', session.id)
        if (!current || current.ended) {
          // After a sign-out the page already knows that the session has ended.
          if (current) write(textOf(SESSION_ENDED_EVENT, {}))
          controller.close()
          return stop()
        }
        if (mustResync(store, cursor)) {
          cursor = store.newestEventId()
          return write(textOf(RESYNC_EVENT, { cursor }, cursor))
        }
        for (const event of eventsAfter(store.events(), cursor)) {
          if (event.organizationId === organizationId) write(eventText(event))
        }
        cursor = store.newestEventId()
      }

      const keepAlive = setInterval(() => write(': still here\n\n'), KEEP_ALIVE_MS)
      const stopListening = store.onCommit(catchUp)
      stop = () => {
        clearInterval(keepAlive)
        stopListening()
      }
      write(': welcome\n\n')
      catchUp()
    },
    cancel: () => stop(),
  })
  return new Response(stream, {
    headers: { 'content-type': 'text/event-stream', 'cache-control': 'no-cache' },
  })
}

/**
 * Whether the page has to reload everything, because its cursor is missing, too old or ahead of the
 * log.
 */
const mustResync = (store: Store, cursor: number) =>
  !(cursor >= store.resyncBelow() && cursor <= store.newestEventId())

/** Searches from the end, because the log is long and new events are at its end. */
function eventsAfter(events: StoredEvent[], cursor: number) {
  return events.slice(events.findLastIndex((event) => event.id <= cursor) + 1)
}

const eventText = ({ id, at, name, data }: StoredEvent) =>
  name === 'message' ? textOf(name, { id, ...data, at }, id) : textOf(name, data, id)

const textOf = (name: string, data: object, id?: number) =>
  `${id === undefined ? '' : `id: ${id}\n`}event: ${name}\ndata: ${JSON.stringify(data)}\n\n`
