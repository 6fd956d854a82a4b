import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'

/** The chat that the operator looked at last, unless it is gone. */
export function useLastChat() {
  const id = useUiStore(({ lastChatId }) => lastChatId)
  const isGone = usePlivan(({ tickets, boardLoaded }) => id !== null && boardLoaded && !tickets[id])
  return isGone ? null : id
}
