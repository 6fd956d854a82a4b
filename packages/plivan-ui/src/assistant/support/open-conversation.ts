import { track } from '../../core/analytics/track.ts'
import { useUiStore } from '../../frame/ui-store.ts'

export const SUPPORT_DOOR = 'topbar'

/**
 * Opens a conversation with our team below the help button. `source` says where it was opened from.
 */
export function openSupportConversation(
  id: string,
  source: 'toast' | 'link' | 'bell' | 'sent' | 'assistant',
) {
  track('support_conversation_opened', { source })
  useUiStore.getState().openSupport(SUPPORT_DOOR, 'thread', id)
}
