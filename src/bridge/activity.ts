import { PLIVAN_CHANNELS, type PlivanBridge, type RelayMessage } from '@plivan/contract/bridge.ts'
import type { MainLink } from './window/main-link.ts'

/** Passes the messages of each event stream to the listener that opened it. */
export function createActivity(link: MainLink): PlivanBridge['activity'] {
  const listeners = new Map<string, (message: RelayMessage) => void>()
  let count = 0

  link.on(PLIVAN_CHANNELS.activityEvent, (envelope) =>
    listeners.get(envelope?.subscriptionId)?.(envelope.message),
  )

  return {
    subscribe(cursor, listener) {
      count += 1
      const id = `sub-${Date.now().toString(36)}-${count}`
      listeners.set(id, listener)
      link.call(PLIVAN_CHANNELS.activitySubscribe, id, cursor).catch((error: Error) => {
        listeners.get(id)?.({ kind: 'closed', reason: error.message, retryInMs: null })
      })
      return () => {
        if (!listeners.delete(id)) return
        link.call(PLIVAN_CHANNELS.activityUnsubscribe, id).catch(() => {})
      }
    },
  }
}
