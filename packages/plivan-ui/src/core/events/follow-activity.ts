import type { PlivanEvent } from '@plivan/contract/events.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { isNewer } from '../store/ticket-age.ts'
import { emitCreditsChange, emitServerBack } from '../transport/server-news.ts'
import { getTransport, type StreamStatus } from '../transport/transport.ts'
import { createBackoff } from './backoff.ts'
import { STREAM_BATCH_MS } from './event-times.ts'

/**
 * Keeps the store up to date with the server's events until the returned function is called. Reads
 * the board first, because the stream starts at the board's cursor.
 */
export function followActivity() {
  const { loadBoard, applyEvents, resync, setStream, endSession } = usePlivan.getState()
  const reconnect = createBackoff(connect)
  const retryResync = createBackoff(runResync)
  let stopped = false
  let wasOpen = false
  let attempts = 0
  /** Whether the current connection has delivered an event. */
  let isHeard = false
  let unsubscribe: (() => void) | undefined
  let batch: PlivanEvent[] = []
  let batchTimer: ReturnType<typeof setTimeout> | undefined

  function connect() {
    unsubscribe = getTransport().subscribe(usePlivan.getState().cursor, onEvent, onStatus)
  }

  function onEvent(event: PlivanEvent) {
    if (stopped) return
    isHeard = true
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
    // One of these events may have ended the session.
    if (stopped) return
    switch (status) {
      case 'connecting':
        attempts += 1
        // Some networks block only the stream and let other requests through.
        if (attempts > 1 && !isHeard) void readInstead()
        isHeard = false
        return setStream('connecting')
      case 'open':
        reconnect.reset()
        // No event reports credits that were spent while the stream was closed.
        if (wasOpen) emitCreditsChange({})
        wasOpen = true
        void catchUp()
        if (attempts > 1) emitServerBack()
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
      // Only a successful resync delivers the missed events.
      if (!stopped) retryResync.schedule()
    }
  }

  /** Finds changes by reading the board while no events arrive. */
  async function readInstead() {
    await loadBoard()
    // The server itself may be down.
    if (stopped || usePlivan.getState().boardError !== null) return
    readChangedTickets()
    emitCreditsChange({})
  }

  // Not 'closed', because a slow answer does not mean that the server is down.
  setStream('connecting')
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
 * Reads what the stream does not deliver: a board whose read failed, and open tickets that changed
 * or were deleted after they were read but before the stream began.
 */
async function catchUp() {
  const { boardLoaded, loadBoard } = usePlivan.getState()
  if (!boardLoaded) await loadBoard()
  readChangedTickets()
}

function readChangedTickets() {
  const { tickets, snapshots, loadTicket } = usePlivan.getState()
  for (const { ticket } of Object.values(snapshots)) {
    const card = tickets[ticket.id]
    if (!card || isNewer(card, ticket)) loadTicket(ticket.id).catch(() => {})
  }
}
