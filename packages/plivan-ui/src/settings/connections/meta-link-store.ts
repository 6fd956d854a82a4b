import type { MetaCheck, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { reloadConnections } from '../entry/connections.ts'

interface MetaLinkState extends ReadState {
  /** Null also when the shop is not connected. */
  link: MetaLoginConnection | null
}

/** The shop's link with Meta in all its details. */
export const useMetaLinkStore = create<MetaLinkState>(() => ({ ...UNREAD, link: null }))

const { load, change } = createStoreRead(useMetaLinkStore, async (signal) => {
  const { connection } = await api.meta.connection(signal)
  return { link: connection ?? null }
})

export const readMetaLink = () => load({ force: true })

/** Tries every call to Meta once, and updates the other pages with the result. */
export async function checkMeta(): Promise<MetaCheck> {
  const { check } = await api.meta.check()
  change(({ link }) => ({ link: link && { ...link, lastCheck: check } }))
  void reloadConnections()
  return check
}

/** Stores the link after Meta was connected. It may replace another link. */
export function keepMetaLink(link: MetaLoginConnection) {
  change(() => ({ link, status: 'ready' }))
  void reloadConnections()
}

/** Clears the link after Meta was disconnected. */
export function forgetMetaLink() {
  change(() => ({ link: null }))
  void reloadConnections()
}
