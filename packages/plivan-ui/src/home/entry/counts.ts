import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

interface CountState extends ReadState {
  /** Null until it is loaded. */
  count: number | null
}

/** The account's creatives, without the declined and the failed ones. */
export const useCreativesCount = create<CountState>(() => ({ ...UNREAD, count: null }))

export const { load: loadCreativesCount } = createStoreRead(useCreativesCount, async () => {
  const { total, items } = await api.library.list({ rejected: false, first: 1 })
  return { count: total ?? items.length }
})

/** Whether the account has any creatives. Null until that is known. */
export function useHasCreatives() {
  const { count, status } = useCreativesCount()
  useEffect(() => void loadCreativesCount(), [])
  if (count === null && status !== 'error') return null
  return count !== null && count > 0
}
