import type { UiSlice } from './slice.ts'

/** Parts of the panel that are not the row of a single ticket. */
export const PANEL_PARTS = { newest: 'newest', videos: 'videos' }

export interface GeneratingUi {
  generatingOpen: boolean
  /**
   * The only part shown in a panel that opened automatically: a row, by its ticket's id, or one of
   * `PANEL_PARTS`. Null shows the whole panel.
   */
  generatingPart: string | null
  generatingNoteHidden: boolean
  /** The jobs that finished since the panel's note was last dismissed. */
  generatingFresh: readonly string[]
  /** Opens the panel, or only one part of it. If the whole panel is already open, it stays whole. */
  openGenerating: (part?: string) => void
  foldGenerating: () => void
  toggleGenerating: () => void
  hideGeneratingNote: () => void
  markGeneratingFresh: (ids: readonly string[]) => void
  resetGeneratingNote: () => void
}

export const generatingUi: UiSlice<GeneratingUi> = (set) => ({
  generatingOpen: false,
  generatingPart: null,
  generatingNoteHidden: false,
  generatingFresh: [],

  openGenerating: (part) =>
    set(({ generatingOpen, generatingPart }) => {
      const isWhole = generatingOpen && generatingPart === null
      return { generatingOpen: true, generatingPart: isWhole ? null : (part ?? null) }
    }),
  foldGenerating: () => set({ generatingOpen: false }),
  toggleGenerating: () =>
    set(({ generatingOpen, generatingPart }) => ({
      generatingOpen: !generatingOpen,
      // Kept while the panel closes. Otherwise, the panel would expand first.
      generatingPart: generatingOpen ? generatingPart : null,
      generatingNoteHidden: false,
    })),
  hideGeneratingNote: () => set({ generatingNoteHidden: true, generatingFresh: [] }),
  markGeneratingFresh: (ids) =>
    set(({ generatingFresh }) => ({
      generatingFresh: [...new Set([...generatingFresh, ...ids])],
      generatingNoteHidden: false,
    })),
  resetGeneratingNote: () => set({ generatingNoteHidden: false, generatingFresh: [] }),
})
