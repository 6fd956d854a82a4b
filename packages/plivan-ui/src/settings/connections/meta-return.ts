/** Why a login at Meta gave no access. */
export interface MetaRefusal {
  kind: 'denied' | 'error'
  /** Meta's reason for an error. */
  reason: string
  /** The server's explanation, if any. */
  message?: string
}

/** The known reasons for a failed login, as named in analytics events. */
const REASONS = [
  'access_denied',
  'expired',
  'invalid_request',
  'invalid_scope',
  'server_error',
  'temporarily_unavailable',
  'unauthorized_client',
]

/** Anyone can write a URL, so only known reasons are sent to analytics. */
export function facebookReasonOf(reason: string) {
  const name = reason.trim().toLowerCase().replace(/[ -]+/g, '_')
  return REASONS.includes(name) ? name : name && 'other'
}

/** Reads the result of Meta's login from the address to which it redirects. */
export function metaReturnOf(search: string): { attempt?: string; refusal?: MetaRefusal } {
  const query = new URLSearchParams(search)
  const kind = query.get('meta')
  if (kind === 'denied') return { refusal: { kind, reason: '' } }
  if (kind === 'error') {
    // Anyone can write a URL, so only harmless characters are kept.
    const reason = (query.get('reason') ?? '').replace(/[^a-z\d_ -]/gi, '')
    return { refusal: { kind, reason } }
  }
  const attempt = query.get('attempt')?.trim()
  return attempt ? { attempt } : {}
}
