import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import { normalizeUrl, onSite } from '../../checks/addresses.ts'
import { brandLinkFor, type LinkIssue } from '../../checks/check-links.ts'
import { CHECKS_COPY } from '../../checks/checks-copy.ts'
import { brandOfPage, checksOf } from '../../checks/checks-of.ts'
import { otherProductAt, productNamed, type SoldProduct } from '../../checks/product-pages.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import type { PagesRead } from './publish-pages.ts'

export interface RowContext {
  config: AdCopyConfig
  pages: PagesRead
  /** Possible links for the ads of this ad set, the likeliest first. */
  links: readonly string[]
  /** The product that the ad set advertises. Used for ads whose own product is unknown. */
  product: string | null
  /** The shop's products with their pages. */
  products: readonly SoldProduct[]
}

/**
 * Checks a row and finds a better link for it. `shown` is the product in its creative: empty if
 * unknown, undefined until it has been read.
 */
export function rowChecks(
  row: PendingEntry,
  shown: string | null | undefined,
  { config, pages, links, product, products }: RowContext,
) {
  const brand = brandOfPage(config, row.pageId, pages.read?.defaultPageId)
  const own = productNamed(products, shown)
  const subject = own?.name ?? (shown === undefined ? null : shown || product)
  const sold = products.find(({ name }) => name === subject)
  const page = sold?.link
  // The row's link may come from another ad of the ad set that sells another product.
  const strayedTo = (link: string) => sold && otherProductAt(link, page, products)
  const likely = [page ?? '', ...links].filter((link) => link && !strayedTo(link))
  const { links: issues, lint } = checksOf(row, { brand, config, product: subject })
  const isWrong = issues.some(({ field }) => field === 'link')
  const strayed = isWrong ? undefined : strayedTo(row.link)
  const stray: LinkIssue[] =
    strayed && subject
      ? [
          {
            kind: 'other_product',
            field: 'link',
            message: CHECKS_COPY.links.otherProduct(strayed.name, subject),
            found: row.link,
            expected: page ?? null,
          },
        ]
      : []
  return {
    links: [...stray, ...issues],
    lint,
    product: subject,
    /** Possible links for the row, the likeliest first. */
    likely,
    better: (brand ? brandLinkFor(brand, likely) : likely[0]) ?? null,
  }
}

export type RowChecks = ReturnType<typeof rowChecks>

/**
 * Returns a new link for a row whose Facebook page was changed: one that suits the brand of that
 * page. Null keeps the current link, such as one that the operator typed for another site.
 */
export function linkAfterPage(
  row: PendingEntry,
  pageId: string,
  likely: readonly string[],
  { config, pages, links }: RowContext,
) {
  const usual = pages.read?.defaultPageId
  const [before, brand] = [row.pageId, pageId].map((id) => brandOfPage(config, id, usual))
  if (!brand) return null
  const address = normalizeUrl(row.link)
  const isTyped = !links.includes(row.link.trim())
  const isOurs = !address || !isTyped || before?.domains.some((domain) => onSite(address, domain))
  // A typed link is kept if it also leads to a site of the new brand.
  return isOurs ? brandLinkFor(brand, isTyped ? [row.link, ...likely] : likely) : null
}
