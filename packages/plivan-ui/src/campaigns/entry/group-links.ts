import { recordChange } from '../state/write-campaigns.ts'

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
