import type { UiSlice } from './slice.ts'

/** The page from which the operator contacts support. */
export interface SupportPage {
  route: string
  title: string
  errorCode?: string
}

/** `door` is the control that opened the view. The view is shown next to it. */
export type SupportView =
  | { door: string; view: 'home' }
  | { door: string; view: 'thread'; conversationId: string }
  | { door: string; view: 'new'; page: SupportPage }

export interface SupportUi {
  /** Null while the support view is closed. */
  support: SupportView | null
  openSupport: (door: string, view?: 'home' | 'thread', conversationId?: string | null) => void
  contactUs: (page: SupportPage, door?: string) => void
  /** With a `door`, closes the view only if that control opened it. */
  closeSupport: (door?: string) => void
}

export const supportUi: UiSlice<SupportUi> = (set, get) => ({
  support: null,

  openSupport: (door, view = 'home', conversationId = null) =>
    set({
      support:
        view === 'thread' && conversationId !== null
          ? { door, view, conversationId }
          : { door, view: 'home' },
    }),
  contactUs: (page, door = 'topbar') => set({ support: { door, view: 'new', page } }),
  closeSupport(door = get().support?.door) {
    if (get().support?.door === door) set({ support: null })
  },
})
