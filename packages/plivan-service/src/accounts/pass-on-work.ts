import { putItem } from '../library/stored-item.ts'
import type { Change, Store } from '../store/store.ts'
import { ticketReadId } from '../tickets/unread.ts'
import type { Account } from './account.ts'

/**
 * Hands a member's work over to a colleague. Work is visible only to its maker, so the paid work of
 * a member who leaves would otherwise be lost.
 */
export function passOnWork(store: Store, change: Change, from: Account, heirId: string) {
  const isTheirs = (made: { organizationId: string }, maker: string | null | undefined) =>
    maker === from.id && made.organizationId === from.organizationId

  for (const project of store.all('projects')) {
    if (!isTheirs(project, project.createdByUserId)) continue
    change.put('projects', { ...project, createdByUserId: heirId }, project.updatedAt)
  }
  for (const product of store.all('productAds')) {
    if (!isTheirs(product, product.startedByUserId)) continue
    change.put('productAds', { ...product, startedByUserId: heirId }, product.updatedAt)
  }
  for (const item of store.all('libraryItems')) {
    if (!isTheirs(item, item.createdBy)) continue
    putItem(change, { ...item, createdBy: heirId }, item.updatedAt)
  }
  for (const ticket of store.all('tickets')) {
    if (!isTheirs(ticket, ticket.createdByUserId)) continue
    change.put('tickets', { ...ticket, createdByUserId: heirId }, ticket.updatedAt)
    // Tickets that the leaving member has read must not appear as unread to the heir.
    const read = store.get('ticketReads', ticketReadId(from.id, ticket.id))
    if (read) change.put('ticketReads', { ...read, id: ticketReadId(heirId, ticket.id) })
    const news = { type: 'ticket.reordered', ticketId: ticket.id, message: ticket.title } as const
    change.emit(ticket.organizationId, news)
  }
}
