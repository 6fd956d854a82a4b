import { usePlivan } from '../../core/store/plivan-store.ts'
import { loadArchivedOf } from '../../work/archive/archived-chats.ts'

/** Returns from a colleague's chats to the operator's own. */
export const showOwnChats = () => showChats(undefined)

/**
 * Shows the chats of the member who started the open one, because the open chat looks up its jobs
 * in that list. Returns false if they were shown already.
 */
export function showChatsBegunBy(userId: string) {
  const isOwn = userId === usePlivan.getState().session?.user.id
  return showChats(isOwn ? undefined : userId)
}

function showChats(member: string | undefined) {
  const { sessionStatus, boardFilter, loadBoard } = usePlivan.getState()
  if (boardFilter.member === member || sessionStatus !== 'signed-in') return false
  void loadBoard({ ...boardFilter, member })
  void loadArchivedOf(member)
  return true
}
