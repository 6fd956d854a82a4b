import { useMemo, useState } from 'react'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { ErrorState } from '../../kit/layout/error-state.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { useArchivedStore } from '../../work/archive/archived-chats.ts'
import { useBoard } from '../../work/reading/board.ts'
import { sideProjects } from '../../work/reading/side-projects.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { useProjects } from '../projects/projects-store.ts'
import { dayLines, foundLines, type ListedChat, listedChats, projectLines } from './chat-lines.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { ListLines } from './list-lines.tsx'
import { useProjectsShown } from './projects-heading.tsx'
import { RowsLoading } from './rows-loading.tsx'

const COPY = CHAT_COPY.side

interface ListedChatsProps {
  activeId: string | null
  /** The colleague whose chats are shown, or null for the operator's own. */
  memberName: string | null
  search: string
  onSearchEnd: () => void
}

/** The projects and the chats by day, or the chats that a search finds. */
export function ListedChats({ activeId, memberName, search, onSearchEnd }: ListedChatsProps) {
  const tickets = useBoard()
  const boardLoaded = usePlivan((state) => state.boardLoaded)
  const boardError = usePlivan((state) => state.boardError)
  const errorCode = usePlivan((state) => state.boardErrorCode)
  const records = useTaskMockStore(({ tasks }) => tasks)
  const projects = useProjects()
  const { on: areProjectsShown } = useProjectsShown()
  const archived = useArchivedStore((archive) => archive.chats)
  const now = useServerNow()
  const [isRetrying, setIsRetrying] = useState(false)
  const chats = useMemo(() => listedChats(tickets), [tickets])
  const shownProjects = useMemo(
    // The operator's projects contain no chats of colleagues.
    () => (memberName === null ? sideProjects(projects, chats.map(ticketOf), records).rows : []),
    [memberName, projects, chats, records],
  )
  const lines = search.trim()
    ? foundLines(chats, archived, search)
    : [...projectLines(shownProjects, areProjectsShown), ...dayLines(chats, now)]

  async function retry() {
    setIsRetrying(true)
    await usePlivan.getState().loadBoard()
    setIsRetrying(false)
  }

  if (lines.length > 0) return <ListLines lines={lines} activeId={activeId} records={records} />
  return (
    <div className="flex flex-1 flex-col items-start gap-3 px-5 pt-3 text-13 text-ink-3">
      {search.trim() ? (
        <>
          {COPY.noMatch(search.trim())}
          <Button type="button" size="sm" onClick={onSearchEnd}>
            {COPY.stopSearch}
          </Button>
        </>
      ) : boardLoaded ? (
        memberName === null ? (
          COPY.empty
        ) : (
          COPY.emptyOf(memberName)
        )
      ) : boardError === null ? (
        <RowsLoading label={COPY.loading} />
      ) : (
        <ErrorState
          title={COPY.loadFailed}
          message={boardError}
          code={errorCode}
          retryLabel={COPY.retry}
          retrying={isRetrying}
          onRetry={() => void retry()}
        />
      )}
    </div>
  )
}

const ticketOf = ({ ticket }: ListedChat) => ticket
