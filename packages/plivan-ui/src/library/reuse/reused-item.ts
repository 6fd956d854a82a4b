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

/** Opens the dialog that makes a video again for another product, from any page. */
export const useRecreate = createReusedItem()
/** The same for the dialog that asks for a change. */
export const useLibraryEdit = createReusedItem()
