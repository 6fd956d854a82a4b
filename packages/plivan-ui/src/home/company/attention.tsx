import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { type ReactNode, useId } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { META_ROW_ID } from '../../data/entry/attention-row.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { OutLink } from '../../kit/buttons/out-link.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { cn } from '../../lib/cn.ts'
import { type MakingSet, makingTotals } from '../../work/results/making-sets.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { COMPANY_COPY } from './company-copy.ts'
import type { HomeMetrics } from './home-metrics.ts'
import { CardHead, HOME_CARD_CLASS } from './home-parts.tsx'
import { makingLead } from './making-lead.ts'

const COPY = COMPANY_COPY.attention

type AttentionRow = HomeMetrics['attention'][number]

/** How many of the waiting chats are listed by name. */
const TASKS_ROW_NAMED = 2

interface AttentionProps {
  /** Chats and jobs that wait for the operator. */
  tickets: readonly TicketSummary[]
  making: readonly MakingSet[]
  rows: readonly AttentionRow[]
  /** False until the waiting chats are loaded. */
  isRead: boolean
  onLater: (id: string) => void
  /** Scrolls to the picks of the day on the same page. */
  onPicks: () => void
  className?: string
  children?: ReactNode
}

/** Lists everything that waits for the operator, each with the button that resolves it. */
export function Attention({
  tickets,
  making,
  rows,
  isRead,
  onLater,
  onPicks,
  className,
  children,
}: AttentionProps) {
  const heading = useId()
  const isMeta = ({ id }: AttentionRow) => id === META_ROW_ID
  const count = rows.length + (making.length > 0 ? 1 : 0) + (tickets.length > 0 ? 1 : 0)
  const row = (one: AttentionRow) => (
    <Row key={one.id} tone={one.tone || 'neutral'} title={one.title} sub={one.sub}>
      <RowActions row={one} onLater={onLater} onPicks={onPicks} />
    </Row>
  )
  return (
    <section
      aria-labelledby={heading}
      className={cn(HOME_CARD_CLASS, 'flex flex-col pb-2', className)}
    >
      <CardHead
        title={
          <span id={heading} className="flex items-center gap-2">
            {COPY.title}
            {count > 0 && (
              <Badge tone="amber" shape="pill">
                {count}
              </Badge>
            )}
          </span>
        }
      />
      {children}
      {count === 0 && !children ? (
        <p className="m-auto px-5 py-6 text-13 text-ink-3">{isRead && COPY.empty}</p>
      ) : (
        <PressGuard meaning={[making.length > 0, ...rows.map(({ id }) => id)].join()}>
          <ul className="mt-1.5 flex flex-col px-5">
            {rows.filter(isMeta).map(row)}
            {making.length > 0 && <FramesRow making={making} />}
            {rows.filter((one) => !isMeta(one)).map(row)}
            {tickets.length > 0 && <TasksRow tickets={tickets} />}
          </ul>
        </PressGuard>
      )}
    </section>
  )
}

interface RowProps {
  tone: Tone
  title: string
  sub: string
  children: ReactNode
}

const Row = ({ tone, title, sub, children }: RowProps) => (
  <li className="flex min-h-[58px] min-w-0 items-center gap-3 py-2 not-first:shadow-hairline-t">
    <StatusDot tone={tone} className="mb-4.5" />
    <span className="min-w-0 flex-1">
      <span className="block truncate text-14 font-medium" title={title}>
        {title}
      </span>
      <span className="block truncate text-12 text-ink-3" title={sub}>
        {sub}
      </span>
    </span>
    <span className="flex shrink-0 items-center gap-1.5">{children}</span>
  </li>
)

const RowActions = ({
  row: { id, link, route, href, later },
  onLater,
  onPicks,
}: Pick<AttentionProps, 'onLater' | 'onPicks'> & { row: AttentionRow }) => (
  <>
    {later && (
      <Button size="sm" variant="ghost" onClick={() => onLater(id)}>
        {COPY.later}
      </Button>
    )}
    {href ? (
      <OutLink size="sm" href={href}>
        {link}
      </OutLink>
    ) : route === ROUTES.home ? (
      <Button size="sm" onClick={onPicks}>
        {link}
      </Button>
    ) : (
      <Button size="sm" asChild>
        <Link
          to={route}
          // Returns to Home when the dialog for connecting Meta is closed.
          state={{ returnTo: ROUTES.home }}
        >
          {link}
        </Link>
      </Button>
    )}
  </>
)

function FramesRow({ making }: Pick<AttentionProps, 'making'>) {
  const { videos, approved, total } = makingTotals(making)
  const finished = makingTotals(making.filter(({ stop }) => stop === 'videos')).videos
  const lead = makingLead(making)
  return (
    <Row
      tone="amber"
      title={COPY.toApprove(videos - finished, finished)}
      sub={COPY.approved(approved, total)}
    >
      <Button size="sm" asChild>
        <Link to={ROUTES.libraryWhole} title={lead?.title}>
          {COPY.review}
        </Link>
      </Button>
    </Row>
  )
}

function TasksRow({ tickets }: Pick<AttentionProps, 'tickets'>) {
  const chatPage = useChatPageName()
  const [first, ...others] = tickets
  const named = tickets
    .slice(0, TASKS_ROW_NAMED)
    .map(({ number, title }) => COPY.ticket(number, title))
    .join(' · ')
  if (!first) return null
  return others.length === 0 ? (
    <Row tone="amber" title={COPY.needOne(first.number)} sub={named}>
      <Button size="sm" asChild>
        <Link to={ROUTES.task(first.id)} state={taskSourceState('home')}>
          {COPY.open}
        </Link>
      </Button>
    </Row>
  ) : (
    <Row tone="amber" title={COPY.needMany(tickets.length)} sub={named}>
      <Button size="sm" asChild>
        <Link to={ROUTES.tasks}>{COPY.openAll(chatPage)}</Link>
      </Button>
    </Row>
  )
}
