import { useEffect, useRef, useState } from 'react'
import { usePlatform } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useNow } from '../../kit/watch/now.ts'
import { formatRelativeTime } from '../../lib/format-time.ts'
import { ASSISTANT_COPY as COPY } from '../assistant-copy.ts'
import {
  focusAssistant,
  type SavedConversation,
  showConversation,
  useConversation,
} from '../conversation/conversation-store.ts'
import {
  readSavedConversationsAnew,
  switchConversation,
  useSavedConversations,
} from '../conversation/saved-conversations.ts'
import { itemsToday } from '../skills/earlier-cards.ts'

/** Lists earlier conversations, including those from other computers. */
export function RecentConversations() {
  const [open, setOpen] = useState(false)
  const isChosen = useRef(false)
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button
          variant="ghost"
          size="icon-sm"
          title={COPY.titles.recent}
          aria-label={COPY.titles.recent}
          className="data-[state=open]:bg-glass-2"
        >
          <Icon name="history" />
        </Button>
      </PopoverTrigger>
      <PopoverContent
        align="end"
        padding="sm"
        aria-label={COPY.titles.recent}
        onCloseAutoFocus={(event) => {
          if (!isChosen.current) return
          isChosen.current = false
          event.preventDefault()
          focusAssistant()
        }}
        className="max-h-96 w-[320px]"
      >
        <List
          onDone={() => {
            isChosen.current = true
            setOpen(false)
          }}
        />
      </PopoverContent>
    </Popover>
  )
}

function List({ onDone }: { onDone: () => void }) {
  const { items, status } = useSavedConversations()
  const shownSince = useConversation((state) => state.startedAt)
  const platform = usePlatform()
  const now = useNow()
  useEffect(() => void readSavedConversationsAnew(), [])

  function resume(saved: SavedConversation) {
    onDone()
    const conversation = { ...saved, items: itemsToday(saved.items, platform) }
    if (saved.started !== shownSince) {
      switchConversation(conversation)
      toast(COPY.resumed)
    } else if (saved.items.length > useConversation.getState().items.length) {
      // The conversation was continued on another computer.
      showConversation(conversation)
    }
  }
  return (
    <>
      <h3 className="px-2.5 pt-1.5 pb-1 text-12 font-medium text-ink-3">{COPY.titles.recent}</h3>
      {items.length === 0 && (
        <p className="px-2.5 py-2 text-13 text-ink-3">
          {status === 'error' ? COPY.recentFailed : COPY.noRecent}
        </p>
      )}
      {/* A conversation from another computer can push the list down just before a press. */}
      <PressGuard meaning={items.map(({ started }) => started).join()}>
        {items.map((saved) => (
          <button
            key={saved.started}
            type="button"
            aria-current={saved.started === shownSince || undefined}
            onClick={() => resume(saved)}
            className="flex h-8 w-full items-center gap-3 rounded-sm px-2.5 text-left text-13 transition-colors duration-micro hover:bg-glass-2 aria-[current]:bg-glass-2"
          >
            <span className="min-w-0 flex-1 truncate">{saved.title}</span>
            <span className="shrink-0 text-12 text-ink-3">
              {formatRelativeTime(saved.started, now)}
            </span>
          </button>
        ))}
      </PressGuard>
    </>
  )
}
