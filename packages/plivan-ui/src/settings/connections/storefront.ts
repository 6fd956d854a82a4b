import type { Storefront } from '@plivan/contract/records/connections.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

interface StorefrontState extends ReadState {
  storefront: Storefront | null
}

/** The sign-up form on the shop's website. */
export const useStorefrontStore = create<StorefrontState>(() => ({ ...UNREAD, storefront: null }))

const { load, change } = createStoreRead(useStorefrontStore, async (signal) => ({
  storefront: await api.storefront.get(signal),
}))

export const readStorefront = () => load({ force: true })

/** Replaces the key, after which the former line on the website no longer works. */
export async function rotateStorefrontKey() {
  const storefront = await api.storefront.rotate()
  change(() => ({ storefront }))
}
