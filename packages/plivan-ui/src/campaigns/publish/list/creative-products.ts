import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'

/** The product that each creative shows, by its slug or name. Empty where nobody knows it. */
const useShown = create<{ products: ReadonlyMap<string, string> }>(() => ({ products: new Map() }))
onSignOut(() => useShown.setState(useShown.getInitialState()))

/**
 * The product that each creative shows, as far as it has been read. Asks the Library about one
 * creative after another, as no card waits for it.
 */
export function useProductsShown(creativeIds: readonly string[]) {
  const { products } = useShown()
  const next = creativeIds.find((id) => !products.has(id))
  useEffect(() => {
    if (next) void readProduct(next)
  }, [next])
  return products
}

async function readProduct(creativeId: string) {
  const item = await api.library.asset(creativeId).catch(() => null)
  useShown.setState(({ products }) => ({
    products: new Map(products).set(creativeId, item?.productId || item?.product || ''),
  }))
}
