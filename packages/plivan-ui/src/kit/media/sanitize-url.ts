/**
 * Returns the address if it is safe to load or open, otherwise null, since an external address may
 * contain a script. Files on the server use the media scheme.
 */
export function sanitizeUrl(address: string | null | undefined) {
  const text = address?.trim() ?? ''
  return /^(https?|plivan-media):\/\/[^\s/]/i.test(text) && URL.canParse(text) ? text : null
}
