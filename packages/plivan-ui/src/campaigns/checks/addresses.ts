import { readableHost } from '@plivan/contract/host-name.ts'

/**
 * Web addresses as people write them in ads: with or without a scheme, and with tracking
 * parameters.
 */

export interface AddressParts {
  host: string
  path: string
  query: string
  hash: string
}

const HOST_RE =
  /^(?=.{1,253}$)(?:[\p{L}\p{N}](?:[\p{L}\p{N}-]{0,61}[\p{L}\p{N}])?\.)+[\p{L}][\p{L}\p{N}-]{1,62}$/u

/** Returns null for text that is not a web address. */
export function partsOf(raw: string): AddressParts | null {
  const text = raw.trim()
  if (!text || /\s/.test(text)) return null
  const rest = text.replace(/^https?:\/\//i, '')
  const [, authority = '', path = '', query = '', hash = ''] =
    /^([^/?#]*)([^?#]*)(\?[^#]*)?(#.*)?$/s.exec(rest) ?? []
  const host = /^([^:@]+?)\.?(?::\d{1,5})?$/.exec(authority.toLowerCase())?.[1] ?? ''
  return HOST_RE.test(host) ? { host: readableHost(host), path, query, hash } : null
}

/** Tracking parameters, which do not change where an address leads. */
const TRACKING_PARAMS = new Set([
  'fbclid',
  'gclid',
  'gbraid',
  'wbraid',
  'dclid',
  'msclkid',
  'ttclid',
  'twclid',
  'igshid',
  'mc_cid',
  'mc_eid',
  '_ga',
])
const isTracking = (key: string) => key.startsWith('utm_') || TRACKING_PARAMS.has(key)

export interface Address {
  host: string
  path: string
  params: ReadonlyMap<string, string>
}

/**
 * Removes the parts of an address that do not change where it leads: tracking parameters, "www."
 * and a trailing slash.
 */
export function normalizeUrl(raw: string): Address | null {
  const parts = partsOf(raw)
  if (!parts) return null
  const params = new Map<string, string>()
  for (const piece of parts.query.slice(1).split('&')) {
    const [name = '', ...values] = piece.split('=')
    const key = decoded(name).toLowerCase()
    if (!key || isTracking(key)) continue
    const value = decoded(values.join('=').replaceAll('+', ' '))
    const held = params.get(key)
    params.set(key, held === undefined ? value : `${held},${value}`)
  }
  return {
    host: parts.host.replace(/^www\.(?=[^.]+\.)/, ''),
    path: decoded(parts.path).replace(/\/+$/, ''),
    params,
  }
}

/** Adds the tracking parameters of a link to another page, except those that it already has. */
export function withTrackingOf(link: string, page: string) {
  const params = partsOf(link)?.query.slice(1).split('&') ?? []
  const added = params
    .filter((param) => isTracking(param.toLowerCase().replace(/=.*$/s, '')))
    .filter((param) => !page.includes(param))
    .join('&')
  const sign = page.includes('?') ? '&' : '?'
  return added ? page.replace(/(?=#|$)/, () => sign + added) : page
}

/** Returns text with malformed escapes unchanged. */
function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

const isSameText = (a: string, b: string | undefined) => a.toLowerCase() === b?.toLowerCase()

/** Returns "domain" for another site, and "target" for another page of the same site. */
export function compareUrls(a: Address, b: Address): 'same' | 'domain' | 'target' {
  if (a.host !== b.host) return 'domain'
  const isSame =
    isSameText(a.path, b.path) &&
    a.params.size === b.params.size &&
    [...a.params].every(([key, value]) => isSameText(value, b.params.get(key)))
  return isSame ? 'same' : 'target'
}

/**
 * Whether an address belongs to a site. If `entry` is only a host, its subdomains match too. If it
 * has a path, only that path and the pages below it match.
 */
export function onSite({ host, path }: Address, entry: string) {
  const site = normalizeUrl(entry)
  if (!site) return false
  if (!site.path) return host === site.host || host.endsWith(`.${site.host}`)
  const [wanted, below] = [site.path.toLowerCase(), path.toLowerCase()]
  return host === site.host && (below === wanted || below.startsWith(`${wanted}/`))
}

/** Formats an address for a message. */
export function shown({ host, path, params }: Address) {
  const query = [...params].map(([key, value]) => `${key}=${value}`).join('&')
  return host + path + (query && `?${query}`)
}

export interface FoundText {
  /** The address as written in the text. */
  raw: string
  start: number
  end: number
}

const SENTENCE_MARKS = '.,;:!?\'"’”…'

/** Punctuation after an address belongs to the sentence around it. */
function withoutTrailingMarks(raw: string): string {
  const last = raw.at(-1)
  const isMark =
    last !== undefined &&
    (SENTENCE_MARKS.includes(last) ||
      (last === ')' && !raw.includes('(')) ||
      (last === ']' && !raw.includes('[')))
  return isMark ? withoutTrailingMarks(raw.slice(0, -1)) : raw
}

/**
 * Top-level domains that identify a bare "shop.com" as an address, and not as two sentences without
 * a space between them.
 */
const KNOWN_ENDINGS =
  'com|net|org|co|io|ai|app|dev|me|info|biz|shop|store|club|site|online|example|eu|uk|de|at|ch|fr|es|it|nl|be|dk|se|no|fi|pl|pt|ie|us|ca|au|nz'
const BARE_HOST = String.raw`(?:[\p{L}\p{N}](?:[\p{L}\p{N}-]*[\p{L}\p{N}])?\.)+`
const REST = String.raw`[^\s<>"“”]*`

/**
 * Matches addresses with a scheme, with "www.", with a path, or as a bare name with a known ending.
 */
const WRITTEN = new RegExp(
  [
    `https?://${REST}`,
    `www\\.${REST}`,
    `${BARE_HOST}\\p{L}{2,24}/${REST}`,
    `${BARE_HOST}(?:${KNOWN_ENDINGS})(?![\\p{L}\\p{N}@-])(?:[:/?#]${REST})?`,
  ]
    .map((form) => `(?<![\\p{L}\\p{N}@._/-])${form}`)
    .join('|'),
  'giu',
)

export const extractUrls = (text: string): FoundText[] =>
  [...text.matchAll(WRITTEN)].flatMap(({ 0: found, index }) => {
    const raw = withoutTrailingMarks(found)
    return partsOf(raw) ? [{ raw, start: index, end: index + raw.length }] : []
  })

export const withScheme = (link: string) =>
  /^https?:\/\//i.test(link.trim()) ? link.trim() : `https://${link.trim()}`
