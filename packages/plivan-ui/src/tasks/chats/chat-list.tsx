import { type Ref, useEffect, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { Link, useMatch } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { TOUR_ANCHORS } from '../../frame/tour-anchors.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { loadArchivedOf, useArchivedStore } from '../../work/archive/archived-chats.ts'
import { newChatState } from '../../work/start/chat-arrival.ts'
import { ArchivedFolder } from './archived-folder.tsx'
import { ChatSearch } from './chat-search.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { ListedChats } from './listed-chats.tsx'
import { MemberPicker } from './member-picker.tsx'

const COPY = CHAT_COPY.side

interface ChatListProps {
  activeId: string | null
  onMemberPick?: () => void
}

/** The chat list, with the member picker above it and the archive below. */
export function ChatList({ activeId, onMemberPick }: ChatListProps) {
  const page = useChatPageName()
  const isWriting = useMatch(ROUTES.tasks) !== null
  const member = usePlivan(({ boardFilter }) => boardFilter.member)
  const [memberName, setMemberName] = useState<string | null>(null)
  const [isArchiveOpen, setArchiveOpen] = useState(false)
  /** Null while the search is closed. */
  const [search, setSearch] = useState<string | null>(null)
  const searchButton = useRef<HTMLButtonElement>(null)
  const archivedEntry = useRef<HTMLButtonElement>(null)
  useEffect(() => void loadArchivedOf(member), [member])

  function endSearch() {
    flushSync(() => setSearch(null))
    searchButton.current?.focus()
  }
  function closeArchive() {
    flushSync(() => setArchiveOpen(false))
    archivedEntry.current?.focus()
  }

  return (
    <aside
      aria-label={COPY.label}
      data-tour-anchor={TOUR_ANCHORS.tasksChats}
      className={cn(
        'flex w-66 shrink-0 flex-col shadow-hairline-r @max-[1000px]/page:w-55 @max-[660px]/page:hidden',
        // Hides the list in narrower windows while the Library is open, to leave room for the chat.
        'group-has-data-[beside=wide]/chats:@max-[1500px]/page:hidden group-has-data-beside/chats:@max-[1180px]/page:hidden',
      )}
    >
      <header className="flex h-15 shrink-0 items-center gap-1 pr-2.5 pl-5">
        {search === null ? (
          <>
            <h2 className="flex-1 truncate text-16 font-semibold">{page}</h2>
            <Button
              ref={searchButton}
              type="button"
              variant="ghost"
              size="icon-sm"
              aria-label={COPY.search}
              title={COPY.search}
              onClick={() => {
                setArchiveOpen(false)
                setSearch('')
              }}
            >
              <Icon name="search" />
            </Button>
            <PressGuard meaning={String(isWriting)}>
              <Button asChild size="sm">
                {/* From elsewhere, the link returns to the unsent request. On the page for a new
                    chat, it clears the message box. */}
                <Link to={ROUTES.tasksNew} state={isWriting ? newChatState({}) : null}>
                  <Icon name="plus" />
                  {COPY.new}
                </Link>
              </Button>
            </PressGuard>
          </>
        ) : (
          <ChatSearch words={search} onWords={setSearch} onEnd={endSearch} />
        )}
      </header>
      <MemberPicker onMemberName={setMemberName} onPick={onMemberPick} />
      {isArchiveOpen ? (
        <ArchivedFolder activeId={activeId} member={member} onBack={closeArchive} />
      ) : (
        <>
          <ListedChats
            activeId={activeId}
            memberName={memberName}
            search={search ?? ''}
            onSearchEnd={endSearch}
          />
          <ArchivedEntry ref={archivedEntry} onOpen={() => setArchiveOpen(true)} />
        </>
      )}
    </aside>
  )
}

interface ArchivedEntryProps {
  ref: Ref<HTMLButtonElement>
  onOpen: () => void
}

function ArchivedEntry({ ref, onOpen }: ArchivedEntryProps) {
  const { status, chats } = useArchivedStore()
  return (
    <button
      ref={ref}
      type="button"
      onClick={onOpen}
      className="flex h-12 shrink-0 items-center gap-2.5 px-5 text-13 text-ink-2 shadow-hairline-t -outline-offset-2 transition-colors duration-micro hover:bg-glass-1 hover:text-ink-1"
    >
      <Icon name="archive" size={16} className="text-ink-3" />
      <span className="flex-1 text-left">{COPY.archived.row}</span>
      {status === 'ready' && <span className="text-ink-3 tabular-nums">{chats.length}</span>}
      <Icon name="chevron-right" size={14} className="text-ink-3" />
    </button>
  )
}
