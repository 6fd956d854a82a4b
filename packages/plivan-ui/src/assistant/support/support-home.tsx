import type { SupportConversation } from '@plivan/contract/records/support.ts'
import type { ReactNode } from 'react'
import { useLocation } from 'react-router'
import { track } from '../../core/analytics/track.ts'
import { tourShellSelector } from '../../frame/tour-anchors.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { usePlatform } from '../../frame/use-face.ts'
import { Icon, type IconName } from '../../kit/look/icon.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { cn } from '../../lib/cn.ts'
import { formatRelativeTime } from '../../lib/format-time.ts'
import { SUPPORT_DOOR } from './open-conversation.ts'
import { PanelHead } from './panel-head.tsx'
import { SUPPORT_COPY as COPY } from './support-copy.ts'
import { byLastMessage, isFromTeam, lastMessageAt } from './support-list.ts'
import { supportPageAt } from './support-page.ts'
import { supportAvailable, useSupportStore } from './support-store.ts'

/** The start of the help: the assistant first, then our team, earlier messages and the tours. */
export function SupportHome() {
  const available = useSupportStore(supportAvailable)
  const conversations = useSupportStore((state) => state.conversations)
  const { pathname } = useLocation()
  const platform = usePlatform()
  const now = useServerNow()
  const { open, contactUs, openSupport, closeSupport, startTour } = useUiStore.getState()

  const choose = (item: string, action: () => void) => () => {
    track('help_item_clicked', { item })
    closeSupport()
    action()
  }

  const tour = (item: string, entry: string, chapter?: string) =>
    choose(item, () => {
      // This row is about to disappear, and the tour returns the focus to the element that had it.
      document.querySelector<HTMLElement>(tourShellSelector('help'))?.focus()
      startTour(entry, chapter)
    })

  return (
    <>
      <PanelHead title={COPY.title} />
      <div className="min-h-0 flex-1 overflow-y-auto">
        <div className="p-1.5">
          <SupportRow
            icon="bot"
            isMain
            {...COPY.home.ask}
            onClick={choose('ask', () => open('help_menu'))}
          />
          {available && (
            <SupportRow
              icon="pen-line"
              {...COPY.home.write}
              onClick={() => contactUs(supportPageAt(pathname, platform))}
            />
          )}
        </div>
        {conversations.length > 0 && (
          <div className="p-1.5 shadow-hairline-t">
            <h3 className="px-2.5 pt-2 pb-1 text-12 font-medium text-ink-3">
              {COPY.messages.title}
            </h3>
            {byLastMessage(conversations).map((conversation) => (
              <SupportRow
                key={conversation.id}
                icon="message"
                title={conversation.title}
                sub={standingOf(conversation, now)}
                isUnread={conversation.unread}
                onClick={() => openSupport(SUPPORT_DOOR, 'thread', conversation.id)}
              />
            ))}
          </div>
        )}
        <div className="p-1.5 shadow-hairline-t">
          <SupportRow icon="flag" {...COPY.home.tour} onClick={tour('tour', 'help_menu')} />
          <SupportRow
            icon="sparkle"
            {...COPY.home.whatsnew}
            onClick={tour('whatsnew', 'whats_new', 'tasks')}
          />
        </div>
      </div>
    </>
  )
}

function standingOf(conversation: SupportConversation, now: number) {
  const { status, unread, messages } = conversation
  const when = formatRelativeTime(lastMessageAt(conversation), now)
  const { messages: words } = COPY
  if (unread) return words.unread(messages.findLast(isFromTeam)?.authorName || words.team, when)
  return status === 'waiting' ? words.waiting(when) : words.answered(when)
}

interface SupportRowProps {
  icon: IconName
  title: ReactNode
  sub: ReactNode
  isMain?: boolean
  isUnread?: boolean
  onClick: () => void
}

const SupportRow = ({ icon, title, sub, isMain, isUnread, onClick }: SupportRowProps) => (
  <button
    type="button"
    data-unread={isUnread || undefined}
    onClick={onClick}
    className="flex h-14 w-full items-center gap-3 rounded-sm px-2.5 text-left -outline-offset-2 transition-colors duration-micro hover:bg-glass-2"
  >
    <TileIcon tone={isMain ? 'blue' : 'neutral'}>
      <Icon name={icon} />
    </TileIcon>
    <span className="min-w-0 flex-1">
      <span className="block truncate text-14 font-semibold text-ink-1">{title}</span>
      <span className={cn('block truncate text-13', isUnread ? 'text-blue-text' : 'text-ink-3')}>
        {sub}
      </span>
    </span>
    {isUnread && <StatusDot tone="blue" />}
    <Icon name="chevron-right" size={16} className="text-ink-3" />
  </button>
)
