import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { memo, type ReactNode } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { TaskGlyph } from '../../kit/progress/progress-task-glyph.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { useAge } from '../../kit/watch/now.ts'
import { cn } from '../../lib/cn.ts'
import { type ChatRowData, chatRowData } from '../../work/reading/chat-status.ts'
import { useSharedTaskState } from '../../work/record/shared-task.ts'
import type { TaskRecords } from '../../work/record/task-record.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { rememberKeyEntry } from '../thread/key-entry.ts'
import { ArchiveChatButton } from './archive-chat-button.tsx'
import { CHAT_COPY } from './chats-copy.ts'
import { rowClass, rowLinkClass, rowActionsClass } from './row-class.ts'

const COPY = CHAT_COPY.side

interface ChatRowProps {
  ticket: TicketSummary
  approvals: TaskRecords
  /** Whether the chat is open. */
  active: boolean
  /** The tab index of the row's controls, for lists that are a single tab stop. */
  tabIndex?: number
  /** Shown at the end of the row. */
  children?: ReactNode
}

export const ChatRow = memo(function ChatRow({
  ticket,
  approvals,
  active,
  tabIndex,
  children,
}: ChatRowProps) {
  const { savedToData } = useSharedTaskState(ticket.id)
  const row = chatRowData(ticket, approvals, savedToData)
  const { id, title, status, needsYou, running, updatedAt } = row
  const age = useAge(updatedAt)
  return (
    <div className={rowClass}>
      <Link
        to={ROUTES.task(id)}
        state={taskSourceState('tasks_list')}
        aria-current={active ? 'page' : undefined}
        data-row-link
        tabIndex={tabIndex}
        onClick={(event) => rememberKeyEntry(id, event)}
        className={cn(rowLinkClass, needsYou && 'pr-8')}
      >
        <span className="flex size-4 shrink-0 items-center justify-center">
          {running ? <Spinner /> : <TaskGlyph kind={status.glyph} fraction={status.fraction} />}
        </span>
        <span className="min-w-0 flex-1">
          <span className="block truncate text-13 font-medium text-ink-1" title={title}>
            {title}
          </span>
          <span className="flex gap-1 text-12 text-ink-3">
            <span className={cn('truncate', toneOf(row))}>{status.text}</span>
            <span className="shrink-0">· {COPY.age(age)}</span>
          </span>
        </span>
        {children}
      </Link>
      {needsYou && (
        <StatusDot
          tone="amber"
          label={COPY.needsYouDot}
          className="pointer-events-none absolute right-2.5 transition-opacity duration-micro group-focus-within:opacity-0 group-hover:opacity-0"
        />
      )}
      <ArchiveChatButton
        ticket={ticket}
        title={title}
        tabIndex={tabIndex}
        className={rowActionsClass}
      />
    </div>
  )
})

function toneOf({ status, running }: ChatRowData) {
  if (running) return 'text-blue-text'
  if (status.glyph === 'failed') return 'text-red-text'
  return status.glyph === 'need' ? 'text-amber-text' : ''
}
