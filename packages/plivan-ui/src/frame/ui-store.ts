import { create } from 'zustand'
import { onSignOut } from '../core/sign-out.ts'
import { type AssistantUi, assistantUi } from './ui/assistant-ui.ts'
import { type BillingUi, billingUi } from './ui/billing-ui.ts'
import { type GeneratingUi, generatingUi } from './ui/generating-ui.ts'
import { type LastChatUi, lastChatUi } from './ui/last-chat-ui.ts'
import { type SupportUi, supportUi } from './ui/support-ui.ts'
import { type TourUi, tourUi } from './ui/tour-ui.ts'

export type UiState = AssistantUi & TourUi & SupportUi & BillingUi & GeneratingUi & LastChatUi

/** What is open in the window, shared by the frame and the pages. Lasts as long as the page. */
export const useUiStore = create<UiState>()((set, get) => ({
  ...assistantUi(set, get),
  ...tourUi(set, get),
  ...supportUi(set, get),
  ...billingUi(set, get),
  ...generatingUi(set, get),
  ...lastChatUi(set, get),
}))

// A dialog, a figure or a chat of one account must not meet the next one.
onSignOut(() => useUiStore.setState(useUiStore.getInitialState(), true))
