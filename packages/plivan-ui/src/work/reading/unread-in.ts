import type { AccountData } from '../../core/store/plivan-state.ts'
import { parentOf } from './parent-of.ts'

/** Of a chat and its jobs, the ids of those with unread news. */
export const unreadIn = (
  chatId: string,
  { tickets, unread }: Pick<AccountData, 'tickets' | 'unread'>,
) =>
  Object.keys(unread).filter((id) => {
    if (!unread[id]) return false
    const ticket = tickets[id]
    return id === chatId || (ticket && parentOf(ticket, tickets)?.id === chatId)
  })
