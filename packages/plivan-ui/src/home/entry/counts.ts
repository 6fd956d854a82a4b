import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { onSignOut } from '../../core/sign-out.ts'

export interface CountState {
  status: 'idle' | 'loading' | 'ready' | 'error'
  /** The last one read; a failed read keeps it. */
  count: number | null
}

/** `read` gives null where the server does not count. */
function createCount(read: () => Promise<number | null>) {
  const useCount = create<CountState>(() => ({ status: 'idle', count: null }))
  let reading: Promise<void> | undefined
  let signOuts = 0

  async function readAnew() {
    const during = signOuts
    useCount.setState({ status: 'loading' })
    const answer = await read().then(
      (count) => ({ status: 'ready', count }) as const,
      () => ({ status: 'error' }) as const,
    )
    // After a sign-out it is somebody else's.
    if (during !== signOuts) return
    reading = undefined
    useCount.setState(answer)
  }

  /** Never fails. `force` reads again what is held; all who ask meanwhile share a read. */
  async function load({ force = false } = {}) {
    if (force || useCount.getState().status !== 'ready') await (reading ??= readAnew())
  }

  onSignOut(() => {
    signOuts += 1
    reading = undefined
    useCount.setState(useCount.getInitialState())
  })
  return [useCount, load] as const
}

/** The account's creatives, without the declined and the failed ones. */
export const [useCreativesCount, loadCreativesCount] = createCount(async () => {
  const { total, items } = await api.library.list({ rejected: false, first: 1 })
  return total ?? items.length
})

export const [useProductsCount, loadProductsCount] = createCount(async () => {
  const { products, unsupported } = await api.products()
  return unsupported ? null : products.length
})
