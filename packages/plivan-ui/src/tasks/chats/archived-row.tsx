import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { useState } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { cn } from '../../lib/cn.ts'
import { restoreChat } from '../../work/archive/archive-actions.ts'
import { archivedDay } from '../../work/archive/archived-chats.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { rememberKeyEntry } from '../thread/key-entry.ts'
import { CHAT_COPY } from './chats-copy.ts'
import { neighbourLink } from './neighbour-link.ts'
import { rowClass, rowLinkClass, rowActionsClass } from './row-class.ts'

const COPY = CHAT_COPY.side.archived

interface ArchivedChatRowProps {
  ticket: TicketSummary
  active: boolean
  tabIndex: number
  /** Receives the link that should get the focus next. */
  onRestored: (next: HTMLElement | null) => void
}

export function ArchivedChatRow({ ticket, active, tabIndex, onRestored }: ArchivedChatRowProps) {
  const { id, title, archivedAt } = ticket
  const [busy, setBusy] = useState(false)
  const day = archivedDay(archivedAt ?? '', useServerNow())

  async function restore(button: HTMLElement) {
    const next = neighbourLink(button)
    setBusy(true)
    if (await restoreChat(ticket)) onRestored(next)
    setBusy(false)
  }

  return (
    <div className={cn(rowClass, 'h-12')}>
      <Link
        to={ROUTES.task(id)}
        state={taskSourceState('tasks_list')}
        aria-current={active ? 'page' : undefined}
        data-row-link
        tabIndex={tabIndex}
        onClick={(event) => rememberKeyEntry(id, event)}
        className={rowLinkClass}
      >
        <Icon name="archive" size={16} className="text-ink-4" />
        <span className="min-w-0 flex-1">
          <span className="block truncate text-13 font-medium text-ink-1" title={title}>
            {title}
          </span>
          <span className="block truncate text-12 text-ink-3">
            {day ? COPY.when(day) : COPY.row}
          </span>
        </span>
      </Link>
      <Button
        type="button"
        tabIndex={tabIndex}
        variant="ghost"
        size="icon-xs"
        aria-label={COPY.restoreLabel(title)}
        title={COPY.restore}
        disabled={busy}
        onClick={(event) => void restore(event.currentTarget)}
        className={rowActionsClass}
      >
        <Icon name="undo" />
      </Button>
    </div>
  )
}
