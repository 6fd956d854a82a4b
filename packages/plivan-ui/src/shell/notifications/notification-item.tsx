import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { formatRelativeTime } from '../../lib/format-time.ts'
import type { NotificationRow } from './notification-rows.ts'

interface NotificationItemProps {
  row: NotificationRow
  now: number
  onOpen: () => void
}

export const NotificationItem = ({ row, now, onOpen }: NotificationItemProps) => (
  <button
    type="button"
    data-testid="notifications-item"
    data-kind={row.kind}
    data-ticket={row.ticketId}
    data-conversation={row.conversationId}
    onClick={onOpen}
    // The browser skips the layout of rows that are out of view (content-visibility).
    className="flex w-full items-start gap-3 rounded-sm px-2.5 py-2 text-left -outline-offset-2 transition-colors duration-micro [contain-intrinsic-size:auto_54px] [content-visibility:auto] hover:bg-glass-2"
  >
    <TileIcon size={30} tone={row.tone} className="mt-0.5">
      <Icon name={row.ico} size={15} />
    </TileIcon>
    <span className="min-w-0 flex-1">
      <span className="line-clamp-2 text-13 font-medium text-ink-1">{row.title}</span>
      <span className="block truncate text-12 text-ink-3">{row.sub}</span>
    </span>
    <span className="mt-0.5 shrink-0 text-12 text-ink-3">{formatRelativeTime(row.at, now)}</span>
  </button>
)
