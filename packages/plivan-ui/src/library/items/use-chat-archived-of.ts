import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useMemo } from 'react'
import { loadArchivedChats, useArchivedStore } from '../../work/archive/archived-chats.ts'
import { isArchivedWith } from './tile-tag.ts'

/**
 * Returns a function that checks whether an item was archived with its chat. The archive is only
 * loaded once the Library shows archived items.
 */
export function useChatArchivedOf(showsArchived: boolean) {
  const { rows, status } = useArchivedStore()
  useEffect(() => {
    if (showsArchived && status === 'idle') void loadArchivedChats()
  }, [showsArchived, status])
  const chats = useMemo(() => new Map(rows.map((chat) => [chat.remoteId, chat])), [rows])
  return (item: LibraryItem) =>
    item.ticketId !== null && isArchivedWith(chats.get(item.ticketId) ?? null, item)
}
