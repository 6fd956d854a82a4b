import type { AccountData } from '../../core/store/plivan-state.ts'
import { parentOf } from './parent-of.ts'

/** Returns the ids of the chat and its jobs that have unread news. */
export const unreadIn = (
  chatId: string,
  { tickets, unread }: Pick<AccountData, 'tickets' | 'unread'>,
) =>
  Object.keys(unread).filter((id) => {
    if (!unread[id]) return false
    const ticket = tickets[id]
    return id === chatId || (ticket && parentOf(ticket, tickets)?.id === chatId)
  })
