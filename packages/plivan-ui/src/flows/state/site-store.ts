import { useEffect } from 'react'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

interface SiteState extends ReadState {
  /** The shop's website and postal address, or null. */
  site: string | null
  address: string | null
  /** Its name, as messages begin with it. */
  shop: string
  logoUrl: string | null
}

const UNKNOWN = { site: null, address: null, shop: '', logoUrl: null }

export const useSiteStore = create<SiteState>(() => ({ ...UNREAD, ...UNKNOWN }))

const { load } = createStoreRead(useSiteStore, async (signal) => {
  const { website, address, name, logoUrl = null } = await api.brand(signal)
  return {
    site: website?.trim() || null,
    address: address?.trim() || null,
    shop: name?.trim() ?? '',
    logoUrl,
  }
})

export const loadSite = () => load()

/** Where the shop is, on the web and by post. */
export function useSite() {
  useEffect(() => void load(), [])
  return useSiteStore()
}
