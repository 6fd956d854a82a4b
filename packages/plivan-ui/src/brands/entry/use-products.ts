import { useEffect, useMemo } from 'react'
import type { ReadState } from '../../core/reads/store-read.ts'
import { useReadOnReturn } from '../../core/reads/use-read-on-return.ts'
import { toCreativeProduct } from './creative-product.ts'
import { currentSlug } from './moved-products.ts'
import { useProductsStore } from './products-store.ts'

/** The product catalogue, which is loaded when a page first uses it. */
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
      /** Why the last read failed. Products from earlier reads are kept. */
      error,
      errorCode,
      products,
      /** Also finds a product by an earlier slug. */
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

/** Refreshes the catalogue while a page shows it, because colleagues add products too. */
export function useFreshProducts() {
  useEffect(refresh, [])
  useReadOnReturn(refresh)
}
