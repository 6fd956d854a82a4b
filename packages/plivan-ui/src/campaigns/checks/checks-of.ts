import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import type { PendingEntry } from '../state/campaigns-state.ts'
import type { AdBrand } from './ad-copy-config.ts'
import { checkLinks } from './check-links.ts'
import { lintAdCopy } from './lint-copy.ts'

/** Runs all checks on the copy of one ad. Without a brand, the wording is not checked. */
export function checksOf(
  { text, headline, description = '', link }: PendingEntry,
  {
    brand,
    config,
    product,
  }: { brand: AdBrand | null; config: AdCopyConfig; product: string | null },
) {
  const texts = { text, headline, description }
  return {
    links: checkLinks({ texts, link, brand, brands: config.brands }),
    lint: brand ? lintAdCopy({ texts, product, brand, config }) : [],
  }
}

/**
 * Returns the brand that publishes as this page, or as the account's default page if none is given.
 */
export const brandOfPage = (
  { brands }: AdCopyConfig,
  pageId: string | undefined,
  defaultPageId: string | null | undefined,
): AdBrand | null => {
  const id = pageId || defaultPageId
  return brands.find(({ pageIds }) => id && pageIds.includes(id)) ?? null
}
