import { log as mainLog, type Log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import { isProxyPath, resolveProxyUrl } from '../proxy-url.ts'
import { SERVER_TOO_SLOW, SERVER_UNREACHABLE } from '../request-proxy.ts'
import { readServerError } from './server-error.ts'
import {
  bearer,
  discardBody,
  isWebPage,
  serverFetch,
  type Answer,
  type Fetch,
} from './server-fetch.ts'

/**
 * While the operator chooses where to save a small file, the server closes the idle connection. The
 * client keeps the received data only if both sides agreed to close.
 */
const LAST_REQUEST = { connection: 'close' }

const DOWNLOAD_PATH_REFUSED = 'This file has no address that could be downloaded.'

export interface FileRequestDeps {
  serverUrl: string
  getToken: () => string | null
  /** Called when the server refuses the session's current token. */
  onUnauthorized: () => void
  fetchFn?: Fetch
  log?: Log
}

/** Requests a file from the server and returns its body. Its errors are meant for the operator. */
export function createFileRequest(deps: FileRequestDeps) {
  const { getToken, onUnauthorized, fetchFn = serverFetch, log = mainLog } = deps

  return async (url: URL, signal: AbortSignal, form?: string) => {
    const token = getToken()
    const headers = { ...LAST_REQUEST, ...bearer(token) }
    const json = { 'content-type': 'application/json' }
    const init =
      form === undefined
        ? { headers }
        : { method: 'POST', headers: { ...json, ...headers }, body: form }
    const answer = await fetchFn(url, { ...init, signal }).catch((error: unknown) => {
      log.warn('Download request failed', { path: url.pathname, error: messageOf(error) })
      throw new Error(signal.aborted ? SERVER_TOO_SLOW : SERVER_UNREACHABLE)
    })
    // A late refusal of an older token says nothing about the current session.
    if (answer.status === 401 && token && getToken() === token) onUnauthorized()
    const isPage = answer.ok && isWebPage(answer)
    if (answer.ok && answer.body && !isPage) return answer.body
    if (form !== undefined && !answer.ok) throw new Error(await refusalMessage(answer))
    discardBody(answer)
    throw new Error(failedWith(isPage ? 502 : answer.status))
  }
}

export function fileUrl(serverUrl: string, path: unknown) {
  if (!isProxyPath(path)) throw new Error(DOWNLOAD_PATH_REFUSED)
  return resolveProxyUrl(serverUrl, path, ['/api/'])
}

/** The page parses the status from this message. */
const failedWith = (status: number) => `Download failed (HTTP ${status})`

/** The server's message for a refused download, if there is one. */
async function refusalMessage(answer: Answer) {
  const text = await answer.text().catch(() => '')
  const message = readServerError(text)?.message
  return message ? `${message} (HTTP ${answer.status})` : failedWith(answer.status)
}
