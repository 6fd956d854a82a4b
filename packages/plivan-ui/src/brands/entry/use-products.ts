import { useEffect, useMemo } from 'react'
import type { ReadState } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { toCreativeProduct } from './creative-product.ts'
import { currentSlug } from './moved-products.ts'
import { useProductsStore } from './products-store.ts'

/** The catalogue as a page shows it. The first page that uses it starts the reading. */
export function useProducts() {
  const { status, error, errorCode, real, session, moved, unsupported, load, add } =
    useProductsStore()
  useEffect(() => {
    if (status === 'idle') void load()
  }, [status, load])

  return useMemo(() => {
    const products = real.map((product, at) => ({
      ...toCreativeProduct(product, at + 1),
      ...session.get(product.slug),
    }))
    return {
      state: productsState(status, unsupported, products.length),
      /** Why the last reading failed. Products that were read before stay. */
      error,
      errorCode,
      products,
      /** Also finds a product by a slug that it had before. */
      find: (slug: string) => products.find((product) => product.slug === currentSlug(slug, moved)),
      reload: () => load({ force: true }),
      addProduct: add,
    }
  }, [status, error, errorCode, real, session, moved, unsupported, load, add])
}

function productsState(status: ReadState['status'], unsupported: boolean, count: number) {
  if (status !== 'ready') return status === 'error' ? 'error' : 'loading'
  if (unsupported) return 'unsupported'
  return count > 0 ? 'ready' : 'empty'
}

const refresh = () => void useProductsStore.getState().refresh()

/** Keeps the catalogue up to date while a page shows it: colleagues add products too. */
export function useFreshProducts() {
  useEffect(refresh, [])
  useReadOnReturn(refresh)
}
