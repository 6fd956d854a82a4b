/** How a login at Meta ended without access. */
export interface MetaRefusal {
  kind: 'denied' | 'error'
  /** Meta's word for a failure. */
  reason: string
  /** What the server says of it, where it says more than that it failed. */
  message?: string
}

/** The words by which logins end, as reports name them. */
const REASONS = [
  'access_denied',
  'expired',
  'invalid_request',
  'invalid_scope',
  'server_error',
  'temporarily_unavailable',
  'unauthorized_client',
]

/** Anybody can write an address, so that only known words go into reports. */
export function facebookReasonOf(reason: string) {
  const name = reason.trim().toLowerCase().replace(/[ -]+/g, '_')
  return REASONS.includes(name) ? name : name && 'other'
}

/** What the address says when Meta's login leads back to it. */
export function metaReturnOf(search: string): { attempt?: string; refusal?: MetaRefusal } {
  const query = new URLSearchParams(search)
  const kind = query.get('meta')
  if (kind === 'denied') return { refusal: { kind, reason: '' } }
  if (kind === 'error') {
    // Anybody can write an address.
    const reason = (query.get('reason') ?? '').replace(/[^a-z\d_ -]/gi, '')
    return { refusal: { kind, reason } }
  }
  const attempt = query.get('attempt')?.trim()
  return attempt ? { attempt } : {}
}
