import type { CreativeProduct } from './creative-product.ts'

/** How many photos a product has, as far as that is known. */
export function photoCountOf({ photoCount, source, imageUrl }: CreativeProduct) {
  if (typeof photoCount === 'number') return photoCount
  return source === 'own' ? Number(imageUrl !== null) : undefined
}
