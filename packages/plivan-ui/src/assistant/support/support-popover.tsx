import type { SupportConversation, SupportPage } from '@plivan/contract/records/support.ts'
import { type ReactNode, useMemo, useState } from 'react'
import { useUiStore } from '../../frame/ui-store.ts'
import { keepWindowOpen } from '../../kit/layers/keep-open.ts'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { cn } from '../../lib/cn.ts'
import { SUPPORT_DOOR } from './open-conversation.ts'
import { SUPPORT_COPY as COPY } from './support-copy.ts'
import { SupportHome } from './support-home.tsx'
import { SupportNew } from './support-new.tsx'
import { supportAvailable, useSupportStore } from './support-store.ts'
import { SupportThread } from './support-thread.tsx'

type Shown =
  | { view: 'home' }
  | { view: 'new'; page: SupportPage }
  | { view: 'thread'; conversation: SupportConversation }

const HOME: Shown = { view: 'home' }

/** Help and messages, below the button that opens them. */
export function SupportPopover({ children }: { children: ReactNode }) {
  const open = useUiStore(({ support }) => support !== null)
  const now = useSupportShown()
  // Keeps showing the last view while the popover closes.
  const [last, setLast] = useState(now)
  if (open && last !== now) setLast(now)
  const shown = open ? now : last
  const { openSupport, closeSupport } = useUiStore.getState()

  return (
    <Popover
      open={open}
      onOpenChange={(next) => (next ? openSupport(SUPPORT_DOOR) : closeSupport())}
    >
      <PopoverTrigger asChild>{children}</PopoverTrigger>
      <PopoverContent
        align="end"
        alignOffset={-4}
        padding="none"
        surface="raised"
        aria-label={COPY.title}
        data-testid="support-popover"
        onInteractOutside={keepWindowOpen()}
        className="flex max-h-[min(640px,var(--radix-popover-content-available-height))] w-[min(384px,calc(100vw-24px))] flex-col overflow-hidden rounded-lg bg-bg-5"
      >
        <SupportPanel shown={shown} />
      </PopoverContent>
    </Popover>
  )
}

/**
 * The view that the popover shows. Falls back to the start if support is unavailable or the
 * conversation is gone.
 */
function useSupportShown(): Shown {
  const support = useUiStore((ui) => ui.support)
  const available = useSupportStore(supportAvailable)
  const id = support?.view === 'thread' ? support.conversationId : null
  const conversation = useSupportStore(({ conversations }) =>
    conversations.find((one) => one.id === id),
  )
  return useMemo(() => {
    if (!available) return HOME
    if (conversation) return { view: 'thread', conversation }
    return support?.view === 'new' ? { view: 'new', page: support.page } : HOME
  }, [available, conversation, support])
}

function SupportPanel({ shown }: { shown: Shown }) {
  const key = shown.view === 'thread' ? shown.conversation.id : shown.view
  const [first] = useState(key)
  const [moved, setMoved] = useState(false)
  if (!moved && key !== first) setMoved(true)
  // The second press of a double click must not act on the next view.
  const { region } = usePressGuard(key)
  return (
    <div
      key={key}
      {...region}
      className={cn(
        'flex min-h-0 flex-1 flex-col',
        moved && 'animate-slide',
        shown.view === 'home' && '[--slide-from:-24px]',
      )}
    >
      {shown.view === 'home' && <SupportHome />}
      {shown.view === 'new' && <SupportNew page={shown.page} />}
      {shown.view === 'thread' && <SupportThread conversation={shown.conversation} />}
    </div>
  )
}
