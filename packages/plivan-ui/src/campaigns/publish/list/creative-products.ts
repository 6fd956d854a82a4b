import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { onSignOut } from '../../../core/sign-out.ts'

/** The product that each creative shows, by its slug or name. Empty where nobody knows it. */
const useProductsShown = create<{ products: ReadonlyMap<string, string> }>(() => ({
  products: new Map(),
}))
onSignOut(() => useProductsShown.setState(useProductsShown.getInitialState()))

/** Undefined until it has been read. */
export const useProductShown = (creativeId: string) =>
  useProductsShown(({ products }) => products.get(creativeId))

/** Asks the Library about one creative after another, as no card waits for it. */
export function useReadProductsShown(creativeIds: readonly string[]) {
  const next = useProductsShown(({ products }) => creativeIds.find((id) => !products.has(id)))
  useEffect(() => {
    if (next) void readProduct(next)
  }, [next])
}

async function readProduct(creativeId: string) {
  const item = await api.library.asset(creativeId).catch(() => null)
  useProductsShown.setState(({ products }) => ({
    products: new Map(products).set(creativeId, item?.productId || item?.product || ''),
  }))
}
