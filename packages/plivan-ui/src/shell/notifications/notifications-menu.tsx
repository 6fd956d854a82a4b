import { useState } from 'react'
import { Link, useLocation, useNavigate } from 'react-router'
import { useShallow } from 'zustand/react/shallow'
import { openSupportConversation } from '../../assistant/support/open-conversation.ts'
import { supportAvailable, useSupportStore } from '../../assistant/support/support-store.ts'
import { track } from '../../core/analytics/track.ts'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Popover, PopoverContent, PopoverTrigger } from '../../kit/layers/popover.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { useTaskMockStore } from '../../work/record/task-mock-store.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { NotificationItem } from './notification-item.tsx'
import {
  newestFirst,
  type NotificationRow,
  notificationRows,
  supportNotificationRows,
} from './notification-rows.ts'
import { NOTIFICATIONS_COPY as COPY } from './notifications-copy.ts'
import { useSystemNotifications } from './use-system-notifications.ts'

/** The bell and its menu of notifications. */
export function NotificationsMenu() {
  const news = useSystemNotifications()
  const now = useServerNow()
  const rows = useNotifications(now)
  const navigate = useNavigate()
  const { pathname } = useLocation()
  const [openAt, setOpenAt] = useState<string | null>(null)
  const close = () => setOpenAt(null)
  // Closes the menu when another page opens.
  if (openAt !== null && openAt !== pathname) close()

  function openRow(row: NotificationRow, position: number) {
    track('notification_clicked', notificationClickProperties(row, position, Date.now()))
    close()
    if (row.conversationId) openSupportConversation(row.conversationId, 'bell')
    if (row.opensPanel) useUiStore.getState().openGenerating()
    const state = taskSourceState('notification', { besidePanel: row.opensPanel })
    if (row.route) void navigate(row.route, { state })
  }

  return (
    <Popover open={openAt !== null} onOpenChange={(open) => setOpenAt(open ? pathname : null)}>
      <PopoverTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          title={COPY.title}
          aria-label={rows.length > 0 ? `${COPY.title}, ${COPY.count(rows.length)}` : COPY.title}
          data-testid="notifications-button"
          data-unread={rows.length}
          className="relative shrink-0"
        >
          <Icon name="bell" size={18} className="size-[18px]!" />
          {rows.length > 0 && (
            <span
              data-testid="notifications-dot"
              className="absolute top-[7px] right-[7px] size-2 rounded-pill bg-blue ring-2 ring-bg-1"
            />
          )}
        </Button>
      </PopoverTrigger>
      <PopoverContent
        align="end"
        padding="none"
        aria-label={COPY.title}
        data-testid="notifications-menu"
        className="flex max-h-[min(560px,80dvh)] w-notifications flex-col"
      >
        <div className="flex items-baseline justify-between pt-3.5 pr-[18px] pb-2 pl-4">
          <h2 className="text-14 font-semibold">{COPY.title}</h2>
          <span data-testid="notifications-count" className="text-12 text-ink-3">
            {COPY.count(rows.length)}
          </span>
        </div>
        <div className="min-h-0 flex-1 scrollbar-gutter-stable overflow-y-auto pb-1.5 pl-1.5">
          {rows.length === 0 && (
            <p
              data-testid="notifications-empty"
              className="px-2.5 py-6 text-center text-13 text-balance text-ink-3"
            >
              {COPY.empty}
            </p>
          )}
          {rows.map((row, position) => (
            <NotificationItem
              key={row.id}
              row={row}
              now={now}
              onOpen={() => openRow(row, position)}
            />
          ))}
        </div>
        <Link
          to={ROUTES.home}
          data-testid="notifications-open-home"
          onClick={close}
          className="rounded-b-md px-4 py-3 text-13 font-medium text-blue-text shadow-hairline-t hover:bg-glass-1"
        >
          {COPY.openHome}
        </Link>
      </PopoverContent>
      {/* Announces new notices to screen readers. */}
      <div aria-live="polite" className="sr-only">
        {/* A new element is announced even if its text has not changed. */}
        <div key={news.count}>
          {news.notices.map(({ title, body }, place) => (
            <p key={place}>{`${title}: ${body}`}</p>
          ))}
        </div>
      </div>
    </Popover>
  )
}

/** The rows of the menu, newest first: unread news, and failed work until it is dismissed. */
function useNotifications(now: number) {
  const board = usePlivan(
    useShallow(({ tickets, unread, recentEvents }) => ({ tickets, unread, recentEvents })),
  )
  const records = useTaskMockStore(({ tasks }) => tasks)
  const support = useSupportStore()
  return newestFirst([
    ...notificationRows(board, records, now),
    ...(supportAvailable(support) ? supportNotificationRows(support.conversations) : []),
  ])
}

function notificationClickProperties(row: NotificationRow, position: number, now: number) {
  const age = Math.max(0, Math.round((now - Date.parse(row.at)) / 1000))
  return {
    row_kind: row.kind,
    event_type: row.eventType,
    destination: row.conversationId ? 'support' : destinationOf(row.route),
    position,
    age_s: Number.isNaN(age) ? undefined : age,
  }
}

function destinationOf(route: string | null) {
  if (route === null) return 'generating_panel'
  return route.startsWith(ROUTES.libraryReview) ? 'library_review' : 'task'
}
