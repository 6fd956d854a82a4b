import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { api } from '../../core/api/api.ts'
import { createStoreRead, type ReadState, UNREAD } from '../../core/reads/store-read.ts'

/** The most that the Library lists at once. */
const RENDERS_PAGE = 100

interface RendersState extends ReadState {
  items: readonly LibraryItem[]
}

/** What the shop has had made lately, declined and failed results included. */
export const rendersStore = create<RendersState>(() => ({ ...UNREAD, items: [] }))

export const { load: loadRenders, refresh: refreshRenders } = createStoreRead(
  rendersStore,
  async () => {
    const { items } = await api.library.list({ rejected: true, first: RENDERS_PAGE })
    return { items }
  },
)

/** Those that came to something. */
export const madeRenders = () =>
  rendersStore.getState().items.filter(({ verdict }) => verdict !== 'failed')
