import { type LibraryItem, LibraryItemSchema } from '@plivan/contract/records/library.ts'
import type { Store } from '../store/store.ts'
import type { Stored } from '../store/tables.ts'

/**
 * A row of the Library. Rows are stored apart from chats, because a new run empties the results of
 * its chat, and a deleted chat leaves its files in the Library.
 */
export interface StoredItem extends Omit<LibraryItem, 'name' | 'createdAt' | 'updatedAt'> {
  organizationId: string
  /** The chat, by its `remoteId`. `ticketId` may name one of its jobs instead. */
  chatId: string | null
  /** The name that the run gave it. */
  runName: string
  /** The name that an operator gave it later. */
  givenName: string | null
}

/** A result has its row as soon as the run begins to make it. */
export const itemIdOf = (result: { id: string }) => `asset-${result.id}`

export const itemAnswer = (item: Stored<'libraryItems'>): LibraryItem =>
  LibraryItemSchema.parse({ ...item, name: item.givenName ?? item.runName })

export const itemsOf = (store: Store, organizationId: string) =>
  store.all('libraryItems').filter((item) => item.organizationId === organizationId)
