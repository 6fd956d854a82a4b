import type { BrandProfile } from '@plivan/contract/records/brand.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { useQuery } from '@tanstack/react-query'
import { useEffect, useMemo } from 'react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { brandProfile } from '../../core/reads/brand-profile.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { updateState, useStateValue } from '../../core/slots/server-state.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { formatMoney } from '../../lib/currency.ts'
import { DESIGN_WORD_MAX } from '../../overlays/entry/design-limits.ts'
import {
  DESIGN_WORD_KEYS,
  type DesignWords,
  type OverlayLayer,
} from '../../overlays/entry/layer.ts'
import { drawnWordSlots } from '../layers/drawn-words.ts'
import { isUnwritten } from '../layers/look-words.ts'

/** The key under which the server keeps the words that a member has typed into designs. */
const TEXT_WORDS_STATE_KEY = 'editor.words'

type ListedProduct = Pick<Product, 'slug' | 'name' | 'price' | 'currency'>

/** Words that were typed for one product and would be wrong beside the next. */
const OF_ONE_PRODUCT = ['line', 'price', 'was']

/**
 * The words for new designs, from the shop, its product and earlier designs. No facts are made up,
 * because the words go into films that people publish. A price is always that of the product.
 */
export function sellerWords(
  brand: BrandProfile | null,
  product: ListedProduct | null,
  saved: DesignWords,
): DesignWords {
  const shop = brand?.name?.trim()
  const site = brand?.website?.replace(/^https?:\/\/(?:www\.)?/, '').replace(/\/.*$/s, '')
  const line = brand?.tagline?.trim() || product?.name
  const price = typeof product?.price === 'number' && formatMoney(product.price, product.currency)
  return shortened({
    hook: 'Have you seen this?',
    ...(shop && { shop }),
    ...(site && { site }),
    ...(line && { line }),
    // A field that was emptied in one design still needs words in the next.
    ...Object.fromEntries(
      Object.entries(saved).filter(([key, text]) => text.trim() && !OF_ONE_PRODUCT.includes(key)),
    ),
    ...(price && { price }),
  })
}

/** The words for another look of a video, which says the same about the product as the others. */
export function wordsBeside(layers: readonly OverlayLayer[], words: DesignWords): DesignWords {
  const beside = { ...words }
  for (const layer of layers) {
    if (!('words' in layer)) continue
    for (const slot of drawnWordSlots(layer)) {
      const text = layer.words?.[slot]
      if (OF_ONE_PRODUCT.includes(slot) && text?.trim() && !isUnwritten(text)) beside[slot] = text
    }
  }
  return beside
}

const shortened = (words: DesignWords): DesignWords =>
  Object.fromEntries(
    Object.entries(words).map(([key, text]) => [
      key,
      Array.from(text).slice(0, DESIGN_WORD_MAX).join(''),
    ]),
  )

/** Reads the stored words and drops whatever is not valid. */
export function savedWordsOf(value: Json | undefined): DesignWords {
  const words = isStateObject(value) ? value.words : undefined
  if (!isStateObject(words)) return {}
  return Object.fromEntries(
    DESIGN_WORD_KEYS.flatMap((key) => {
      const text = words[key]
      const fits = typeof text === 'string' && Array.from(text).length <= DESIGN_WORD_MAX
      return fits ? [[key, text]] : []
    }),
  )
}

/** The product with this slug or name. */
export function listedProduct(products: readonly ListedProduct[], productId: string | null) {
  const wanted = productId?.trim().toLowerCase()
  if (!wanted) return null
  return (
    products.find(({ slug }) => slug.toLowerCase() === wanted) ??
    products.find(({ name }) => name.trim().toLowerCase() === wanted) ??
    null
  )
}

/** The words that new overlays start with. Returns the same object while nothing changes. */
export function useSellerWords(productId: string | null) {
  // If the request fails, new overlays start with fewer words from the shop.
  const { data: brand = null } = useQuery(brandProfile, queryClient)
  const { real, load } = useProductsStore()
  useEffect(() => {
    if (productId) void load()
  }, [productId, load])
  const saved = savedWordsOf(useStateValue('user', TEXT_WORDS_STATE_KEY))
  const content = JSON.stringify(sellerWords(brand, listedProduct(real, productId), saved))
  return useMemo((): DesignWords => JSON.parse(content), [content])
}

/** Keeps typed words for the next design. A failure is ignored. */
export async function rememberTypedWords(typed: DesignWords) {
  const valid = savedWordsOf({ words: { ...typed } })
  if (Object.keys(valid).length === 0) return
  const merge = (value: Json) => ({ words: { ...savedWordsOf(value), ...valid } })
  await updateState('user', TEXT_WORDS_STATE_KEY, merge).catch(() => {})
}
