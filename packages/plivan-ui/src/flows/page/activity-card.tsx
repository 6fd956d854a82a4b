import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { Card, CardTitle } from '../../kit/layout/card.tsx'
import { Avatar } from '../../kit/look/avatar.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { useNow } from '../../kit/watch/now.ts'
import { findFlow, type RetargetingSnapshot, senderRecording } from '../entry/snapshot.ts'
import { type ActivityRow, activityRowOf } from '../records/activity.ts'
import { RETARGETING_COPY } from '../retargeting-copy.ts'
import { useRetargeting } from '../use-retargeting.ts'

const COPY = RETARGETING_COPY.activity

/** The most recently sent messages. */
export function ActivityCard() {
  const data = useRetargeting()
  const { activity } = data
  const rows = activityRows(data, useNow())
  const quiet = !activity || activity.status === 'ready' ? COPY.empty : quietLine(activity)
  return (
    <Card className="px-5 pt-4.5 pb-2">
      <header className="flex items-baseline gap-2.5 pb-2">
        <CardTitle className="text-15">{COPY.title}</CardTitle>
        <span className="text-13 text-ink-3">{COPY.meta}</span>
      </header>
      {rows.length === 0 ? (
        <p className="pt-1 pb-4 text-13 text-ink-3">{quiet}</p>
      ) : (
        // Shows five rows before it scrolls. The first column is as wide as the longest time, such
        // as "Yest 23:40".
        <ul
          aria-label={COPY.title}
          className="-mx-5 grid max-h-76 grid-cols-[auto_auto_minmax(0,1fr)] gap-x-3 overflow-y-auto px-5"
        >
          {rows.map((row) => (
            <Row key={row.key} row={row} />
          ))}
        </ul>
      )}
    </Card>
  )
}

const quietLine = ({ status, error }: { status: string; error: string | null }) =>
  status === 'error' ? error || COPY.notRead : COPY.reading

function activityRows(data: RetargetingSnapshot, now: number): ActivityRow[] {
  const { activity, sample } = data
  if (activity) {
    const recording = senderRecording(data)
    return activity.items.map((send) =>
      activityRowOf(send, { now, recording, flow: findFlow(data, send.flowId) }),
    )
  }
  return (sample?.activity ?? []).map((row) => ({
    ...row,
    key: `${row.t}-${row.who}`,
    flowName: findFlow(data, row.flow)?.name ?? '',
  }))
}

const Row = ({ row }: { row: ActivityRow }) => (
  <li className="col-span-full grid grid-cols-subgrid border-line-1 not-first:border-t">
    <Link
      to={ROUTES.flow(row.flow)}
      className="col-span-full -mx-2 grid min-h-15 grid-cols-subgrid items-center rounded-sm px-2 text-13 transition-colors duration-micro hover:bg-glass-1"
    >
      <span className="text-ink-3 tabular-nums">{row.t}</span>
      <Avatar size="sm" initials={row.ini} aria-hidden />
      <span className="min-w-0">
        <span className="block truncate">
          <span className="font-medium">{row.who}</span>
          <span className="text-ink-3"> · {row.flowName}</span>
        </span>
        <span className="flex items-center justify-between gap-2 text-12 text-ink-3">
          {row.step}
          <Badge tone={row.tone}>{row.result}</Badge>
        </span>
      </span>
    </Link>
  </li>
)
