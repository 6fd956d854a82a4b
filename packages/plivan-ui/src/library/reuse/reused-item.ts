import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

interface ReusedItem {
  /** The item that the dialog is about; null closes it. */
  item: LibraryItem | null
  open: (item: LibraryItem) => void
  close: () => void
}

function createReusedItem() {
  const store = create<ReusedItem>()((set) => ({
    item: null,
    open: (item) => set({ item }),
    close: () => set({ item: null }),
  }))
  onSignOut(store.getState().close)
  return store
}

/** Opens the dialog that recreates a video for another product, from any page. */
export const useRecreate = createReusedItem()
/** Opens the dialog that requests a change, from any page. */
export const useLibraryEdit = createReusedItem()
