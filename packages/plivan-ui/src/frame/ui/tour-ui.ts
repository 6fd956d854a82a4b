import type { UiSlice } from './slice.ts'

export interface TourUi {
  tourActive: boolean
  tourChapter: string | null
  /** Where the tour was started from. */
  tourEntry: string | null
  startTour: (entry: string, chapter?: string) => void
  endTour: () => void
}

export const tourUi: UiSlice<TourUi> = (set) => ({
  tourActive: false,
  tourChapter: null,
  tourEntry: null,

  startTour: (tourEntry, tourChapter = 'start') =>
    set({ tourActive: true, tourChapter, tourEntry }),
  endTour: () => set({ tourActive: false, tourChapter: null, tourEntry: null }),
})
