import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'

/** The chat that the operator last opened. Null if it is no longer on the board. */
export function useLastChat() {
  const id = useUiStore(({ lastChatId }) => lastChatId)
  const isGone = usePlivan(({ tickets, boardLoaded }) => id !== null && boardLoaded && !tickets[id])
  return isGone ? null : id
}
