import type { UiSlice } from './slice.ts'

export interface GeneratingUi {
  generatingOpen: boolean
  generatingNoteHidden: boolean
  /** The jobs that finished since the panel's note was last put away. */
  generatingFresh: readonly string[]
  openGenerating: () => void
  foldGenerating: () => void
  toggleGenerating: () => void
  hideGeneratingNote: () => void
  markGeneratingFresh: (ids: readonly string[]) => void
  resetGeneratingNote: () => void
}

export const generatingUi: UiSlice<GeneratingUi> = (set) => ({
  generatingOpen: false,
  generatingNoteHidden: false,
  generatingFresh: [],

  openGenerating: () => set({ generatingOpen: true }),
  foldGenerating: () => set({ generatingOpen: false }),
  toggleGenerating: () =>
    set(({ generatingOpen }) => ({ generatingOpen: !generatingOpen, generatingNoteHidden: false })),
  hideGeneratingNote: () => set({ generatingNoteHidden: true, generatingFresh: [] }),
  markGeneratingFresh: (ids) =>
    set(({ generatingFresh }) => ({
      generatingFresh: [...new Set([...generatingFresh, ...ids])],
      generatingNoteHidden: false,
    })),
  resetGeneratingNote: () => set({ generatingNoteHidden: false, generatingFresh: [] }),
})
