import type { PlivanBridge, RelayMessage } from '@plivan/contract/bridge.ts'
import {
  CREDITS_CHANGED_EVENT,
  CreditsChangedSchema,
  LIBRARY_ASSET_CHANGED_EVENT,
  LibraryAssetChangedSchema,
  type PlivanEvent,
  PlivanEventSchema,
  RESYNC_EVENT,
} from '@plivan/contract/events.ts'
import { readLeniently } from '@plivan/contract/read-leniently.ts'
import type { z } from 'zod'
import { emitCreditsChange, emitLibraryAssetChange } from './server-news.ts'
import type { StreamStatus } from './transport.ts'

/** Turns the messages of the main process into events and stream statuses. */
export function subscribeToActivity(
  activity: PlivanBridge['activity'],
  cursor: number,
  onEvent: (event: PlivanEvent) => void,
  onStatus: (status: StreamStatus) => void,
) {
  let ended = false
  let close: (() => void) | undefined

  function end() {
    if (ended) return false
    ended = true
    close?.()
    return true
  }

  function receive(message: RelayMessage) {
    if (ended) return
    switch (message.kind) {
      case 'open':
        return onStatus('open')
      case 'message':
        return read(message, onEvent, onStatus)
      case 'closed':
        // If a delay is given, the main process reconnects.
        if (message.retryInMs !== null) return onStatus('connecting')
        end()
        return onStatus('closed')
      case 'session-ended':
        end()
        return onStatus('session-ended')
    }
  }

  onStatus('connecting')
  close = activity.subscribe(cursor, receive)
  // The stream may have ended before `subscribe` returned.
  if (ended) close()
  return () => void end()
}

function read(
  { event, data }: Extract<RelayMessage, { kind: 'message' }>,
  onEvent: (event: PlivanEvent) => void,
  onStatus: (status: StreamStatus) => void,
) {
  switch (event) {
    case RESYNC_EVENT:
      return onStatus('resync')
    case LIBRARY_ASSET_CHANGED_EVENT:
      return readAs(LibraryAssetChangedSchema, data, emitLibraryAssetChange)
    case CREDITS_CHANGED_EVENT:
      return readAs(CreditsChangedSchema, data, emitCreditsChange)
    default:
      return readAs(PlivanEventSchema, data, onEvent)
  }
}

/** Ignores unreadable messages, which another version of the server may send. */
function readAs<Value>(schema: z.ZodType<Value>, data: string, onValue: (value: Value) => void) {
  let json: unknown
  try {
    json = JSON.parse(data)
  } catch {
    return
  }
  const read = readLeniently(schema, json)
  if (read) onValue(read.data)
}
