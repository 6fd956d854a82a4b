/** How a login at Meta ended without access. */
export interface MetaRefusal {
  kind: 'denied' | 'error'
  /** The reason that Meta gave for a failure. */
  reason: string
  /** The server's explanation, if it gave one. */
  message?: string
}

/** The known reasons for a failed login, as analytics events name them. */
const REASONS = [
  'access_denied',
  'expired',
  'invalid_request',
  'invalid_scope',
  'server_error',
  'temporarily_unavailable',
  'unauthorized_client',
]

/** Anyone can write a URL, so only known reasons go into analytics events. */
export function facebookReasonOf(reason: string) {
  const name = reason.trim().toLowerCase().replace(/[ -]+/g, '_')
  return REASONS.includes(name) ? name : name && 'other'
}

/** Reads the outcome of Meta's login from the address that it leads back to. */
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
