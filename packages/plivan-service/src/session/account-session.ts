import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'

export interface AccountSession {
  id: string
  accountId: string
  token: string
  /** From this time on, responses include a new token. */
  renewAt: string
  /** The new token, until the first request uses it. */
  nextToken: string | null
  /** The previous token, which stays valid for requests that were already sent. */
  lastToken: { token: string; until: string } | null
  /** Set when the service ended the session, so that the pages learn why. */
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

/** The session of the request's token, unless it has ended. */
export function sessionOf({ store, now }: Service, request: Request) {
  const token = /^Bearer (.+)$/i.exec(request.headers.get('authorization') ?? '')?.[1]
  return store.all('sessions').find((session) => {
    if (session.ended || !token) return false
    if (token === session.token || token === session.nextToken) return true
    return session.lastToken?.token === token && Date.parse(session.lastToken.until) > now()
  })
}

/** The account that sent a request. Requests without a session are refused. */
export function callerOf(service: Service, request: Request) {
  const { store } = service
  const session = sessionOf(service, request)
  const account = session && store.get('accounts', session.accountId)
  const organization = account && store.get('organizations', account.organizationId)
  if (!organization) return refuse('UNAUTHENTICATED', 'Your session has ended. Sign in again.')
  return { session, account, organization }
}

/**
 * Returns the new token to send with a response when the session's token is old. The old one stays
 * valid until a request uses the new one, because the response may get lost.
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
