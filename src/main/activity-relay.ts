import { setTimeout as wait } from 'node:timers/promises'
import type { RelayMessage } from '@plivan/contract/bridge.ts'
import { SESSION_ENDED_EVENT } from '@plivan/contract/events.ts'
import { createSseParser, type StreamEvent } from './event-stream.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'
import { resolveProxyUrl } from './proxy-url.ts'
import { createIdleTimeout } from './server/idle-timeout.ts'
import { bearer, discardBody, isWebPage, serverFetch, type Fetch } from './server/server-fetch.ts'

const STREAM_PATH = '/api/events/stream'
const INITIAL_BACKOFF_MS = 1000
const MAX_BACKOFF_MS = 30_000
/**
 * The server sends a keep-alive comment every 20 s. A connection that misses three of them is dead.
 */
const SILENCE_MS = 60_000
/** How much may be read before the page has received the earlier events. */
const READ_AHEAD_BYTES = 64 * 1024

interface ActivityRelayDeps {
  serverUrl: string
  getToken: () => string | null
  send: (subscriptionId: string, message: RelayMessage) => void
  /** Settles when the page has received everything that was sent. */
  delivered?: () => Promise<void>
  onSessionEnded?: () => void
  fetchFn?: Fetch
  sleep?: typeof defaultSleep
  initialBackoffMs?: number
  maxBackoffMs?: number
  silenceMs?: number
  log?: Log
}

interface Subscription {
  id: string
  cursor: number
  lastEventId: string | null
  closing: AbortController
  delayMs: number
}

/** Keeps the page's event streams open, and reconnects them when they drop. */
export function createActivityRelay(deps: ActivityRelayDeps) {
  const { serverUrl, getToken, fetchFn = serverFetch, sleep = defaultSleep, log = mainLog } = deps
  const {
    initialBackoffMs = INITIAL_BACKOFF_MS,
    maxBackoffMs = MAX_BACKOFF_MS,
    silenceMs = SILENCE_MS,
  } = deps
  const open = new Map<string, Subscription>()
  let count = 0

  const isClosed = ({ closing }: Subscription) => closing.signal.aborted

  /** A closed subscription gets no more messages. */
  function send(subscription: Subscription, message: RelayMessage) {
    if (!isClosed(subscription)) deps.send(subscription.id, message)
  }

  function close(subscription: Subscription) {
    subscription.closing.abort()
    if (open.get(subscription.id) === subscription) open.delete(subscription.id)
  }

  async function run(subscription: Subscription) {
    while (!isClosed(subscription)) {
      const token = getToken()
      if (!token) {
        send(subscription, { kind: 'session-ended' })
        close(subscription)
        return
      }
      const reason = await connect(subscription, token).catch(
        (error: unknown) => messageOf(error) || 'network error',
      )
      if (isClosed(subscription)) return
      const { id, delayMs: retryInMs } = subscription
      log.info('Activity stream closed, reconnecting', { id, reason, retryInMs })
      send(subscription, { kind: 'closed', reason, retryInMs })
      await sleep(retryInMs, subscription.closing.signal)
      // A server may ask for a delay of 0, but a server that is down must not be retried without a
      // pause.
      subscription.delayMs = Math.min(Math.max(retryInMs * 2, initialBackoffMs), maxBackoffMs)
    }
  }

  /** Reads one connection to its end and returns why it ended. */
  async function connect(subscription: Subscription, token: string) {
    const clock = createIdleTimeout()
    clock.arm(silenceMs)
    try {
      const answer = await ask(subscription, token, clock.signal)
      if (!answer.ok || !answer.body || isWebPage(answer)) {
        discardBody(answer)
        if (answer.status === 401) endSession(subscription, token)
        return `HTTP ${answer.status}`
      }
      send(subscription, { kind: 'open' })
      subscription.delayMs = initialBackoffMs
      await readStream(clock.watch(answer.body, silenceMs), subscription, token)
      return 'stream ended'
    } finally {
      clock.stop()
    }
  }

  function ask({ cursor, lastEventId, closing }: Subscription, token: string, quiet: AbortSignal) {
    const from = encodeURIComponent(lastEventId ?? cursor)
    return fetchFn(resolveProxyUrl(serverUrl, `${STREAM_PATH}?cursor=${from}`), {
      headers: {
        accept: 'text/event-stream',
        'cache-control': 'no-cache',
        ...bearer(token),
        ...(lastEventId !== null && { 'last-event-id': lastEventId }),
      },
      signal: AbortSignal.any([closing.signal, quiet]),
    })
  }

  async function readStream(
    body: AsyncIterable<Uint8Array>,
    subscription: Subscription,
    token: string,
  ) {
    let ended = false
    const parser = createSseParser((event) => {
      if (ended) return
      ended = event.event === SESSION_ENDED_EVENT
      if (ended) endSession(subscription, token)
      else forward(subscription, event)
    })
    const decoder = new TextDecoder()
    let ahead = 0
    for await (const chunk of body) {
      parser.feed(decoder.decode(chunk, { stream: true }))
      if (ended) return
      ahead += chunk.length
      if (ahead < READ_AHEAD_BYTES) continue
      // Lets the page catch up, because a flood of events would delay every answer to it.
      await deps.delivered?.()
      ahead = 0
    }
    parser.end()
  }

  function forward(subscription: Subscription, { id, event, data, retry }: StreamEvent) {
    if (retry !== null) subscription.delayMs = Math.min(retry, maxBackoffMs)
    if (id !== null) subscription.lastEventId = id
    send(subscription, { kind: 'message', id, event, data })
  }

  /**
   * Ends the subscription along with its session. After a new sign-in only the old session is over,
   * so the stream reconnects instead.
   */
  function endSession(subscription: Subscription, refusedToken: string) {
    if (isClosed(subscription) || getToken() !== refusedToken) return
    send(subscription, { kind: 'session-ended' })
    close(subscription)
    deps.onSessionEnded?.()
  }

  return {
    /** Returns the subscription's id immediately; the stream runs in the background. */
    subscribe(cursor: number, givenId?: string) {
      count += 1
      const id = givenId ?? `activity-${count}`
      const replaced = open.get(id)
      if (replaced) close(replaced)
      const subscription: Subscription = {
        id,
        cursor: Number.isFinite(cursor) ? Math.max(0, Math.trunc(cursor)) : 0,
        lastEventId: null,
        closing: new AbortController(),
        delayMs: initialBackoffMs,
      }
      open.set(id, subscription)
      run(subscription).catch((error: unknown) => {
        const reason = messageOf(error)
        log.error('Activity relay crashed', { id, error: reason })
        send(subscription, { kind: 'closed', reason, retryInMs: null })
        close(subscription)
      })
      return id
    },
    unsubscribe(id: string) {
      const subscription = open.get(id)
      if (subscription) close(subscription)
    },
    closeAll: () => [...open.values()].forEach(close),
    size: () => open.size,
  }
}

/** Resolves early when the signal is aborted. */
const defaultSleep = (ms: number, signal: AbortSignal) =>
  wait(ms, undefined, { signal }).catch(() => {})
