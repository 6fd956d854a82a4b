import { type MouseEvent, useEffect, useLayoutEffect, useRef } from 'react'
import { useLocation } from 'react-router'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { useLibraryView } from '../../library/entry/library-view.ts'
import { ASSISTANT_COPY } from '../assistant-copy.ts'
import {
  focusAfterClick,
  focusAssistant,
  useConversation,
} from '../conversation/conversation-store.ts'
import { loadAssistantFlows } from '../conversation/flows.ts'
import { pageOf } from '../conversation/page-context.ts'
import { loadAssistantRenders } from '../conversation/renders.ts'
import { switchConversation } from '../conversation/saved-conversations.ts'
import { type Origin, sendMessage } from '../conversation/send-message.ts'
import { AssistantEmpty } from './assistant-empty.tsx'
import { Composer } from './composer.tsx'
import { RecentConversations } from './recent-conversations.tsx'
import { ThreadItem } from './thread-item.tsx'

const { titles, name } = ASSISTANT_COPY

/** The assistant panel next to the page. */
export function AssistantDock() {
  const { pathname } = useLocation()
  const openItemId = useLibraryView(({ item, inLibrary }) => (inLibrary && item?.id) || null)
  const { items, startedAt } = useConversation()
  useEffect(() => {
    void loadAssistantRenders()
    // Without the flows, the assistant says that they are coming soon.
    void loadAssistantFlows().catch(() => {})
  }, [])

  function send(text: string, origin?: Origin) {
    void sendMessage(text, { path: pathname, page: pageOf(pathname, openItemId) }, origin)
    focusAssistant()
  }
  return (
    <div data-testid="assistant-dock" className="flex h-full flex-col">
      <Head />
      {items.length === 0 ? (
        <AssistantEmpty onSend={send} />
      ) : (
        // The key makes another conversation open at its newest message.
        <Thread key={startedAt} onSend={send} />
      )}
      <Composer onSend={send} />
    </div>
  )
}

function Head() {
  const wide = useUiStore((ui) => ui.assistantWide)
  const { setWide, close } = useUiStore.getState()
  return (
    <header className="flex h-14 shrink-0 items-center gap-1 pr-3 pl-4 shadow-hairline-b">
      <h2 className="flex-1 truncate text-15 font-semibold">{name}</h2>
      <RecentConversations />
      <HeadButton
        icon="pen-line"
        title={titles.new}
        onClick={() => {
          switchConversation(null)
          focusAssistant()
        }}
      />
      <HeadButton
        icon="maximize"
        title={wide ? titles.narrow : titles.wide}
        onClick={(event) => {
          setWide(!wide)
          focusAfterClick(event)
        }}
      />
      <HeadButton icon="x" title={titles.close} onClick={close} />
    </header>
  )
}

interface HeadButtonProps {
  icon: IconName
  title: string
  onClick: (event: MouseEvent) => void
}

const HeadButton = ({ icon, title, onClick }: HeadButtonProps) => (
  <Button variant="ghost" size="icon-sm" title={title} aria-label={title} onClick={onClick}>
    <Icon name={icon} />
  </Button>
)

function Thread({ onSend }: { onSend: (text: string, origin: Origin) => void }) {
  const items = useConversation((state) => state.items)
  const list = useRef<HTMLDivElement>(null)
  const last = items.at(-1)?.id
  useLayoutEffect(() => {
    list.current?.scrollTo(0, list.current.scrollHeight)
  }, [last])
  return (
    <div
      ref={list}
      role="log"
      aria-label={name}
      className="flex min-h-0 flex-1 flex-col gap-4 overflow-y-auto px-4 py-4"
    >
      {items.map((item) => (
        <ThreadItem key={item.id} item={item} onSend={onSend} />
      ))}
    </div>
  )
}
