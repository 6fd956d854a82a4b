import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

export interface CountState extends ReadState {
  /** Null until it is loaded, or if the server returns no count. */
  count: number | null
}

function createCount(read: () => Promise<number | null>) {
  const useCount = create<CountState>(() => ({ ...UNREAD, count: null }))
  const { load } = createStoreRead(useCount, async () => ({ count: await read() }))
  return [useCount, load] as const
}

/** The account's creatives, without the declined and the failed ones. */
export const [useCreativesCount, loadCreativesCount] = createCount(async () => {
  const { total, items } = await api.library.list({ rejected: false, first: 1 })
  return total ?? items.length
})

/** Whether the account has any creatives. Null until that is known. */
export function useHasCreatives() {
  const { count, status } = useCreativesCount()
  useEffect(() => void loadCreativesCount(), [])
  if (count === null && status !== 'error') return null
  return count !== null && count > 0
}

export const [useProductsCount, loadProductsCount] = createCount(async () => {
  const { products, unsupported } = await api.products()
  return unsupported ? null : products.length
})
