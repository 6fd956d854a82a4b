import { readLeniently } from '@plivan/contract/read-leniently.ts'
import { DesktopSessionSchema } from '@plivan/contract/records/session.ts'
import { z } from 'zod'
import type { Log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import { parseJson, readServerError, upstreamReason } from '../server/server-error.ts'
import {
  bearer,
  discardBody,
  isHeaderValue,
  serverFetch,
  type Fetch,
} from '../server/server-fetch.ts'
import { SignInError } from './sign-in-error.ts'

const SESSION_REQUEST_TIMEOUT_MS = 30_000
const LOGOUT_TIMEOUT_MS = 5000
const LOGGED_BODY_MAX_CHARACTERS = 1000

const SERVER_UNREACHABLE_MESSAGE =
  'The server could not be reached. Check your connection and sign in again.'
const SERVER_RESPONSE_MESSAGE =
  'The server gave an answer that could not be read. Try again in a moment.'
const SERVER_REJECTED_MESSAGE = 'The server did not accept this sign-in.'
const SERVER_UPSTREAM_MESSAGE =
  'The server could not reach Zorvel to check this sign-in. Try again in a moment.'
const notPlivanServerMessage = (serverUrl: string, status: number) =>
  `${serverUrl} answered with HTTP ${status}, but it is not the server of this application. Check the server address.`

const EstablishedSchema = DesktopSessionSchema.extend({
  sessionToken: z.string().refine(isHeaderValue),
})

/** Reads the session that the server has created. */
function parseEstablished(body: unknown) {
  const read = readLeniently(EstablishedSchema, body)
  if (!read) throw new SignInError(SERVER_RESPONSE_MESSAGE)
  return read.data
}

interface SessionRequestsDeps {
  serverUrl: string
  log: Log
  fetchFn?: Fetch
  timeoutMs?: number
}

/** Creates and ends sessions on the application server. */
export function createSessionRequests({
  serverUrl,
  log,
  fetchFn = serverFetch,
  timeoutMs = SESSION_REQUEST_TIMEOUT_MS,
}: SessionRequestsDeps) {
  const root = serverUrl.replace(/\/+$/, '')

  async function askForSession(upstreamToken: string) {
    try {
      const answer = await fetchFn(`${root}/auth/desktop/session`, {
        method: 'POST',
        headers: { 'content-type': 'application/json', accept: 'application/json' },
        body: JSON.stringify({ upstreamToken }),
        signal: AbortSignal.timeout(timeoutMs),
      })
      return { ok: answer.ok, status: answer.status, text: await answer.text() }
    } catch (error) {
      log.warn('Session request failed', { error: messageOf(error) })
      throw new SignInError(SERVER_UNREACHABLE_MESSAGE)
    }
  }

  return {
    /** Exchanges a maker token for a session. Every failure is a `SignInError`. */
    async establish(upstreamToken: string) {
      const { ok, status, text } = await askForSession(upstreamToken)
      if (ok) return parseEstablished(parseJson(text))
      const error = readServerError(text)
      log.warn('Session request rejected', {
        status,
        // The server's answer may repeat the token that it refused.
        body: text.replaceAll(upstreamToken, '…').slice(0, LOGGED_BODY_MAX_CHARACTERS),
        upstream: upstreamReason(error),
      })
      throw new SignInError(error?.message || refusalOf(root, status, error !== null))
    },

    /** Never rejects: the session ends on this computer whatever the server answers. */
    async logOut(token: string) {
      try {
        const signal = AbortSignal.timeout(LOGOUT_TIMEOUT_MS)
        const init = { method: 'POST', headers: bearer(token), signal }
        discardBody(await fetchFn(`${root}/auth/logout`, init))
      } catch (error) {
        const fields = { error: messageOf(error) }
        log.warn('Logout request failed, forgetting the session anyway', fields)
      }
    },
  }
}

/** The message for a refusal that has none of its own. */
function refusalOf(serverUrl: string, status: number, fromOurServer: boolean) {
  if (status === 401 || status === 403) {
    return fromOurServer ? SERVER_REJECTED_MESSAGE : notPlivanServerMessage(serverUrl, status)
  }
  return status === 503 ? SERVER_UPSTREAM_MESSAGE : `Sign-in failed (HTTP ${status})`
}
