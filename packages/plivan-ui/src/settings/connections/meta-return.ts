/** How a login at Meta ended without access. */
export interface MetaRefusal {
  kind: 'denied' | 'error'
  /** Meta's word for a failure. */
  reason: string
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
