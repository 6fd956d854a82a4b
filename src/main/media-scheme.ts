import type { MediaAnswer, MediaRequest } from '../runtime/runtime.ts'
import { log as mainLog, type Log } from './log.ts'
import { messageOf } from './message-of.ts'
import { resolveProxyUrl } from './proxy-url.ts'
import { createIdleTimeout } from './server/idle-timeout.ts'
import { bearer, discardBody, serverFetch, type Fetch } from './server/server-fetch.ts'

/** Replaces the server's address in the page's addresses of pictures and videos. */
export const MEDIA_PREFIX = 'plivan-media://server/'

const MEDIA_PATH_REFUSED = 'plivan: only /api/ paths can be served as media'
const MEDIA_METHOD_REFUSED = 'A file can only be read.'
const MEDIA_UNREACHABLE = 'The server could not be reached.'

/**
 * How long the server may send nothing. There is no limit for the whole file, because a paused
 * video may take hours.
 */
const MEDIA_TIMEOUT_MS = 60_000

const MEDIA_RESPONSE_HEADERS = [
  'content-type',
  'content-length',
  'content-range',
  'accept-ranges',
  'cache-control',
  'etag',
  'last-modified',
]
const NULL_BODY_STATUSES = new Set([101, 103, 204, 205, 304])

interface MediaHandlerDeps {
  serverUrl: string
  getToken: () => string | null
  fetchFn?: Fetch
  timeoutMs?: number
  log?: Log
}

/** Reads the server's files for pictures and videos, which cannot send a token themselves. */
export function createMediaHandler({
  serverUrl,
  getToken,
  fetchFn = serverFetch,
  timeoutMs = MEDIA_TIMEOUT_MS,
  log = mainLog,
}: MediaHandlerDeps) {
  return async ({ url, method, headers, signal }: MediaRequest): Promise<MediaAnswer> => {
    const address = serverAddress(serverUrl, url)
    if (!address) {
      log.warn('Refused a media request', { url: url.split('?', 1)[0] })
      return refuse(403, MEDIA_PATH_REFUSED)
    }
    if (method !== 'GET' && method !== 'HEAD') return refuse(405, MEDIA_METHOD_REFUSED)

    const clock = createIdleTimeout()
    try {
      clock.arm(timeoutMs)
      const answer = await fetchFn(address, {
        method,
        headers: { ...(headers.range && { range: headers.range }), ...bearer(getToken()) },
        signal: AbortSignal.any([signal, clock.signal]),
      })
      const { status, statusText } = answer
      const hasBody = method === 'GET' && answer.body && !NULL_BODY_STATUSES.has(status)
      if (!hasBody) discardBody(answer)
      return {
        status,
        statusText,
        headers: passedHeaders(answer.headers),
        body: hasBody ? clock.watch(answer.body, timeoutMs) : null,
      }
    } catch (error) {
      // Seeking in a video aborts most of its requests, which is no failure.
      if (!signal.aborted) {
        log.warn('Media request failed', { path: address.pathname, error: messageOf(error) })
      }
      return refuse(502, MEDIA_UNREACHABLE)
    } finally {
      clock.stop()
    }
  }
}

function serverAddress(serverUrl: string, url: string) {
  const path = parseMediaUrl(url)
  try {
    return path === null ? null : resolveProxyUrl(serverUrl, path, ['/api/'])
  } catch {
    return null
  }
}

/** The server path of a media address, or null for any other address. */
const parseMediaUrl = (url: string) =>
  url.startsWith(MEDIA_PREFIX) ? url.slice(MEDIA_PREFIX.length - 1) : null

function passedHeaders(answered: { get: (name: string) => string | null }) {
  const headers: Record<string, string> = {}
  for (const name of MEDIA_RESPONSE_HEADERS) {
    const value = answered.get(name)
    if (value !== null) headers[name] = value
  }
  // The body arrives decoded, so it no longer has this length.
  if (answered.get('content-encoding')) delete headers['content-length']
  return headers
}

const refuse = (status: number, message: string): MediaAnswer => ({
  status,
  statusText: '',
  headers: { 'content-type': 'text/plain; charset=utf-8' },
  body: (async function* () {
    yield Buffer.from(message)
  })(),
})
