import { track } from '../../core/analytics/track.ts'
import { uiFacts } from './facts.ts'
import type { UiSlice } from './slice.ts'

export interface AssistantUi {
  assistantOpen: boolean
  assistantWide: boolean
  /** Grows with every wish to write to the assistant, also while its dock is open. */
  assistantFocusRequest: number
  open: (source: string) => void
  close: () => void
  toggle: (source: string) => void
  setWide: (wide: boolean) => void
}

export const assistantUi: UiSlice<AssistantUi> = (set, get) => ({
  assistantOpen: false,
  assistantWide: false,
  assistantFocusRequest: 0,

  open(source) {
    const { assistantOpen, assistantFocusRequest } = get()
    set({ assistantOpen: true, assistantFocusRequest: assistantFocusRequest + 1 })
    if (assistantOpen) return
    const has_saved_conversation = uiFacts().hasSavedConversation()
    track('assistant_dock_opened', { source, has_saved_conversation })
  },
  close: () => set({ assistantOpen: false }),
  toggle: (source) => (get().assistantOpen ? get().close() : get().open(source)),
  setWide: (assistantWide) => set({ assistantWide }),
})
