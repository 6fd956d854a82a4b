import { randomBytes } from 'node:crypto'
import { deferred } from '../../runtime/deferred.ts'
import type { Log } from '../log.ts'
import { messageOf } from '../message-of.ts'
import { startLoopbackServer } from './loopback-server.ts'
import { SignInError } from './sign-in-error.ts'

const SIGN_IN_TIMED_OUT_MESSAGE =
  'The browser did not come back in time. Sign in again to get a new page.'

/** The maker's sign-in page, which sends the browser to the port with a code and the secret. */
const signInStartUrl = (zorvelApiOrigin: string, port: number, secret: string) =>
  `${zorvelApiOrigin}/desktop/sign-in?port=${port}&secret=${secret}`

type Outcome =
  | { kind: 'code'; code: string }
  | { kind: 'expired' }
  | { kind: 'cancelled' }
  | { kind: 'failed'; message: string }

interface BrowserSignInDeps {
  zorvelApiOrigin: string
  openExternal: (url: string) => Promise<void>
  startLoopback?: typeof startLoopbackServer
  /** Called with the address of the page on which the operator signs in. */
  onPage: (url: string) => void
  log: Log
}

/**
 * Lets the operator sign in with the system browser, and resolves to the login code. Null when the
 * signal aborts first.
 */
export async function receiveLoginCode(deps: BrowserSignInDeps, signal: AbortSignal) {
  const { zorvelApiOrigin, openExternal, startLoopback = startLoopbackServer, onPage, log } = deps
  const { promise: outcome, resolve } = deferred<Outcome>()
  let settled = false
  /** Takes the first outcome only. Returns whether this was the first. */
  function settle(first: Outcome) {
    const counts = !settled
    settled = true
    resolve(first)
    return counts
  }
  signal.addEventListener('abort', () => settle({ kind: 'cancelled' }), { once: true })

  const secret = randomBytes(32).toString('base64url')
  const loopback = await startLoopback({
    secret,
    onCode: (code) => settle({ kind: 'code', code }),
    onExpire: () => settle({ kind: 'expired' }),
    log,
  }).catch((error: unknown) => {
    throw new SignInError(`Could not start the sign-in listener: ${messageOf(error)}`)
  })
  log.info('Loopback sign-in listener started', { port: loopback.port })

  const page = signInStartUrl(zorvelApiOrigin, loopback.port, secret)
  onPage(page)
  openExternal(page).catch((error: unknown) => {
    settle({ kind: 'failed', message: `Could not open the browser: ${messageOf(error)}` })
  })
  const first = await outcome
  await loopback.stop()

  if (first.kind === 'failed') throw new SignInError(first.message)
  if (first.kind === 'expired') throw new SignInError(SIGN_IN_TIMED_OUT_MESSAGE)
  return first.kind === 'code' ? first.code : null
}
