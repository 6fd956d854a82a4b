import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useUiStore } from '../../frame/ui-store.ts'
import { Button } from '../../kit/button.tsx'
import { Icon } from '../../kit/icon.tsx'
import { useNow } from '../../kit/now.ts'
import { Spinner } from '../../kit/spinner.tsx'
import { StatusDot } from '../../kit/status-dot.tsx'
import { shownWork } from '../../tasks/entry/chat-work.ts'
import { GENERATING_PANEL_ID } from '../../tasks/entry/generating-ids.ts'
import { type WorkState, workState } from '../../tasks/entry/job-status.ts'
import { taskSourceState } from '../../tasks/entry/task-source.ts'

const TITLE = 'Latest work'

/** The marks are those of the pill that opens the panel. */
const LOOKS: Record<WorkState, { mark: ReactNode; text: string }> = {
  generating: { mark: <Spinner size="sm" />, text: 'Being made' },
  toAnswer: { mark: <StatusDot tone="amber" />, text: 'Waits for you' },
  ready: { mark: <StatusDot tone="blue" />, text: 'Ready' },
  failed: { mark: <StatusDot tone="red" />, text: 'Failed' },
}

/** Holds the generating panel's place: what is going on, with the way to each chat. */
export function LaterGenerating() {
  const open = useUiStore((ui) => ui.generatingOpen)
  const tickets = usePlivan((state) => state.tickets)
  const now = useNow()
  const rows = shownWork(tickets, now)
    .map(({ card, status }) => ({ ticket: card, ...LOOKS[workState(status)] }))
    .sort((a, b) => b.ticket.number - a.ticket.number)
  if (!open || rows.length === 0) return null

  const fold = () => useUiStore.getState().foldGenerating()
  return (
    <section
      id={GENERATING_PANEL_ID}
      aria-label={TITLE}
      className="fixed right-5 bottom-5 z-40 flex max-h-[60dvh] w-nav-pop animate-pop-in flex-col rounded-md bg-pop p-1.5 shadow-pop backdrop-blur-frost"
    >
      <div className="flex items-center justify-between pb-1 pl-2.5 text-14 font-semibold">
        {TITLE}
        <Button variant="ghost" size="icon-sm" title="Fold" aria-label="Fold" onClick={fold}>
          <Icon name="chevron-down" />
        </Button>
      </div>
      <div className="min-h-0 overflow-y-auto">
        {rows.map(({ ticket, mark, text }) => (
          <Link
            key={ticket.id}
            to={ROUTES.task(ticket.id)}
            state={taskSourceState('tasks_list')}
            onClick={fold}
            className="flex items-center gap-2.5 rounded-sm px-2.5 py-2 text-13 hover:bg-glass-2"
          >
            <span className="flex w-3 shrink-0 justify-center">{mark}</span>
            <span className="min-w-0 flex-1 truncate font-medium">{ticket.title}</span>
            <span className="text-12 text-ink-3">{text}</span>
          </Link>
        ))}
      </div>
    </section>
  )
}
