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
import { DESIGN_WORD_KEYS, type DesignWords } from '../../overlays/entry/layer.ts'

/** The key under which the server keeps the words that a member has typed into designs. */
const TEXT_WORDS_STATE_KEY = 'editor.words'

interface PricedProduct {
  /** In minor units of the currency. */
  price: number
  currency: string | null
}

/**
 * The words for new designs, from the shop, its product and earlier designs. No facts are made up,
 * because the words go into films that people publish. A price is always that of the product.
 */
export function sellerWords(
  brand: BrandProfile | null,
  product: PricedProduct | null,
  saved: DesignWords,
): DesignWords {
  const shop = brand?.name?.trim()
  const site = brand?.website?.replace(/^https?:\/\/(?:www\.)?/, '').replace(/\/.*$/s, '')
  const line = brand?.tagline?.trim()
  return shortened({
    hook: 'Have you seen this?',
    ...(shop && { shop }),
    ...(site && { site }),
    ...(line && { line }),
    // A field that was emptied in one design still needs words in the next. Typed prices belong to
    // the product of that design.
    ...Object.fromEntries(
      Object.entries(saved).filter(
        ([key, text]) => text.trim() && key !== 'price' && key !== 'was',
      ),
    ),
    ...(product && { price: formatMoney(product.price, product.currency) }),
  })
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

/** The price of a product that is named by its slug or by its name. */
export function pricedProduct(
  products: readonly Pick<Product, 'slug' | 'name' | 'price' | 'currency'>[],
  productId: string | null,
) {
  const wanted = productId?.trim().toLowerCase()
  if (!wanted) return null
  const product =
    products.find(({ slug }) => slug.toLowerCase() === wanted) ??
    products.find(({ name }) => name.trim().toLowerCase() === wanted)
  if (typeof product?.price !== 'number') return null
  return { price: product.price, currency: product.currency ?? null }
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
  const content = JSON.stringify(sellerWords(brand, pricedProduct(real, productId), saved))
  return useMemo((): DesignWords => JSON.parse(content), [content])
}

/** Keeps typed words for the next design. A failure is ignored. */
export async function rememberTypedWords(typed: DesignWords) {
  const valid = savedWordsOf({ words: { ...typed } })
  if (Object.keys(valid).length === 0) return
  const merge = (value: Json) => ({ words: { ...savedWordsOf(value), ...valid } })
  await updateState('user', TEXT_WORDS_STATE_KEY, merge).catch(() => {})
}
