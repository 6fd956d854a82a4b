import { setTimeout as wait } from 'node:timers/promises'
import { NOT_SENT, type PlivanResponse } from '@plivan/contract/bridge.ts'
import { SESSION_TOKEN_HEADER } from '@plivan/contract/records/session.ts'
import { z } from 'zod'
import { systemErrorCode } from '../runtime/error-code.ts'
import { isFileSource } from './files/file-source.ts'
import { uploadBody } from './files/upload-body.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'
import { resolveProxyUrl, routePath } from './proxy-url.ts'
import { REQUEST_TIMEOUT_MS, routeTimeout } from './route-timeouts.ts'
import { parseJson } from './server/server-error.ts'
import {
  bearer,
  isHeaderValue,
  serverFetch,
  type Answer,
  type Fetch,
} from './server/server-fetch.ts'

export const SERVER_UNREACHABLE =
  'The server could not be reached. Check your connection and try again.'
export const SERVER_TOO_SLOW = 'The server took too long to answer. Try again in a moment.'
export const WRITE_OUTCOME_UNKNOWN =
  'The server took too long to answer, so the change may or may not have been made. Look before you try again.'
export const WRITE_CUT_OFF =
  'The connection broke before the server answered, so the change may or may not have been made. Look before you try again.'
export const UPLOAD_SOURCE_REFUSED = 'Only a file that you chose can be uploaded.'

/** Enough for the largest video on a slow line. */
const UPLOAD_TIMEOUT_MS = 60 * 60_000
/** A new start gives up if a closing application takes longer than 5 s. */
const LAST_WRITES_MS = 4000

interface RequestProxyDeps {
  serverUrl: string
  getToken: () => string | null
  /** The message for the operator when the server does not answer. */
  unreachable?: string
  /** Called when the server refuses the session's current token. */
  onUnauthorized?: () => void
  onSessionToken?: (token: string) => void
  userAgent?: string
  timeoutMs?: number
  uploadTimeoutMs?: number
  fetchFn?: Fetch
  log?: Log
}

type Init = NonNullable<Parameters<Fetch>[1]>
interface Exchange extends Init {
  headers: Record<string, string>
  timeoutMs: number
  write: boolean
}

/** The page's only way to the server. Adds the session's token, which never reaches the page. */
export function createRequestProxy(deps: RequestProxyDeps) {
  const { serverUrl, getToken, fetchFn = serverFetch, log = mainLog } = deps
  const {
    unreachable = SERVER_UNREACHABLE,
    timeoutMs = REQUEST_TIMEOUT_MS,
    uploadTimeoutMs = UPLOAD_TIMEOUT_MS,
  } = deps
  const defaults = { accept: 'application/json', ...usableUserAgent(deps.userAgent, log) }
  /** The changes that may not have reached the server yet. */
  const writes = new Set<Promise<unknown>>()

  /** Lets `finishWrites` wait for this change too. */
  function addWrite(answer: Promise<unknown>) {
    // An older change has arrived, and only the server's work on it still takes time.
    const sent = Promise.race([answer, wait(LAST_WRITES_MS)])
    const end = () => writes.delete(sent)
    writes.add(sent)
    sent.then(end, end)
  }

  async function exchange(url: URL, { timeoutMs: limit, write, headers, ...init }: Exchange) {
    const sentToken = getToken()
    const signal = AbortSignal.timeout(limit)
    try {
      const answer = await fetchFn(url, {
        ...init,
        headers: { ...defaults, ...headers, ...bearer(sentToken) },
        signal,
      })
      // Updates the session before reading the body, which may still fail.
      if (sentToken) followSession(url.pathname, answer, sentToken)
      return await toPlivanResponse(answer)
    } catch (error) {
      const what = signal.aborted
        ? 'Request to the server timed out'
        : 'Request to the server failed'
      log.warn(what, { path: url.pathname, error: messageOf(error) })
      if (signal.aborted) throw new Error(write ? WRITE_OUTCOME_UNKNOWN : SERVER_TOO_SLOW)
      if (neverSent(error)) throw Object.assign(new Error(unreachable), { code: NOT_SENT })
      throw new Error(write ? WRITE_CUT_OFF : unreachable)
    }
  }

  /** A request from before a new sign-in must neither end nor replace the new session. */
  function followSession(path: string, answer: Answer, sentToken: string) {
    if (getToken() !== sentToken) return
    const renewed = answer.headers.get(SESSION_TOKEN_HEADER)
    if (answer.status === 401) {
      log.info('The server rejected the session token', { path })
      deps.onUnauthorized?.()
    } else if (renewed) {
      deps.onSessionToken?.(renewed)
    }
  }

  return {
    /** Resolves for every status. Rejects only when the address is refused or no answer comes. */
    async request(path: unknown, init?: unknown) {
      const url = resolveProxyUrl(serverUrl, path)
      const { method, headers, body } = normaliseInit(init)
      const json = { 'content-type': 'application/json' }
      const limits = routeTimeout(method, routePath(serverUrl, url), timeoutMs)
      const answer = exchange(url, {
        method,
        ...limits,
        headers: { ...(body !== undefined && json), ...headers },
        body: body === undefined ? undefined : JSON.stringify(body),
      })
      if (limits.write) addWrite(answer)
      return answer
    },

    async upload(file: unknown, name?: unknown, mime?: unknown) {
      if (!isFileSource(file)) throw new Error(UPLOAD_SOURCE_REFUSED)
      const { headers, body } = uploadBody(file, name, mime)
      return exchange(resolveProxyUrl(serverUrl, '/api/uploads'), {
        method: 'POST',
        headers,
        body,
        duplex: 'half',
        // If redirects were allowed, the client would keep a copy of the whole file, to send it
        // again.
        redirect: 'error',
        timeoutMs: uploadTimeoutMs,
        // An upload without an answer changes nothing, because nothing refers to the stored file
        // yet.
        write: false,
      })
    },

    addWrite,

    /** Settles when the server has answered the latest changes, or after a few seconds. */
    async finishWrites() {
      await Promise.allSettled(writes)
    },
  }
}

const NO_CONNECTION = new Set([
  'ECONNREFUSED',
  'EHOSTUNREACH',
  'ENETUNREACH',
  'ENOTFOUND',
  'EAI_AGAIN',
  'UND_ERR_CONNECT_TIMEOUT',
])

/** True when no connection was made. A connection that broke may have carried the request. */
function neverSent(error: unknown) {
  const cause = error instanceof Error ? error.cause : undefined
  const code = systemErrorCode(cause)
  // An `AggregateError` means that the server has several addresses, none of which answered.
  return cause instanceof AggregateError || (code !== undefined && NO_CONNECTION.has(code))
}

const PLAIN_INIT = { method: 'GET', headers: {}, body: undefined }
const InitSchema = z
  .object({
    method: z
      .string()
      .regex(/^[a-z]+$/i)
      .toUpperCase()
      .catch(PLAIN_INIT.method),
    headers: z.record(z.string(), z.unknown()).catch(PLAIN_INIT.headers),
    body: z.unknown().optional(),
  })
  .catch(PLAIN_INIT)

/** The valid parts of the page's request, without an `authorization` header. */
function normaliseInit(init: unknown) {
  const { method, headers, body } = InitSchema.parse(init)
  const sent: Record<string, string> = {}
  for (const [name, value] of Object.entries(headers)) {
    if (typeof value === 'string') sent[name.toLowerCase()] = value
  }
  delete sent.authorization
  return { method, headers: sent, body }
}

/** Reads the whole answer. A renewed token is not passed on to the page. */
async function toPlivanResponse(answer: Answer): Promise<PlivanResponse> {
  const text = await answer.text()
  const headers = Object.fromEntries(answer.headers)
  delete headers[SESSION_TOKEN_HEADER]
  const isJson = /json/i.test(headers['content-type'] ?? '')
  const decoded = isJson ? parseJson(text) : undefined
  return { status: answer.status, headers, body: decoded === undefined ? text || null : decoded }
}

function usableUserAgent(userAgent: string | undefined, log: Log) {
  if (userAgent === undefined) return {}
  if (isHeaderValue(userAgent)) return { 'user-agent': userAgent }
  log.warn("The app's user agent cannot be sent as a header: requests go without it")
  return {}
}
