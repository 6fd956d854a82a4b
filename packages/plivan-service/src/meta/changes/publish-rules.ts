import { readableHost } from '@plivan/contract/host-name.ts'
import type { PublishAd } from '@plivan/contract/records/meta-write.ts'

/** Promises that Meta does not allow in ads. */
const FORBIDDEN_WORDS = /\b(miracle|cures?|guaranteed?|risk[- ]free|lose weight)\b/i

/** Returns why Meta refuses an ad, or undefined if Meta accepts it. */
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
  // The shop's name with another ending is a typing mistake that leads to no website.
  const isMistyped = sameName.length > 0 && sameName.every(([, own]) => own !== ending)
  return isMistyped ? `Meta could not open ${readableHost(host)}` : undefined
}

/** Returns why Meta's review keeps an ad from running. Ads are reviewed when they are turned on. */
export function reasonNotToRun(headline: string) {
  // Scripts such as Hebrew have no capitals.
  const shouts = /^\p{Lu}{6,}$/u.test(headline.replace(/\P{L}/gu, ''))
  return shouts ? 'Meta’s review found a headline all in capitals' : undefined
}

export const hostOf = (address: string) => {
  const { protocol, hostname } = URL.canParse(address) ? new URL(address) : {}
  return protocol === 'https:' ? hostname?.replace(/^www\./, '') : undefined
}

/** Returns the name and the ending of a host: "shop" and "example" for "www.shop.example". */
const domainOf = (host: string) => host.split('.').slice(-2)
