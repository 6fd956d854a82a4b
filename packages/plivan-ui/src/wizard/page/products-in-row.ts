import type { CreativeProduct } from '../../brands/entry/creative-product.ts'

/** The products that fit in the row. If the chosen one is not among them, it replaces the last. */
export function productsInRow(
  products: readonly CreativeProduct[],
  chosen: string,
  room: number,
): readonly CreativeProduct[] {
  const first = products.slice(0, Math.max(room, 0))
  const picked = products.find(({ slug }) => slug === chosen)
  if (!picked || first.length === 0 || first.includes(picked)) return first
  return [...first.slice(0, -1), picked]
}

/** The categories to filter products by. None if all products are in the same one. */
export function productCategories(products: readonly CreativeProduct[]) {
  const categories = products.map(({ category }) => category?.trim() ?? '')
  const named = [...new Set(categories)].filter(Boolean).sort((a, b) => a.localeCompare(b))
  const unnamed = categories.includes('')
  return named.length + Number(unnamed) < 2 ? { named: [], unnamed: false } : { named, unnamed }
}

const TILE_MIN = 120
const TILE_GAP = 10
const COLUMNS_MAX = 7

/** How many tiles fit beside the two buttons at the end of the row. */
export const productRowTiles = (width: number) =>
  Math.min(Math.floor((width + TILE_GAP) / (TILE_MIN + TILE_GAP)), COLUMNS_MAX) - 1
