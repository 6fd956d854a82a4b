import { readableHost } from '@plivan/contract/host-name.ts'
import type { PublishAd } from '@plivan/contract/records/meta-write.ts'

/** Promises that Meta allows in no ad. */
const FORBIDDEN_WORDS = /\b(miracle|cures?|guaranteed?|risk[- ]free|lose weight)\b/i

/** Why Meta refuses an ad, or undefined when it takes it. */
export function reasonToRefuse(
  { url, text = '', headline = '', description = '', link }: PublishAd,
  shopSites: string[],
) {
  const found = FORBIDDEN_WORDS.exec(`${headline}\n${text}\n${description}`)?.[0]
  if (found) return `Meta allows no ad that says “${found}”`
  if (!hostOf(url)) return 'Meta could not read the file'
  const host = hostOf(link)
  if (!host) return 'Meta needs a link that begins with https'
  const [name, ending] = domainOf(host)
  const sameName = shopSites.map(domainOf).filter(([own]) => own === name)
  // The shop's name with another ending is a typing mistake, and leads to no website.
  const isMistyped = sameName.length > 0 && sameName.every(([, own]) => own !== ending)
  return isMistyped ? `Meta could not open ${readableHost(host)}` : undefined
}

/** Why Meta's review keeps an ad from running. It looks at ads when they are turned on. */
export function reasonNotToRun(headline: string) {
  // Scripts such as Hebrew have no capitals.
  const shouts = /^\p{Lu}{6,}$/u.test(headline.replace(/\P{L}/gu, ''))
  return shouts ? 'Meta’s review found a headline all in capitals' : undefined
}

export const hostOf = (address: string) => {
  const { protocol, hostname } = URL.canParse(address) ? new URL(address) : {}
  return protocol === 'https:' ? hostname?.replace(/^www\./, '') : undefined
}

/** The name and the ending: "www.shop.example" gives "shop" and "example". */
const domainOf = (host: string) => host.split('.').slice(-2)
