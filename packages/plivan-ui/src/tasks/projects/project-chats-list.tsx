import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { useArchivedStore } from '../../work/archive/archived-chats.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { ChatRow } from '../chats/chat-row.tsx'
import { useRowWalk } from '../chats/row-walk.ts'
import { RowsLoading } from '../chats/rows-loading.tsx'
import { useNewestCreatives } from './newest-creatives.ts'
import { chatsInOrder, remoteIdsOf, ticketsOfProject, useOwnTickets } from './project-chats.ts'
import { chatPosters } from './project-pictures.ts'
import { PROJECTS_COPY } from './projects-copy.ts'

const COPY = PROJECTS_COPY.page

/** The chats of a project, each with its newest pictures. */
export function ProjectChats({ projectId }: { projectId: string }) {
  const tickets = useOwnTickets()
  const isRead = usePlivan(({ boardLoaded }) => boardLoaded)
  const records = useTaskMockStore(({ tasks }) => tasks)
  const hasArchived = useArchivedStore(({ chats }) =>
    chats.some((chat) => chat.projectId === projectId),
  )
  const creatives = useNewestCreatives()
  const chats = chatsInOrder(ticketsOfProject(tickets, projectId), records)
  const walk = useRowWalk(
    chats.map(({ id }) => id),
    null,
  )

  return (
    <section className="mt-8">
      <h2 className="mb-2 flex items-baseline gap-2 px-2.5 text-16 font-semibold">
        {COPY.chats}
        {chats.length > 0 && (
          <span className="text-13 font-normal text-ink-3 tabular-nums">{chats.length}</span>
        )}
      </h2>
      {!isRead && <RowsLoading label={COPY.chats} />}
      {isRead && chats.length === 0 && (
        <p className="px-2.5 text-13 text-ink-3">{hasArchived ? COPY.archived : COPY.empty}</p>
      )}
      <div {...walk.region}>
        <ul data-rows>
          {chats.map((chat) => (
            <li key={chat.id} data-row={chat.id} className="h-12">
              <ChatRow
                ticket={chat}
                approvals={records}
                active={false}
                tabIndex={chat.id === walk.stop ? 0 : -1}
              >
                <Posters posters={chatPosters(creatives, remoteIdsOf(withJobs(chat, tickets)))} />
              </ChatRow>
            </li>
          ))}
        </ul>
      </div>
    </section>
  )
}

const withJobs = (chat: TicketSummary, tickets: readonly TicketSummary[]) => [
  chat,
  ...tickets.filter(
    ({ parentRemoteId }) => parentRemoteId !== null && parentRemoteId === chat.remoteId,
  ),
]

/** The newest poster is in front. */
const Posters = ({ posters }: { posters: readonly string[] }) => (
  <span aria-hidden className="isolate mr-6 flex shrink-0">
    {[...new Set(posters)].map((poster, place) => (
      <span
        key={poster}
        className="h-8 w-5.5 overflow-hidden rounded-4 bg-bg-5 shadow-edge-strong not-first:-ml-3"
        style={{ zIndex: posters.length - place }}
      >
        <CdnImg src={poster} alt="" drawn={22} className="size-full object-cover" />
      </span>
    ))}
  </span>
)
