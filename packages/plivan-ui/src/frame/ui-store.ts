import { create } from 'zustand'
import { onSignOut } from '../core/sign-out.ts'
import { type AssistantUi, assistantUi } from './ui/assistant-ui.ts'
import { type BillingUi, billingUi } from './ui/billing-ui.ts'
import { type GeneratingUi, generatingUi } from './ui/generating-ui.ts'
import { type LastChatUi, lastChatUi } from './ui/last-chat-ui.ts'
import { type SupportUi, supportUi } from './ui/support-ui.ts'
import { type TourUi, tourUi } from './ui/tour-ui.ts'

export type UiState = AssistantUi & TourUi & SupportUi & BillingUi & GeneratingUi & LastChatUi

/** Holds what is open in the window, for the frame and all areas. Not persisted. */
export const useUiStore = create<UiState>()((set, get) => ({
  ...assistantUi(set, get),
  ...tourUi(set, get),
  ...supportUi(set, get),
  ...billingUi(set, get),
  ...generatingUi(set, get),
  ...lastChatUi(set, get),
}))

// Resets the store, so that the next account does not see what the previous one had open.
onSignOut(() => useUiStore.setState(useUiStore.getInitialState(), true))
