import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'

/** Somebody's sign-in at the application server. */
export interface AccountSession {
  id: string
  accountId: string
  token: string
  /** From then on answers bring a new token. */
  renewAt: string
  /** The new token, until somebody comes with it. */
  nextToken: string | null
  /** The token before this one, for requests that were on their way. */
  lastToken: { token: string; until: string } | null
  /** Ended by the service: the pages are told why. */
  ended: boolean
}

const RENEW_AFTER_MS = 24 * 60 * 60_000
const LAST_TOKEN_MS = 60_000

const later = (now: number, ms: number) => new Date(now + ms).toISOString()

export const openSession = ({ secrets, now }: Service, change: Change, accountId: string) => {
  const id = change.newId('session')
  return change.put('sessions', {
    id,
    accountId,
    token: secrets.token(id),
    renewAt: later(now(), RENEW_AFTER_MS),
    nextToken: null,
    lastToken: null,
    ended: false,
  })
}

/** The live session that the request's token belongs to. */
export function sessionOf({ store, now }: Service, request: Request) {
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  return store.all('sessions').find((session) => {
    if (session.ended || !token) return false
    if (token === session.token || token === session.nextToken) return true
    return session.lastToken?.token === token && Date.parse(session.lastToken.until) > now()
  })
}

/** Who sent a request. Without a session the request is refused. */
export function callerOf(service: Service, request: Request) {
  const { store } = service
  const session = sessionOf(service, request)
  const account = session && store.get('accounts', session.accountId)
  const organization = account && store.get('organizations', account.organizationId)
  if (!organization) return refuse('UNAUTHENTICATED', 'Your session has ended. Sign in again.')
  return { session, account, organization }
}

/**
 * The token that the answer to a request brings, when the session's is old. It takes its place
 * only once somebody comes with it, since an answer may get lost.
 */
export function renewToken(service: Service, request: Request) {
  const { store, secrets, now } = service
  const session = sessionOf(service, request)
  if (!session) return null
  const { id, token, nextToken, revision } = session

  if (nextToken && request.headers.get('authorization')?.endsWith(nextToken)) {
    const lastToken = { token, until: later(now(), LAST_TOKEN_MS) }
    const renewAt = later(now(), RENEW_AFTER_MS)
    const renewed = { ...session, token: nextToken, nextToken: null, lastToken, renewAt }
    store.commit((change) => change.put('sessions', renewed))
    return null
  }
  if (Date.parse(session.renewAt) > now() || nextToken) return nextToken
  const fresh = secrets.token(`${id} ${revision}`)
  store.commit((change) => change.put('sessions', { ...session, nextToken: fresh }))
  return fresh
}
