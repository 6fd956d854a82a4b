import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

/** A chat's result whose row in the Library is being looked up. */
export interface WantedResult {
  variantId: string
  /** The chat's `remoteId`. */
  ticket: string | null
  media: 'image' | 'video'
  url: string | null
  version?: number
}

interface LibraryView {
  /** The item shown in the view. Null closes the view. */
  item: LibraryItem | null
  /** False while the view shows a chat's result that has no row yet. */
  inLibrary: boolean
  /** Kept after the row has been found, so that the video keeps playing. */
  wanted: WantedResult | null
  open: (item: LibraryItem) => void
  /** Shows a chat's result immediately, using `standIn` until its own row has been found. */
  openVariant: (wanted: WantedResult, standIn: LibraryItem) => void
  /** Replaces the open item with a newer row. */
  replace: (item: LibraryItem) => void
  close: () => void
}

const CLOSED = { item: null, inLibrary: false, wanted: null }

/** Opens a Library item in full, from any page. */
export const useLibraryView = create<LibraryView>()((set) => ({
  ...CLOSED,
  open: (item) => set({ item, inLibrary: true, wanted: null }),
  openVariant: (wanted, standIn) => set({ item: standIn, inLibrary: false, wanted }),
  // A response may arrive after the view has been closed.
  replace: (item) => set((view) => (view.item ? { item, inLibrary: true } : view)),
  close: () => set(CLOSED),
}))

onSignOut(() => useLibraryView.setState(CLOSED))
