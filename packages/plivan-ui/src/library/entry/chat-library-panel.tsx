import { useState } from 'react'
import { useShallow } from 'zustand/react/shallow'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Segmented } from '../../kit/fields/segmented.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { useAllCards } from '../../work/archive/archived-chats.ts'
import { ChatFiles } from '../chat-panel/chat-files.tsx'
import { PANEL_COPY as COPY } from '../chat-panel/panel-copy.ts'
import {
  chatLibraryFilters,
  type PanelFilter,
  type PanelScope,
} from '../chat-panel/panel-filters.ts'
import { WholeLibrary } from '../chat-panel/whole-library.tsx'
import { LibrarySeenContext, useLibrarySeenVisit } from '../seen/seen-visit.ts'
import { showChatLibrary } from './chat-library.ts'

const SCOPES: { value: PanelScope; label: string }[] = [
  { value: 'chat', label: COPY.scopes.chat },
  { value: 'library', label: COPY.scopes.library },
]

/**
 * The panel next to a chat, with the chat's files or the whole Library. It stays open while another
 * chat is loading, so that the layout does not shift.
 */
export function ChatLibraryPanel({ ticketId }: { ticketId: string }) {
  const snapshot = usePlivan(({ snapshots }) => snapshots[ticketId])
  const [scope, setScope] = useState<PanelScope>('chat')
  const [picked, setPicked] = useState<PanelFilter>('all')
  const [wide, setWide] = useState(false)
  const visit = useLibrarySeenVisit()
  const tickets = useAllCards(
    useShallow((cards) =>
      Object.values(cards).filter(({ id, parentId }) => id === ticketId || parentId === ticketId),
    ),
  )
  const remoteId = tickets.find(({ id }) => id === ticketId)?.remoteId ?? null
  const made = tickets
    .map(({ variants }) => variants.map(({ id, status }) => `${id}${status}`).join())
    .join('|')

  const choice = {
    scope,
    // Shows everything if this scope lacks the picked filter, which applies again in the other
    // scope.
    filter: chatLibraryFilters(scope).includes(picked) ? picked : 'all',
    onFilter: setPicked,
    wide,
    drag: snapshot?.ticket.archivedAt === null,
  } as const
  return (
    <LibrarySeenContext value={visit}>
      <aside
        aria-label={COPY.label}
        data-slot="chat-library"
        data-beside={wide ? 'wide' : 'narrow'}
        // On a narrow page the panel covers the chat, but not the message about a chat that cannot
        // be read.
        data-covers={snapshot ? true : undefined}
        className={cn(
          'flex shrink-0 flex-col shadow-hairline-l transition-[width] duration-panel',
          wide ? 'w-[min(640px,50%)]' : 'w-80',
          // Side by side, the chat and the panel would have no room for their buttons.
          '@max-[760px]/page:absolute @max-[760px]/page:inset-0 @max-[760px]/page:w-auto @max-[760px]/page:bg-bg-2',
          !snapshot && '@max-[760px]/page:hidden',
        )}
      >
        <header className="flex min-h-[52px] shrink-0 items-center gap-1 px-3.5 shadow-hairline-b">
          <Segmented
            size="sm"
            aria-label={COPY.scope}
            options={SCOPES}
            value={scope}
            onValueChange={(value) => setScope(value === 'library' ? 'library' : 'chat')}
            className="mr-auto"
          />
          <Button
            variant="ghost"
            size="icon-sm"
            aria-pressed={wide}
            aria-label={wide ? COPY.narrow : COPY.widen}
            title={wide ? COPY.narrow : COPY.widen}
            onClick={() => setWide(!wide)}
            className="@max-[760px]/page:hidden"
          >
            <Icon name="maximize" />
          </Button>
          <Button
            variant="ghost"
            size="icon-sm"
            aria-label={COPY.close}
            title={COPY.close}
            onClick={() => showChatLibrary(false)}
          >
            <Icon name="x" />
          </Button>
        </header>
        {scope === 'library' ? (
          <WholeLibrary choice={choice} made={made} />
        ) : (
          snapshot && (
            <ChatFiles
              key={ticketId}
              choice={choice}
              snapshot={snapshot}
              ticketIds={new Set(tickets.map(({ id }) => id))}
              remoteId={remoteId}
              made={made}
            />
          )
        )}
      </aside>
    </LibrarySeenContext>
  )
}
