/**
 * Returns a typed or stored link as a URL that is safe to open, or undefined. A link without a
 * scheme gets "https".
 */
export function hrefOf(link: string | null | undefined) {
  const typed = link?.trim()
  if (!typed) return undefined
  const address = /^https?:\/\//i.test(typed) ? typed : `https://${typed}`
  if (!URL.canParse(address)) return undefined
  const { host, username, password } = new URL(address)
  return host && !username && !password ? address : undefined
}

/** The only domain whose pages are shown inside the window. */
const PREVIEW_DOMAIN = 'facebook.com'

/** Returns the URL of Meta's own preview of an ad, or undefined for any other page. */
export function previewFrameOf(url: string | null | undefined) {
  if (!url || !URL.canParse(url)) return undefined
  const { protocol, hostname, username, password, href } = new URL(url)
  const isMeta = hostname === PREVIEW_DOMAIN || hostname.endsWith(`.${PREVIEW_DOMAIN}`)
  return protocol === 'https:' && isMeta && !username && !password ? href : undefined
}
