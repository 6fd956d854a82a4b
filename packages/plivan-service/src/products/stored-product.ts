import type { Product } from '@plivan/contract/records/product.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'
import type { ProductKind } from './product-kind.ts'

/** A product that an organisation sells. */
export interface StoredProduct {
  id: string
  organizationId: string
  /** Identifies the product within its organisation. */
  slug: string
  name: string
  /** Former names, oldest first, each with the time until which it was valid. */
  formerNames?: { name: string; until: string }[]
  /** Set for a product from the sign-up that only has a placeholder name. */
  isUnnamed?: true
  /** The kind that the product's first chat revealed, if the name does not say it. */
  kind?: ProductKind
  /** "pack" comes from the shop's catalogue, "own" was added in the application. */
  source: 'pack' | 'own'
  link: string | null
  category: string | null
  industry: string | null
  description: string | null
  sizes: string[]
  /** In minor units of the currency. */
  price: number | null
  /** Former prices such as "$28", oldest first, each with the time until which it was valid. */
  formerPrices?: { price: string; until: string }[]
  currency: string | null
  stock: number | null
  imageUrl: string | null
}

export const productId = (organizationId: string, slug: string) => `${organizationId}/${slug}`

export const productsOf = (store: Store, organizationId: string) =>
  store.all('products').filter((product) => product.organizationId === organizationId)

export function productAnswer(product: Stored<'products'>): Product {
  const { slug, name, source, imageUrl, createdAt } = product
  const { link, category, industry, description, sizes, price, currency, stock } = product
  return {
    slug,
    name,
    imageUrl,
    source,
    link,
    category,
    industry,
    description,
    price,
    currency,
    stock,
    createdAt: source === 'own' ? createdAt : null,
    photoCount: imageUrl ? 1 : 0,
    details: {
      addedByHand: source === 'own',
      link,
      description,
      sizes,
      price,
      currency,
      stock,
    },
  }
}

/** The fields of a product of which only the name is known. */
export const BLANK_PRODUCT = {
  link: null,
  category: null,
  industry: null,
  description: null,
  sizes: [],
  price: null,
  currency: null,
  stock: null,
  imageUrl: null,
}

/** "Blue bowl" becomes "blue-bowl", and the second one "blue-bowl-2". */
export function freeSlug(name: string, taken: string[]) {
  const words = name
    .normalize('NFKD')
    .toLowerCase()
    .match(/[a-z\d]+/g) ?? ['product']
  const first = words.join('-').slice(0, 60)
  let slug = first
  for (let number = 2; taken.includes(slug); number += 1) slug = `${first}-${number}`
  return slug
}
