import { useUiStore } from '../../frame/ui-store.ts'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { openSupportConversation } from './open-conversation.ts'
import { SUPPORT_COPY } from './support-copy.ts'
import { refreshConversations } from './support-store.ts'

const COPY = SUPPORT_COPY.answered

/** Loads our team's messages, and announces answers in conversations that are not open. */
export async function refreshSupport() {
  const answered = await refreshConversations()
  const { support } = useUiStore.getState()
  const shown = support?.view === 'thread' ? support.conversationId : null
  for (const { id } of answered) {
    if (id === shown) continue
    toast(COPY.toast, {
      // One toast for each conversation, however often it is answered.
      id: `support-answer-${id}`,
      icon: <Icon name="message" className="text-blue" />,
      action: { label: COPY.open, onClick: () => openSupportConversation(id, 'toast') },
      duration: ANSWER_SHOWN_MS,
    })
  }
}

/** Long enough to notice the toast while working. */
const ANSWER_SHOWN_MS = 10_000
