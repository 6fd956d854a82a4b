import type { AdBrand } from './ad-copy-config.ts'
import {
  type Address,
  compareUrls,
  extractUrls,
  type FoundText,
  normalizeUrl,
  onSite,
  shown,
  withScheme,
} from './addresses.ts'
import { CHECKS_COPY } from './checks-copy.ts'
import { mentionsOf } from './phrases.ts'

const COPY = CHECKS_COPY.links
const TEXT_FIELDS = ['text', 'headline', 'description'] as const
type TextField = (typeof TEXT_FIELDS)[number]

export interface LinkIssue {
  kind:
    | 'link_missing'
    | 'link_invalid'
    | 'not_brand_domain'
    | 'other_brand'
    | 'domain_mismatch'
    | 'target_mismatch'
    | 'other_product'
  field: TextField | 'link'
  message: string
  /** The incorrect link or brand name as it was written. */
  found: string | null
  /** The correct link or brand name. */
  expected: string | null
}

export type AdTexts = Record<TextField, string>

interface LinksInput {
  texts: AdTexts
  link: string
  brand: AdBrand | null
  brands: readonly AdBrand[]
}

const sitesOf = ({ domains, allowedLinkDomains }: AdBrand) => [...domains, ...allowedLinkDomains]
const onBrandDomain = (address: Address, brand: AdBrand) =>
  sitesOf(brand).some((site) => onSite(address, site))

/** Finds invalid links, links to the wrong site or page, and mentions of other brands. */
export function checkLinks({ texts, link: typed, brand, brands }: LinksInput): LinkIssue[] {
  const link = typed.trim()
  const target = link ? normalizeUrl(link) : null
  const context = { brand, link, target, others: othersOf(brand, brands) }
  return [
    ...linkIssues(context),
    ...TEXT_FIELDS.flatMap((field) => textIssues(texts[field], field, context)),
  ]
}

const othersOf = (brand: AdBrand | null, brands: readonly AdBrand[]) =>
  brand ? brands.filter(({ key }) => key !== brand.key) : []

interface Context {
  brand: AdBrand | null
  link: string
  /** Null if the link is not a valid address. */
  target: Address | null
  others: readonly AdBrand[]
}

function linkIssues({ brand, link, target }: Context): LinkIssue[] {
  const issue = (kind: LinkIssue['kind'], message: string): LinkIssue[] => [
    { kind, field: 'link', message, found: link || null, expected: brand?.domains[0] ?? null },
  ]
  if (!link) return issue('link_missing', COPY.missing)
  if (!target) return issue('link_invalid', COPY.invalid(link))
  return brand && isForeign(target, brand)
    ? issue('not_brand_domain', COPY.foreignLink(target.host, brand.name, sitesWords(brand)))
    : []
}

/** Whether an address is outside the brand's sites. A brand without sites may link anywhere. */
const isForeign = (address: Address, brand: AdBrand) =>
  sitesOf(brand).length > 0 && !onBrandDomain(address, brand)

const sitesWords = (brand: AdBrand) => sitesOf(brand).join(', ')

interface PlacedIssue {
  start: number
  issue: LinkIssue
}

function textIssues(text: string, field: TextField, context: Context): LinkIssue[] {
  const addresses = extractUrls(text)
  const found = [
    ...addressIssues(addresses, field, context),
    ...mentionIssues(text, addresses, field, context),
  ]
  return found.toSorted((a, b) => a.start - b.start).map(({ issue }) => issue)
}

function addressIssues(addresses: readonly FoundText[], field: TextField, context: Context) {
  const seen = new Set<string>()
  return addresses.flatMap(({ raw, start }): PlacedIssue[] => {
    const address = normalizeUrl(raw)
    const name = address && shown(address).toLowerCase()
    if (!name || seen.has(name)) return []
    seen.add(name)
    const issue = addressIssue(address, field, context)
    return issue ? [{ start, issue: { ...issue, field, found: raw } }] : []
  })
}

function addressIssue(
  address: Address,
  field: TextField,
  { brand, link, target, others }: Context,
): Pick<LinkIssue, 'kind' | 'message' | 'expected'> | null {
  const label = CHECKS_COPY.fields[field]
  const owner =
    brand && !onBrandDomain(address, brand)
      ? others.find(({ domains }) => domains.some((site) => onSite(address, site)))
      : undefined
  if (brand && owner) {
    const message = COPY.otherSite(label, address.host, owner.name, brand.name)
    return { kind: 'other_brand', message, expected: brand.name }
  }
  const difference = target ? compareUrls(address, target) : 'same'
  if (target && difference === 'domain') {
    const message = COPY.otherDomain(label, address.host, target.host)
    return { kind: 'domain_mismatch', message, expected: link }
  }
  if (target && difference === 'target') {
    const message = COPY.otherDomain(label, shown(address), shown(target))
    return { kind: 'target_mismatch', message, expected: link }
  }
  if (!brand || !isForeign(address, brand)) return null
  const message = COPY.foreign(label, address.host, brand.name, sitesWords(brand))
  return { kind: 'not_brand_domain', message, expected: brand.domains[0] ?? null }
}

/** Reports each other brand once per field, at its first mention. */
function mentionIssues(
  text: string,
  addresses: readonly FoundText[],
  field: TextField,
  { brand, others }: Context,
) {
  if (!brand) return []
  return others.flatMap((other): PlacedIssue[] => {
    const name = other.name.trim()
    // "Fern & Ember Home" does not mention the brand "Ember".
    const isPartOfOurs = brand.name.toLowerCase().includes(name.toLowerCase())
    const [first] = [
      ...other.domains.flatMap((domain) => mentionsOf(text, domain)),
      ...(isPartOfOurs ? [] : mentionsOf(text, name)),
    ]
      .filter(
        ({ start, end }) => !addresses.some((found) => start < found.end && end > found.start),
      )
      .toSorted((a, b) => a.start - b.start || b.end - a.end)
    if (!first) return []
    const message = COPY.mention(CHECKS_COPY.fields[field], other.name, brand.name)
    const { raw, start } = first
    const issue = { kind: 'other_brand', field, message, found: raw, expected: brand.name } as const
    return [{ start, issue }]
  })
}

/**
 * Returns the first candidate that leads to one of the brand's sites, or else the brand's usual
 * link.
 */
export function brandLinkFor(brand: AdBrand, candidates: readonly string[]) {
  const own = candidates.find((link) => {
    const address = normalizeUrl(link)
    return address !== null && onBrandDomain(address, brand)
  })
  if (own) return withScheme(own)
  const [domain] = brand.domains
  return brand.defaultLink?.trim() || (domain ? `https://${domain.trim()}/` : null)
}
