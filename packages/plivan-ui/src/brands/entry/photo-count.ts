import type { CreativeProduct } from './creative-product.ts'

/** The number of photos that a product has; undefined if unknown. */
export function photoCountOf({ photoCount, source, imageUrl }: CreativeProduct) {
  if (typeof photoCount === 'number') return photoCount
  return source === 'own' ? Number(imageUrl !== null) : undefined
}
