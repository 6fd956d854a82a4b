/**
 * Gives the address when it is safe to load or open, else null: one from outside may be a script.
 * Files of the server come through the media scheme.
 */
export function sanitizeUrl(address: string | null | undefined) {
  const text = address?.trim() ?? ''
  return /^(https?|plivan-media):\/\/[^\s/]/i.test(text) && URL.canParse(text) ? text : null
}
