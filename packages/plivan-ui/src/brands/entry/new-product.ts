import type { CreateProduct } from '@plivan/contract/records/product.ts'
import { PRODUCT_SIZE_MAX, PRODUCT_SIZES_MAX } from '@plivan/contract/records/product.ts'
import { industryName } from './industries.ts'

/** What the operator typed about a product. */
export interface NewProduct {
  name: string
  link?: string
  /** An industry's id. */
  industry?: string
  description?: string
  /** What a brief says about the product. The server does not store this. */
  words?: string
  sizes?: readonly string[]
  /** In minor units of the currency. */
  price?: number
  currency?: string
  stock?: number
  /** The Library item that is the product's picture. */
  imageAssetId?: string
}

/** Builds the request body without the fields that were left empty. */
export function createProductBody({ price, stock, ...typed }: NewProduct): CreateProduct {
  const industry = typed.industry?.trim().toLowerCase()
  const currency = typed.currency?.trim().toUpperCase()
  const sizes = cleanSizes(typed.sizes ?? [])
  const words = {
    link: typed.link?.trim(),
    category: industry && industryName(industry),
    industry,
    description: typed.description?.trim(),
    imageAssetId: typed.imageAssetId,
  }
  return {
    name: typed.name.trim(),
    ...Object.fromEntries(Object.entries(words).filter(([, text]) => text)),
    // A price is meaningless without its currency.
    ...(price !== undefined && currency && { price, currency }),
    ...(stock !== undefined && { stock }),
    ...(sizes.length > 0 && { sizes }),
  }
}

/** Removes duplicates, and truncates the sizes and their list to the server's limits. */
export function cleanSizes(sizes: readonly string[]) {
  const clean = sizes.map((size) => size.trim().slice(0, PRODUCT_SIZE_MAX).trimEnd())
  return [...new Set(clean.filter(Boolean))].slice(0, PRODUCT_SIZES_MAX)
}
