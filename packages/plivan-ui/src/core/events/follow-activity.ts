import type { PlivanEvent } from '@plivan/contract/events.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { isNewer } from '../store/ticket-age.ts'
import { emitCreditsChange } from '../transport/server-news.ts'
import { getTransport, type StreamStatus } from '../transport/transport.ts'
import { createBackoff } from './backoff.ts'
import { STREAM_BATCH_MS } from './event-times.ts'

/**
 * Keeps the store current from the server's events until the returned function is called. The
 * stream continues where the board was read, so the board comes first.
 */
export function followActivity() {
  const { loadBoard, applyEvents, resync, setStream, endSession } = usePlivan.getState()
  const reconnect = createBackoff(connect)
  const retryResync = createBackoff(runResync)
  let stopped = false
  let wasOpen = false
  let unsubscribe: (() => void) | undefined
  let batch: PlivanEvent[] = []
  let batchTimer: ReturnType<typeof setTimeout> | undefined

  function connect() {
    unsubscribe = getTransport().subscribe(usePlivan.getState().cursor, onEvent, onStatus)
  }

  function onEvent(event: PlivanEvent) {
    if (stopped) return
    batch.push(event)
    batchTimer ??= setTimeout(applyBatch, STREAM_BATCH_MS)
  }

  function applyBatch() {
    clearTimeout(batchTimer)
    batchTimer = undefined
    const events = batch
    batch = []
    if (events.length > 0) applyEvents(events)
  }

  function onStatus(status: StreamStatus) {
    if (stopped) return
    if (status !== 'connecting' && status !== 'open') applyBatch()
    // The batch may have ended the session.
    if (stopped) return
    switch (status) {
      case 'connecting':
        return setStream('connecting')
      case 'open':
        reconnect.reset()
        // What was spent while the stream was down came as no event.
        if (wasOpen) emitCreditsChange({})
        wasOpen = true
        void catchUp()
        return setStream('open')
      case 'resync':
        retryResync.reset()
        return void runResync()
      case 'closed':
        setStream('closed')
        return reconnect.schedule()
      case 'session-ended':
        return endSession('stream_session_ended')
    }
  }

  async function runResync() {
    try {
      await resync()
      retryResync.reset()
    } catch {
      // Without it the missed events would stay missing.
      if (!stopped) retryResync.schedule()
    }
  }

  void loadBoard().then(() => {
    if (!stopped) connect()
  })

  return () => {
    stopped = true
    reconnect.reset()
    retryResync.reset()
    clearTimeout(batchTimer)
    unsubscribe?.()
    setStream('closed')
  }
}

/**
 * Reads what the stream does not bring: a board that could not be read, and what happened to an
 * open ticket between its own read and that of the board, after which the stream begins.
 */
async function catchUp() {
  const { boardLoaded, loadBoard } = usePlivan.getState()
  if (!boardLoaded) await loadBoard()
  const { tickets, snapshots, loadTicket } = usePlivan.getState()
  for (const { ticket } of Object.values(snapshots)) {
    const card = tickets[ticket.id]
    // The ticket's next event makes up for a failure.
    if (card && isNewer(card, ticket)) loadTicket(ticket.id).catch(() => {})
  }
}
