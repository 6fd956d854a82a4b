import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { create } from 'zustand'
import { onSignOut } from '../../core/sign-out.ts'

/** A result of a chat whose row in the Library is being looked up. */
export interface WantedResult {
  variantId: string
  /** The chat's `remoteId`. */
  ticket: string | null
  media: 'image' | 'video'
  url: string | null
  version?: number
}

interface LibraryView {
  /** What the view over all pages shows; null closes it. */
  item: LibraryItem | null
  /** False while a chat's result is shown that has no row yet. */
  inLibrary: boolean
  /** Stays after the row was found, so that the video plays on. */
  wanted: WantedResult | null
  open: (item: LibraryItem) => void
  /** Shows a result of a chat at once, using `standIn` until its own row has been found. */
  openVariant: (wanted: WantedResult, standIn: LibraryItem) => void
  /** Replaces the open item with a newer row of it. */
  replace: (item: LibraryItem) => void
  close: () => void
}

const CLOSED = { item: null, inLibrary: false, wanted: null }

/** Opens an item of the Library in full, from any page. */
export const useLibraryView = create<LibraryView>()((set) => ({
  ...CLOSED,
  open: (item) => set({ item, inLibrary: true, wanted: null }),
  openVariant: (wanted, standIn) => set({ item: standIn, inLibrary: false, wanted }),
  // An answer may come after the view was closed.
  replace: (item) => set((view) => (view.item ? { item, inLibrary: true } : view)),
  close: () => set(CLOSED),
}))

onSignOut(() => useLibraryView.setState(CLOSED))
