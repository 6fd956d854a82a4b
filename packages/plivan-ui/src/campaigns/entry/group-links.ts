import { recordChange } from '../state/write-campaigns.ts'

type Page = string | null | undefined

/** The groups of a product follow it to another page, unless a link of their own was typed. */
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
