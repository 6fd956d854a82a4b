import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { useLocation, useNavigate } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { lazyPart } from '../../frame/lazy-part.tsx'
import { useUiStore } from '../../frame/ui-store.ts'
import { useChatLibraryOpen } from '../../library/entry/chat-library.ts'
import { resumesChat } from '../../work/start/task-source.ts'
import { startNewChat } from '../compose/start/new-chat-start.ts'
import { showChatsBegunBy, showOwnChats } from '../entry/own-chats.ts'
import { TaskOverlay } from '../thread/task-overlay.tsx'
import { ChatList } from './chat-list.tsx'
import { leaveFirstPage } from './first-page.ts'
import { NewChat } from './new-chat.tsx'
import { useRecreateAddress } from './use-recreate-address.ts'

const ChatLibraryPanel = lazyPart(
  async () => (await import('../../library/entry/chat-library-panel.tsx')).ChatLibraryPanel,
)

interface TasksPageProps {
  /** The open chat. */
  ticketId: string | null
  /** Whether a new chat was requested. */
  creating: boolean
}

/** The chats page: the list, next to the open chat or the start of a new one. */
export function TasksPage({ ticketId, creating }: TasksPageProps) {
  const navigate = useNavigate()
  const { state } = useLocation()
  const [place, setPlace] = useState<HTMLElement | null>(null)
  const { lastChatScroll, rememberChat, forgetChat } = useUiStore.getState()

  const create = useEffectEvent(() => {
    leaveFirstPage()
    forgetChat()
    startNewChat(state)
    // Drops the state, so that going back does not start the new chat again.
    void navigate(ROUTES.tasks, { replace: true })
  })
  useEffect(() => {
    if (creating) create()
  }, [creating])
  useRecreateAddress()
  useEffect(() => {
    if (ticketId) rememberChat(ticketId)
  }, [ticketId, rememberChat])

  function close() {
    forgetChat()
    void navigate(ROUTES.tasks)
  }
  const creator = usePlivan(({ snapshots }) =>
    ticketId ? snapshots[ticketId]?.ticket.createdByUserId : undefined,
  )
  /** Whether the list shows a colleague's chats just because one of them is open. */
  const isBrought = useRef(false)
  useEffect(() => {
    if (creator && showChatsBegunBy(creator)) isBrought.current = true
    if (ticketId || !isBrought.current) return
    isBrought.current = false
    showOwnChats()
  }, [ticketId, creator])

  /** Closes the open chat, which would not find its jobs among the chats of another member. */
  function onMemberPick() {
    isBrought.current = false
    if (ticketId) close()
  }

  const isLibraryOpen = useChatLibraryOpen()

  return (
    <div className="group/chats relative flex h-full">
      <ChatList activeId={ticketId} onMemberPick={onMemberPick} />
      <div
        ref={setPlace}
        // In a narrow window, the Library covers the chat, which must then not receive keyboard
        // input.
        className="@container/page relative isolate min-w-0 flex-1 group-has-data-covers/chats:@max-[760px]/page:invisible"
      >
        {ticketId ? (
          <TaskOverlay
            ticketId={ticketId}
            placement="inline"
            container={place}
            onClose={close}
            resumeAt={resumesChat(state) ? lastChatScroll : null}
          />
        ) : (
          <NewChat isAsked={creating} />
        )}
      </div>
      {isLibraryOpen && ticketId && (
        // Reserves the space of the panel until its script has loaded.
        <div className="contents empty:block empty:w-80 empty:shrink-0 @max-[760px]/page:empty:hidden">
          <ChatLibraryPanel ticketId={ticketId} />
        </div>
      )}
    </div>
  )
}
