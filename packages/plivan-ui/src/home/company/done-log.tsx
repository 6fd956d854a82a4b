import { Button } from '../../kit/buttons/button.tsx'
import { PressGuard } from '../../kit/layers/press-guard.tsx'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon, isIconName } from '../../kit/look/icon.tsx'
import { TileIcon } from '../../kit/tiles/tile-icon.tsx'
import { useServerNow } from '../../kit/watch/now.ts'
import { cn } from '../../lib/cn.ts'
import { monthDay, startOfDay } from '../../lib/dates.ts'
import { clockTime } from '../../lib/format-time.ts'
import { MINUTE } from '../../lib/times.ts'
import type { Autonomy } from '../../suggestions/entry/autonomy.ts'
import { COMPANY_COPY } from './company-copy.ts'
import { HOME_CARD_CLASS, HomeSectionHead } from './home-parts.tsx'

const COPY = COMPANY_COPY.log

type Entry = Autonomy['log'][number]

interface DoneLogProps {
  log: readonly Entry[]
  meta: string
  onReceipt: (entry: Entry) => void
  onUndo: (entry: Entry) => void
  /** The ids of the changes that are being undone. */
  busy: ReadonlySet<string>
}

/** The log of changes made for the shop, with an undo for each change. */
export function DoneLog({ log, meta, onReceipt, onUndo, busy }: DoneLogProps) {
  const now = useServerNow()
  if (log.length === 0) return null
  return (
    <section>
      <HomeSectionHead title={COPY.title}>
        <span className="text-13 text-ink-3">{meta}</span>
      </HomeSectionHead>
      {/* A new entry moves all others down, so that a press on Undo could hit the wrong one. */}
      <PressGuard meaning={log[0]?.id}>
        <ul className={cn(HOME_CARD_CLASS, 'py-1.5')}>
          {log.map((entry) => (
            <li key={entry.id} className="flex min-w-0 items-center gap-3 px-5 py-2">
              <span className="w-16 shrink-0 text-13 text-ink-3 tabular-nums">
                {timeOf(entry, now)}
              </span>
              <TileIcon size={32}>
                <Icon name={isIconName(entry.ico) ? entry.ico : 'circle'} />
              </TileIcon>
              <span className={cn('min-w-0 flex-1', entry.undone && 'text-ink-3')}>
                <span className="block truncate text-14 font-medium" title={entry.text}>
                  {entry.text}
                </span>
                <span className="block truncate text-12 text-ink-3">{entry.sub}</span>
              </span>
              {entry.undone ? (
                <Badge>{COPY.undone}</Badge>
              ) : (
                <span className="flex shrink-0 items-center gap-4">
                  <Button variant="link" size="sm" onClick={() => onReceipt(entry)}>
                    {COPY.whatChanged}
                  </Button>
                  <Button
                    variant="link"
                    size="sm"
                    disabled={busy.has(entry.id)}
                    onClick={() => onUndo(entry)}
                  >
                    {COPY.undo}
                  </Button>
                </span>
              )}
            </li>
          ))}
        </ul>
      </PressGuard>
    </section>
  )
}

const JUST_NOW_MS = 2 * MINUTE

/** "Just now", "7:02", "Nov 11" */
function timeOf({ at, time }: Pick<Entry, 'at' | 'time'>, now: number) {
  const date = new Date(at ?? '')
  if (Number.isNaN(date.getTime())) return time
  if (now - date.getTime() < JUST_NOW_MS) return COPY.justNow
  return date < startOfDay(new Date(now)) ? monthDay(date) : clockTime(date.getTime())
}
