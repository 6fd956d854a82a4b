import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import type { ReactNode } from 'react'
import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { useChatPageName } from '../../frame/use-face.ts'
import { Badge, type BadgeTone } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { runningBadge, runningLine } from '../../work/reading/running-line.ts'
import { taskSourceState } from '../../work/start/task-source.ts'
import { COMPANY_COPY } from './company-copy.ts'
import { CardHead, HOME_CARD_CLASS, HomeArt, HomeSectionHead } from './home-parts.tsx'
import type { RunningWork } from './running-work.ts'

const COPY = COMPANY_COPY.running

const CLOCK_MS = 15_000
const HOME_CAMPAIGNS_MAX = 3

interface RunningProps {
  /** The chats with active runs. */
  tickets: readonly TicketSummary[]
  running: RunningWork | null
}

/** Lists the chats, campaigns and flows that are running now. */
export function Running({ tickets, running }: RunningProps) {
  const now = useServerNow(CLOCK_MS)
  const chatPage = useChatPageName()
  const { campaigns = [], flows } = running ?? {}
  return (
    <section>
      <HomeSectionHead title={COPY.title}>
        <span className="text-13 text-ink-3">
          {[running?.meta, running?.flows?.meta].filter(Boolean).join(' · ')}
        </span>
      </HomeSectionHead>
      <div className="flex flex-col gap-3">
        {tickets.length > 0 && (
          <RunCard title={chatPage} meta={COPY.underWay(tickets.length)} to={ROUTES.tasks}>
            {tickets.map((ticket) => {
              const { label, tone } = runningBadge(ticket)
              return (
                <RunRow
                  key={ticket.id}
                  to={ROUTES.task(ticket.id)}
                  state={taskSourceState('home')}
                  leading={
                    <TileIcon>
                      <Icon name="tasks" />
                    </TileIcon>
                  }
                  name={ticket.title}
                  badge={label}
                  tone={tone}
                  sub={[`#${ticket.number}`, runningLine(ticket, now)].filter(Boolean).join(' · ')}
                />
              )
            })}
          </RunCard>
        )}
        <div className="grid auto-cols-fr grid-flow-col gap-3 @max-[860px]/page:grid-flow-row">
          <RunCard
            title={COPY.campaigns}
            meta={running?.campaignsMeta}
            to={ROUTES.campaigns}
            footer={
              campaigns.length > HOME_CAMPAIGNS_MAX && (
                <RunAll to={ROUTES.campaigns}>{COPY.allCampaigns(campaigns.length)}</RunAll>
              )
            }
          >
            {campaigns.length === 0 && (
              <p className="px-5 pb-2 text-13 text-ink-3">{COPY.noCampaigns}</p>
            )}
            {campaigns.slice(0, HOME_CAMPAIGNS_MAX).map(({ id, art, image, route, ...row }) => (
              <RunRow
                key={id}
                to={route}
                leading={
                  <HomeArt art={art} src={image} size="row">
                    <Icon name="megaphone" />
                  </HomeArt>
                }
                {...row}
              />
            ))}
          </RunCard>
          {flows && <FlowsCard {...flows} />}
        </div>
      </div>
    </section>
  )
}

const FlowsCard = ({ line, rows, total }: NonNullable<RunningWork['flows']>) => (
  <RunCard
    title={COPY.flows}
    meta={line}
    to={ROUTES.retargeting}
    footer={total > rows.length && <RunAll to={ROUTES.retargeting}>{COPY.allFlows(total)}</RunAll>}
  >
    {rows.map(({ id, live, ico, route, ...row }) => (
      <RunRow
        key={id}
        to={route}
        leading={
          <TileIcon>
            <Icon name={ico} />
          </TileIcon>
        }
        tone={live ? 'green' : 'amber'}
        {...row}
      />
    ))}
  </RunCard>
)

interface RunCardProps {
  title: string
  meta: string | undefined
  /** The page that lists all entries of this card. */
  to: string
  footer?: ReactNode
  children: ReactNode
}

const RunCard = ({ title, meta, to, footer, children }: RunCardProps) => (
  <div className={`${HOME_CARD_CLASS} pb-3`}>
    <CardHead title={title} meta={meta}>
      <Link
        to={to}
        className="flex items-center gap-1 rounded-4 text-13 text-ink-2 transition-colors duration-micro hover:text-ink-1"
      >
        {COPY.open}
        <Icon name="chevron-right" size={14} />
      </Link>
    </CardHead>
    <div className="mt-1.5 flex flex-col">{children}</div>
    {footer}
  </div>
)

interface RunRowProps {
  to: string
  state?: object
  leading: ReactNode
  name: string
  badge: string
  tone: BadgeTone
  sub: string
  value?: string
  note?: string
}

const RunRow = ({ to, state, leading, name, badge, tone, sub, value, note }: RunRowProps) => (
  <Link
    to={to}
    state={state}
    className="mx-2 flex min-w-0 items-center gap-3 rounded-10 px-3 py-2 transition-colors duration-micro hover:bg-glass-1"
  >
    {leading}
    <span className="min-w-0 flex-1">
      <span className="flex min-w-0 items-center gap-2">
        <span className="truncate text-14 font-medium" title={name}>
          {name}
        </span>
        <Badge tone={tone}>{badge}</Badge>
      </span>
      <span className="block truncate text-12 text-ink-3">{sub}</span>
    </span>
    {(value || note) && (
      <span className="shrink-0 text-right tabular-nums">
        <span className="block text-14 font-semibold">{value}</span>
        <span className="block text-12 text-ink-3">{note}</span>
      </span>
    )}
  </Link>
)

const RunAll = ({ to, children }: { to: string; children: ReactNode }) => (
  <Link
    to={to}
    className="mx-5 mt-1 inline-block rounded-4 text-13 text-ink-2 transition-colors duration-micro hover:text-ink-1"
  >
    {children}
  </Link>
)
