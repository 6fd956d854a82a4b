import type { Product } from '@plivan/contract/records/product.ts'

const NEW_PRODUCT_DAYS = 7
const DAY_MS = 86_400_000

/** A product as the pages use it. Ad plans store it as well. */
export interface CreativeProduct extends Product {
  /** The position in the catalogue, counted from 1. */
  position?: number
  /** The product was added in this window. */
  isNew?: boolean
  /** What a brief says about the product. */
  words?: string | null | undefined
}

export const toCreativeProduct = (product: Product, position?: number): CreativeProduct => ({
  ...product,
  words: product.description,
  ...(position && { position }),
})

/** Whether a product only has the name that the sign-up gives if a photo suggests none. */
export const isUnnamed = ({ name }: Pick<Product, 'name'>) => /^My product(?: \d+)?$/.test(name)

/** "now" for a product added in this window, "new" for one added in the last few days. */
export function productBadge(product: CreativeProduct, now = Date.now()) {
  if (product.isNew) return 'now'
  if (product.source !== 'own') return undefined
  const createdAt = Date.parse(product.createdAt ?? '')
  // A missing date means that the product was only just added.
  return now - createdAt >= NEW_PRODUCT_DAYS * DAY_MS ? undefined : 'new'
}
