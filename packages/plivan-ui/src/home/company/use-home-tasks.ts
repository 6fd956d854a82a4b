import { useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { homeTickets } from '../../work/reading/home-tickets.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'

/** The chats of the board, in the groups that Home shows. */
export function useHomeTasks() {
  const tickets = usePlivan((state) => state.tickets)
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const boardError = usePlivan((state) => state.boardError)
  const errorCode = usePlivan((state) => state.boardErrorCode)
  const loadBoard = usePlivan((state) => state.loadBoard)
  const [reloading, setReloading] = useState(false)
  const records = useTaskMockStore(({ tasks }) => tasks)
  return {
    ...homeTickets(tickets, records),
    state: boardLoaded ? 'ready' : boardError === null ? 'loading' : 'error',
    error: boardLoaded ? null : boardError,
    errorCode,
    reloading,
    async reload() {
      setReloading(true)
      await loadBoard({})
      setReloading(false)
    },
  } as const
}
