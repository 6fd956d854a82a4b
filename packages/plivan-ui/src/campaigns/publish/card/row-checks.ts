import type { AdCopyConfig } from '@plivan/contract/records/ad-words.ts'
import { brandLinkFor } from '../../checks/check-links.ts'
import { brandOfPage, checksOf } from '../../checks/checks-of.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import type { WritingState } from '../words/row-words.ts'
import type { PagesRead } from './publish-pages.ts'

export interface RowContext {
  config: AdCopyConfig
  pages: PagesRead
  /** Where an ad of this ad set may lead, the likeliest first. */
  links: readonly string[]
  /** What the ad set advertises, unless the service has found out more. */
  product: string | null
  /** The page of a product of this name in the shop. */
  pageOfProduct: (name: string) => string | null
}

/** What is to be said about a row, and the link that it should have. */
export function rowChecks(
  row: PendingEntry,
  writing: WritingState | undefined,
  { config, pages, links, product, pageOfProduct }: RowContext,
) {
  const brand = brandOfPage(config, row.pageId, pages.read?.defaultPageId)
  const subject = writing?.answer?.product ?? product
  const page = subject && pageOfProduct(subject)
  const likely = page ? [page, ...links] : links
  return {
    ...checksOf(row, { brand, config, product: subject }),
    brand,
    product: subject,
    better: (brand ? brandLinkFor(brand, likely) : likely[0]) ?? null,
  }
}
