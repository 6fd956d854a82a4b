import { useEffect, useMemo } from 'react'
import { loadArchivedChats, useArchivedStore } from '../../work/archive/archived-chats.ts'

/**
 * Tells whether a chat lies in the archive, by its `remoteId`. The archive is read once the Library
 * shows something of it.
 */
export function useChatArchivedOf(showsArchived: boolean) {
  const { rows, status } = useArchivedStore()
  useEffect(() => {
    if (showsArchived && status === 'idle') void loadArchivedChats()
  }, [showsArchived, status])
  const archived = useMemo(() => new Set(rows.map(({ remoteId }) => remoteId)), [rows])
  return (remoteId: string | null) => remoteId !== null && archived.has(remoteId)
}
