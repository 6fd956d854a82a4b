import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../../core/api/api.ts'
import { isNotFound } from '../../../core/errors/api-error.ts'
import { onSignOut } from '../../../core/sign-out.ts'
import { subscribeLibraryAssetChanges } from '../../../core/transport/server-news.ts'

/**
 * The product that each creative shows, by its slug or name. Empty if it is unknown, undefined if
 * it could not be read.
 */
const useProductsByCreative = create<{ products: ReadonlyMap<string, string | undefined> }>(() => ({
  products: new Map(),
}))
onSignOut(() => useProductsByCreative.setState(useProductsByCreative.getInitialState()))
// The item may have been assigned to another product.
subscribeLibraryAssetChanges(({ id }) =>
  useProductsByCreative.setState(({ products }) => ({
    products: new Map([...products].filter(([creativeId]) => creativeId !== id)),
  })),
)

/**
 * Returns the products read so far for these creatives. Asks the Library about one creative at a
 * time, because no card waits for the answer.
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

/** Products that could not be read are requested again when a list opens. */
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
