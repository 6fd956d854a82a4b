import { track } from '../../core/analytics/track.ts'
import { uiFacts } from './facts.ts'
import type { UiSlice } from './slice.ts'

/** The id of the column that shows the assistant. */
export const ASSISTANT_ID = 'assistant'

export interface AssistantUi {
  assistantOpen: boolean
  assistantWide: boolean
  /** Increases with every call of `open`. The dock then puts the focus into its field. */
  assistantFocusRequest: number
  /**
   * Opens the assistant's dock. Analytics events include the `source`, such as the button that was
   * pressed.
   */
  open: (source: string) => void
  /** Closes only the assistant's dock. */
  close: () => void
  /** Opens or closes the assistant's dock. */
  toggle: (source: string) => void
  /** Makes the assistant's dock wide or narrow. */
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
