import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { isSamePage } from '../../campaigns/entry/same-page.ts'
import type { UploadAdSet, UploadCampaign } from '../../campaigns/entry/upload-list.ts'
import { libraryItemProductId } from '../items/item-product.ts'

interface Product {
  slug: string
  link?: string | null
}

/** The product that all items have in common, or null. */
export function commonProduct(items: readonly LibraryItem[]) {
  const [first, ...others] = new Set(items.map(libraryItemProductId))
  return (others.length === 0 && first) || null
}

/**
 * Whether an ad set sells the product: it belongs to the product's group, or its ads link to the
 * product's page.
 */
export const sellsProduct = ({ productId, links }: UploadAdSet, product: Product | null) =>
  product !== null &&
  (productId ? productId === product.slug : links.some((link) => isSamePage(product.link, link)))

const STATUS_RANK: Record<UploadCampaign['status'], number> = { active: 0, learning: 1, paused: 2 }

/** Sorts running campaigns first, and among equals those that sell the product. */
export function orderCampaigns(campaigns: readonly UploadCampaign[], product: Product | null) {
  const sells = ({ adSets }: UploadCampaign) =>
    Number(adSets.some((adSet) => sellsProduct(adSet, product)))
  return campaigns
    .filter(({ adSets }) => adSets.length > 0)
    .toSorted((a, b) => STATUS_RANK[a.status] - STATUS_RANK[b.status] || sells(b) - sells(a))
}

/** The ad set to suggest: among the running ones that sell the product, the one with the most ads. */
export const guessedAdSet = (campaigns: readonly UploadCampaign[], product: Product | null) =>
  campaigns
    .flatMap(({ adSets, status }) => (status === 'paused' ? [] : adSets))
    .filter((adSet) => adSet.on && sellsProduct(adSet, product))
    .toSorted((a, b) => b.ads - a.ads)[0]

/** Keeps the campaigns whose name and group together contain every search word. */
export function filterCampaigns(campaigns: readonly UploadCampaign[], search: string) {
  const words = searchTerms(search)
  return campaigns.filter(({ name, group }) => {
    const text = `${name} ${group}`.toLowerCase()
    return words.every((word) => text.includes(word))
  })
}

const searchTerms = (search: string) => search.toLowerCase().split(/\s+/).filter(Boolean)

/** Splits a name into segments and marks those that match the search. */
export function markMatches(name: string, search: string) {
  const words = searchTerms(search)
  const segments: { text: string; hit: boolean }[] = []
  const lower = name.toLowerCase()
  /** Where the last of the matches found so far ends. */
  let end = 0
  for (let at = 0; at < name.length; at += 1) {
    for (const word of words) if (lower.startsWith(word, at)) end = Math.max(end, at + word.length)
    const hit = at < end
    const last = segments.at(-1)
    if (last?.hit === hit) last.text += name.charAt(at)
    else segments.push({ text: name.charAt(at), hit })
  }
  return segments
}
