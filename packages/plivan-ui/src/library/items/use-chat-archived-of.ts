import { useEffect, useMemo } from 'react'
import { loadArchivedChats, useArchivedStore } from '../../work/archive/archived-chats.ts'

/**
 * Returns a function that checks by `remoteId` whether a chat is archived. The archive is only
 * loaded once the Library shows archived items.
 */
export function useChatArchivedOf(showsArchived: boolean) {
  const { rows, status } = useArchivedStore()
  useEffect(() => {
    if (showsArchived && status === 'idle') void loadArchivedChats()
  }, [showsArchived, status])
  const archived = useMemo(() => new Set(rows.map(({ remoteId }) => remoteId)), [rows])
  return (remoteId: string | null) => remoteId !== null && archived.has(remoteId)
}
