import { normalizeUrl, withTrackingOf } from '../checks/addresses.ts'
import { textWithLink } from '../rows/publish-words.ts'
import { recordChange } from '../state/write-campaigns.ts'
import { isSamePlace } from './same-page.ts'

type Page = string | null | undefined

/**
 * Updates the links of a product's groups when its page changes, except links that were typed by
 * hand.
 */
export function moveGroupLinks(productId: string, from: Page, to: Page) {
  const [old, link] = [from ?? '', to ?? '']
  if (old === link) return
  void recordChange((state) => ({
    ...state,
    groups: state.groups.map((group) =>
      group.productId === productId && group.link === old ? { ...group, link } : group,
    ),
  }))
}

/**
 * Updates the links of ads on publish lists when the page that they lead to has moved. Remembers
 * the former page, because new ads start with the link of a running one.
 */
export function moveAdLinks(from: Page, to: Page) {
  // Ads for the whole shop lead to its home page, even if a product had the same link.
  const isHomePage = !normalizeUrl(from ?? '')?.path
  if (!from || !to || from === to || isHomePage) return
  void recordChange((state) => ({
    ...state,
    pending: state.pending.map((row) => {
      if (!isSamePlace(from, row.link)) return row
      const link = row.link === from ? to : withTrackingOf(row.link, to)
      return { ...row, link, text: textWithLink(row.text, link) }
    }),
    formerPages: [...new Set([from, ...state.formerPages])],
  }))
}
