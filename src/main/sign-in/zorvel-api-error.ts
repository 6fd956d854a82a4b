type Details = Readonly<Record<string, string | number | boolean | null>>

interface Circumstances {
  /** The maker's more specific reason, such as "INVALID_LOGIN_CODE". */
  reason?: string | null
  status?: number | null
  retryable?: boolean
  details?: Details
}

/** A failure of the maker's account interface. Never sent to the page unchanged. */
export class ZorvelApiError extends Error {
  override readonly name = 'ZorvelApiError'
  readonly code: string
  readonly reason: string | null
  readonly status: number | null
  readonly retryable: boolean
  readonly details: Details

  constructor(code: string, message: string, about: Circumstances = {}) {
    super(message)
    this.code = code
    this.reason = about.reason ?? null
    this.status = about.status ?? null
    this.retryable = about.retryable ?? false
    this.details = about.details ?? {}
  }
}

export const isZorvelApiError = (value: unknown): value is ZorvelApiError =>
  value instanceof ZorvelApiError

const KNOWN_CODES: ReadonlySet<unknown> = new Set([
  'BAD_USER_INPUT',
  'FORBIDDEN',
  'RATE_LIMITED',
  'UNAUTHENTICATED',
])

interface GraphQLError {
  message?: string
  extensions?: Record<string, unknown>
}

export function classifyGraphQLErrors([first]: GraphQLError[], status: number) {
  const { code, reason, ...rest } = first?.extensions ?? {}
  const known = typeof code === 'string' && KNOWN_CODES.has(code) ? code : 'GRAPHQL'
  return new ZorvelApiError(known, first?.message || 'Request failed', {
    reason: typeof reason === 'string' ? reason : null,
    status,
    retryable: known === 'RATE_LIMITED' || isRetryableStatus(status),
    details: safeDetails(rest),
  })
}

export function classifyHttpStatus(status: number) {
  if (status === 401) return new ZorvelApiError('UNAUTHENTICATED', 'Session rejected', { status })
  if (status === 403) return new ZorvelApiError('FORBIDDEN', 'Forbidden', { status })
  if (status === 429) {
    return new ZorvelApiError('RATE_LIMITED', 'Too many attempts', { status, retryable: true })
  }
  const retryable = isRetryableStatus(status)
  return new ZorvelApiError(retryable ? 'SERVER' : 'HTTP', `HTTP ${status}`, { status, retryable })
}

export function classifyThrown(error: unknown) {
  if (isZorvelApiError(error)) return error
  const name = error instanceof Error ? error.name : ''
  if (name === 'TimeoutError' || name === 'AbortError') {
    return new ZorvelApiError('TIMEOUT', 'Timed out', { retryable: true })
  }
  if (name === 'SyntaxError') return new ZorvelApiError('PARSE', 'Malformed response')
  return new ZorvelApiError('NETWORK', 'Cannot reach Zorvel', {
    reason: 'UNREACHABLE',
    retryable: true,
  })
}

/** A server error, after which the same request may succeed. */
const isRetryableStatus = (status: number) => status >= 500

const NOT_A_DETAIL = new Set(['code', 'reason', '__proto__'])
const CREDENTIAL_KEY = /token|password|secret|credential|authorization|cookie/i
const DETAIL_MAX_CHARACTERS = 200

/** The plain facts of a refusal, without anything that could be a credential. */
export function safeDetails(extensions: unknown): Details {
  const details: Record<string, string | number | boolean | null> = {}
  if (typeof extensions !== 'object' || extensions === null || Array.isArray(extensions)) {
    return Object.freeze(details)
  }
  for (const [key, value] of Object.entries(extensions)) {
    if (NOT_A_DETAIL.has(key) || CREDENTIAL_KEY.test(key)) continue
    if (typeof value === 'string') details[key] = value.slice(0, DETAIL_MAX_CHARACTERS)
    if (value === null || typeof value === 'boolean' || Number.isFinite(value)) details[key] = value
  }
  return Object.freeze(details)
}

/** The message for the operator when a sign-in through the browser fails. */
export function signInErrorMessage(error: unknown) {
  if (isZorvelApiError(error)) {
    if (error.reason === 'INVALID_LOGIN_CODE') {
      return 'That code is not valid any more, sign in again'
    }
    if (error.code === 'RATE_LIMITED') return 'Too many attempts, wait a minute and try again'
    if (error.code === 'NETWORK' || error.code === 'TIMEOUT') return 'Cannot reach Zorvel'
  }
  return (error instanceof Error && error.message) || 'Sign-in failed'
}
