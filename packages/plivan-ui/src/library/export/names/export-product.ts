import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import { libraryItemProductId } from '../../items/item-product.ts'

export type ExportCatalogue = readonly Pick<Product, 'slug' | 'name' | 'category'>[]

/** The product under which an item is filed. */
export interface ExportProduct {
  name: string
  category: string | null
}

/** A slug used in place of a name, such as "amber-candle". */
const EXPORT_BARE_SLUG = /^[a-z0-9]+([-_][a-z0-9]+)*$/

export function libraryExportProductOf(
  item: LibraryItem,
  products: ExportCatalogue,
): ExportProduct | null {
  const id = libraryItemProductId(item)?.trim()
  if (!id) return null
  const asked = [id, item.product].map(asKey)
  const found = products.find(({ slug, name }) =>
    [slug, name].some((known) => asked.includes(asKey(known))),
  )
  const foundName = found?.name.trim()
  if (foundName) return { name: foundName, category: found?.category ?? null }
  const name = item.product.trim() || id
  return {
    name: EXPORT_BARE_SLUG.test(name) ? name.replace(/[-_]/g, ' ') : name,
    category: null,
  }
}

const asKey = (text: string) => text.trim().toLowerCase()
