import { usePlivan } from '../../core/store/plivan-store.ts'
import { showArchivedOf } from '../../work/archive/archived-chats.ts'

/** Ends the look at the chats of a colleague. */
export const showOwnChats = () => showChats(undefined)

/**
 * Shows the chats of whoever began the open one, which finds its jobs among them. False when they
 * were shown already.
 */
export function showChatsBegunBy(userId: string) {
  const isOwn = userId === usePlivan.getState().session?.user.id
  return showChats(isOwn ? undefined : userId)
}

function showChats(member: string | undefined) {
  const { sessionStatus, boardFilter, loadBoard } = usePlivan.getState()
  if (boardFilter.member === member || sessionStatus !== 'signed-in') return false
  void loadBoard({ ...boardFilter, member })
  void showArchivedOf(member)
  return true
}
