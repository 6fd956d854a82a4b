import type { MetaCheck, MetaLoginConnection } from '@plivan/contract/records/connections.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'
import { reloadConnections } from '../entry/connections.ts'

interface MetaLinkState extends ReadState {
  /** Also null if the shop is not connected. */
  link: MetaLoginConnection | null
}

/** The shop's connection with Meta in full detail. */
export const useMetaLinkStore = create<MetaLinkState>(() => ({ ...UNREAD, link: null }))

const { load, change } = createStoreRead(useMetaLinkStore, async (signal) => {
  const { connection } = await api.meta.connection(signal)
  return { link: connection ?? null }
})

export const readMetaLink = () => load({ force: true })

/** Tests every call to Meta once and updates the other pages with the result. */
export async function checkMeta(): Promise<MetaCheck> {
  const { check } = await api.meta.check()
  change(({ link }) => ({ link: link && { ...link, lastCheck: check } }))
  void reloadConnections()
  return check
}

/** Stores the new connection with Meta, which may replace an earlier one. */
export function keepMetaLink(link: MetaLoginConnection) {
  change(() => ({ link, status: 'ready' }))
  void reloadConnections()
}

/** Clears the connection after Meta was disconnected. */
export function forgetMetaLink() {
  change(() => ({ link: null }))
  void reloadConnections()
}
