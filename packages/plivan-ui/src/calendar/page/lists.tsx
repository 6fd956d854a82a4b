import { FEATURE_LATER } from '../../core/feature-later.ts'
import { Card, CardContent, CardHeader, CardTitle } from '../../kit/layout/card.tsx'
import { EmptyState } from '../../kit/layout/empty-state.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { ListRow } from '../../kit/tables/row.tsx'
import { AiNote, Note } from '../../kit/text/note.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { cn } from '../../lib/cn.ts'
import { CALENDAR_COPY, calendarCopy } from '../calendar-copy.ts'
import { badgeTone, iconName, type ItemBadge, tileTone } from '../month/item-look.ts'
import type { BestTimeRow, SendRow, UpcomingRow } from '../month/rows.ts'

interface ListProps<Row> {
  rows: readonly Row[]
  meta: string
  onOpen: (itemId: string) => void
}

const ListHead = ({ title, meta }: { title: string; meta: string }) => (
  <CardHeader className="items-baseline">
    <CardTitle>{title}</CardTitle>
    <span className="text-13 text-ink-3">{meta}</span>
  </CardHeader>
)

const StatusBadge = ({ badge }: { badge: ItemBadge | null }) =>
  badge && <Badge tone={badgeTone(badge.tone)}>{badge.label}</Badge>

export function UpcomingList({ rows, meta, onOpen }: ListProps<UpcomingRow>) {
  const { title, empty, emptyDescription, emptyDescriptionWithSends } = CALENDAR_COPY.list
  const canAdd = FEATURE_LATER.scheduleSend || FEATURE_LATER.postToSocial
  return (
    <Card>
      <ListHead title={title} meta={meta} />
      <CardContent>
        {rows.length === 0 && (
          <EmptyState
            size="compact"
            icon={<Icon name="calendar" />}
            title={empty}
            description={canAdd ? emptyDescriptionWithSends : emptyDescription}
          />
        )}
        {rows.map(({ item, day, sub, tone, ico, badge }) => (
          <ListRow
            key={item.id}
            className="min-h-14"
            leading={
              <>
                <span className="w-24 shrink-0 leading-tight">
                  <span className="block font-semibold">{day}</span>
                  <span className="block truncate text-12 text-ink-3">{sub}</span>
                </span>
                <TileIcon size={32} tone={tileTone(tone)}>
                  <Icon name={iconName(ico)} />
                </TileIcon>
              </>
            }
            title={item.title}
            sub={item.sub}
            right={<StatusBadge badge={badge} />}
            onSelect={() => onOpen(item.id)}
          />
        ))}
      </CardContent>
    </Card>
  )
}

export const Sends = ({ rows, meta, onOpen }: ListProps<SendRow>) => (
  <Card>
    <ListHead title={CALENDAR_COPY.sends.title} meta={meta} />
    <CardContent>
      {rows.length === 0 && <Note>{CALENDAR_COPY.sends.empty}</Note>}
      {rows.map(({ item, ico, sub, result, badge }) => (
        <ListRow
          key={item.id}
          leading={
            <TileIcon size={32} tone="cyan">
              <Icon name={iconName(ico, 'mail')} />
            </TileIcon>
          }
          title={item.title}
          sub={
            <>
              {sub}
              {result && <span className="text-green-text"> · {result}</span>}
            </>
          }
          right={<StatusBadge badge={badge} />}
          onSelect={() => onOpen(item.id)}
        />
      ))}
    </CardContent>
  </Card>
)

export function BestTimes({ rows }: { rows: readonly BestTimeRow[] }) {
  const { title, meta, empty, best: bestWord, opened: openedWords } = CALENDAR_COPY.times
  return (
    <Card>
      <ListHead title={title} meta={meta} />
      <CardContent className="gap-3">
        {rows.length === 0 && <Note>{empty}</Note>}
        {rows.map(({ label, best, width, opened }) => (
          <div key={label} className="flex items-center gap-3 text-13">
            <span className="flex w-28 shrink-0 items-center gap-2">
              {label}
              {best && <Badge tone="violet">{bestWord}</Badge>}
            </span>
            <span className="h-1.5 min-w-0 flex-1 overflow-hidden rounded-pill bg-glass-2">
              <span
                className={cn('block h-full rounded-pill', best ? 'bg-violet' : 'bg-blue/60')}
                style={{ width: `${width}%` }}
              />
            </span>
            <span className="w-24 shrink-0 text-right text-ink-3 tabular-nums">
              {openedWords(opened)}
            </span>
          </div>
        ))}
        {rows.length > 0 && (
          <AiNote size="sm" className="mt-1">
            {calendarCopy.bestTimeNote}
          </AiNote>
        )}
      </CardContent>
    </Card>
  )
}
