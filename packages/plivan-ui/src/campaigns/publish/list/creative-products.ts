import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { isNotFound } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { subscribeLibraryAssetChanges } from '../../../core/transport/server-news.ts'

/**
 * The product that each creative shows, by its slug or name. Empty when it is unknown, undefined
 * when it could not be read.
 */
const useProductsByCreative = create<{ products: ReadonlyMap<string, string | undefined> }>(() => ({
  products: new Map(),
}))
onSignOut(() => useProductsByCreative.setState(useProductsByCreative.getInitialState()))
// The item may have been given another product.
subscribeLibraryAssetChanges(({ id }) =>
  useProductsByCreative.setState(({ products }) => ({
    products: new Map([...products].filter(([creativeId]) => creativeId !== id)),
  })),
)

/**
 * The product that each creative shows, as far as it has been read. Asks the Library about one
 * creative after another, as no card waits for it.
 */
export function useProductsShown(creativeIds: readonly string[]) {
  const { products } = useProductsByCreative()
  const next = creativeIds.find((id) => !products.has(id))
  useEffect(() => {
    if (next) void readProduct(next)
  }, [next])
  useEffect(forgetUnread, [])
  return products
}

/** What could not be read gets another chance whenever a list opens. */
const forgetUnread = () =>
  useProductsByCreative.setState(({ products }) => ({
    products: new Map([...products].filter(([, product]) => product !== undefined)),
  }))

async function readProduct(creativeId: string) {
  const product = await api.library.asset(creativeId).then(
    (item) => item.productId || item.product || '',
    (error: unknown) => (isNotFound(error) ? '' : undefined),
  )
  useProductsByCreative.setState(({ products }) => ({
    products: new Map(products).set(creativeId, product),
  }))
}
