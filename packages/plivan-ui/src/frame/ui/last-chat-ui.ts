import type { UiSlice } from './slice.ts'

/** The chat that the rail leads back to, and how far it was scrolled. */
export interface LastChatUi {
  lastChatId: string | null
  lastChatScroll: number
  rememberChat: (id: string) => void
  keepChatScroll: (id: string, top: number) => void
  forgetChat: () => void
}

export const lastChatUi: UiSlice<LastChatUi> = (set, get) => ({
  lastChatId: null,
  lastChatScroll: 0,

  rememberChat(id) {
    if (id !== get().lastChatId) set({ lastChatId: id, lastChatScroll: 0 })
  },
  keepChatScroll(id, top) {
    if (id === get().lastChatId) set({ lastChatScroll: Math.max(0, top) })
  },
  forgetChat: () => set({ lastChatId: null, lastChatScroll: 0 }),
})
