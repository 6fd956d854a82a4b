import { once } from 'node:events'
import type { PlivanSessionState, SessionUser } from '@plivan/contract/bridge.ts'
import { diskFailure } from './files/disk-failure.ts'
import { log as mainLog, type Log } from './log.ts'
import type { Identity } from './maker-account.ts'
import { messageOf } from './message-of.ts'
import type { Fetch } from './server/server-fetch.ts'
import type { createSessionStore } from './session-store.ts'
import { receiveLoginCode } from './sign-in/browser-sign-in.ts'
import type { startLoopbackServer } from './sign-in/loopback-server.ts'
import { createSessionRequests } from './sign-in/session-requests.ts'
import { SessionNotKept, SignInError, SUSPENDED_MESSAGE } from './sign-in/sign-in-error.ts'
import { signInErrorMessage } from './sign-in/zorvel-api-error.ts'

export const SESSION_ENDED_MESSAGE = 'Your session has ended. Sign in again to go on.'

interface AuthFlowDeps {
  serverUrl: string
  zorvelApiOrigin: string
  store: ReturnType<typeof createSessionStore>
  openExternal: (url: string) => Promise<void>
  redeem: (zorvelApiOrigin: string, code: string) => Promise<Identity>
  startLoopback?: typeof startLoopbackServer
  fetchFn?: Fetch
  log?: Log
  /** The limit for the request that creates a session. */
  timeoutMs?: number
}

/** Owns the session: who is signed in, with which token, and how that changes. */
export function createAuthFlow(deps: AuthFlowDeps) {
  const { store, log = mainLog } = deps
  const server = createSessionRequests({ ...deps, log })
  const listeners = new Set<(state: PlivanSessionState) => void>()

  let held: ReturnType<typeof store.get> | undefined
  /** Not stored: after a restart the page asks the server who is signed in. */
  let known: { user: SessionUser; created: boolean } | null = null
  let lastError: string | null = null
  let attempt: { stop: AbortController; ended: Promise<PlivanSessionState> } | undefined
  /** The sign-in page that the running attempt has opened in the browser. */
  let signInPage: string | null = null

  const session = () => (held ??= store.get())
  const token = () => session().token

  function status(): PlivanSessionState {
    const { persistent } = session()
    const signedIn = token() !== null
    const settled = signedIn ? 'signed-in' : lastError === null ? 'signed-out' : 'error'
    return {
      status: attempt ? 'signing-in' : settled,
      signedIn,
      persistent,
      error: signedIn ? null : lastError,
      ...(signedIn && known && { user: known.user, ...(known.created && { created: true }) }),
      ...(signInPage && { signInPage }),
    }
  }

  function notify() {
    const state = status()
    for (const listener of listeners) listener(state)
    return state
  }

  function signIn() {
    if (!attempt) {
      const stop = new AbortController()
      attempt = { stop, ended: signInWithBrowser(stop.signal) }
      lastError = null
      known = null
      notify()
    }
    return attempt.ended
  }

  async function signInWithBrowser(cancelled: AbortSignal) {
    try {
      const code = await receiveLoginCode({ ...deps, onPage, log }, cancelled)
      // A cancelled attempt does not wait for the servers; `tradeCode` ignores their late answers.
      if (code && !cancelled.aborted) {
        await Promise.race([tradeCode(code, cancelled), once(cancelled, 'abort')])
      }
    } catch (error) {
      lastError = signInErrorMessage(error)
      log.warn('Sign-in failed', { message: lastError })
    }
    attempt = undefined
    signInPage = null
    return notify()
  }

  function onPage(url: string) {
    signInPage = url
    notify()
  }

  async function tradeCode(code: string, cancelled: AbortSignal) {
    const { token: upstreamToken, user } = await deps.redeem(deps.zorvelApiOrigin, code)
    if (cancelled.aborted) return
    if (user.suspended) throw new SignInError(SUSPENDED_MESSAGE)
    await adopt(upstreamToken, cancelled)
  }

  /**
   * Creates a session from a maker token, and ends it again if the sign-in was cancelled during the
   * request.
   */
  async function adopt(upstreamToken: string, cancelled?: AbortSignal) {
    const { sessionToken, user, created } = await server.establish(upstreamToken)
    if (cancelled?.aborted) {
      await server.logOut(sessionToken)
      throw new SignInError('The sign-in was cancelled.')
    }
    try {
      held = { token: sessionToken, ...store.set(sessionToken) }
    } catch (error) {
      log.warn('Could not store the session', { error: messageOf(error) })
      throw new SessionNotKept(`Could not store the session: ${diskFailure(error).message}`)
    }
    known = { user, created }
    log.info('Signed in', { userId: user.id, persistent: held.persistent, created })
  }

  function forget() {
    const { persistent } = session()
    try {
      store.clear()
    } catch (error) {
      log.warn('The session file could not be deleted', { error: messageOf(error) })
    }
    held = { token: null, persistent }
    known = null
  }

  /** Stores a renewed token, unless the session has ended. */
  function replaceToken(sessionToken: string) {
    if (token() === null) return
    try {
      held = { token: sessionToken, ...store.set(sessionToken) }
    } catch (error) {
      held = { token: sessionToken, persistent: false }
      log.warn('Could not store the renewed session', { error: messageOf(error) })
    }
  }

  return {
    status,
    token,
    /**
     * Signs in with the browser, or joins the attempt that is already running. Never rejects: a
     * failure is part of the returned state.
     */
    signIn,

    /** Settles when the running attempt has ended. */
    async cancel() {
      attempt?.stop.abort()
      await attempt?.ended
    },

    /** Rejects with a message that says why there is no session. */
    async adoptUpstreamToken(upstreamToken: string, cancelled?: AbortSignal) {
      try {
        await adopt(upstreamToken, cancelled)
      } catch (error) {
        const message = messageOf(error)
        log.warn('Email sign-in: the server did not take the token', { message })
        throw new Error(message, { cause: error })
      }
      // The page of a running attempt may still be open in the browser, and could later switch the
      // account.
      attempt?.stop.abort()
      lastError = null
      return notify()
    },

    /** The server ends the session only after `lastWrites`, which still need it. */
    async signOut(lastWrites?: Promise<void>) {
      const ended = token()
      // Forgets the session first: before the server answers, the window may close or another
      // person may sign in.
      forget()
      lastError = null
      notify()
      await lastWrites
      if (ended) await server.logOut(ended)
    },

    replaceToken,

    endSession(message = SESSION_ENDED_MESSAGE) {
      const existed = token() !== null || known !== null
      forget()
      if (!existed) return
      lastError = message
      log.info('Session ended', { message })
      notify()
    },

    onChange(listener: (state: PlivanSessionState) => void) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}
