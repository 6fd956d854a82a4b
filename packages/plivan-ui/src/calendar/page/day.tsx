import { Tooltip, TooltipContent, TooltipTrigger } from '../../kit/layers/tooltip.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { toneSoftClass, toneTextClass } from '../../kit/look/tones.ts'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { cn } from '../../lib/cn.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import type { CalendarItem } from '../month/calendar-item.ts'
import type { CampaignBar, DayCell } from '../month/calendar-month.ts'
import { formatCalendarDate } from '../month/dates.ts'
import { calendarIcon, calendarTone, itemHint } from '../month/item-look.ts'

interface DayProps {
  cell: DayCell
  isReading: boolean
  /** The id of the campaign under the pointer. */
  lit: string | null
  onLight: (campaignId: string | null) => void
  onOpen: (itemId: string) => void
  onPickDay?: ((cell: DayCell) => void) | undefined
  onOpenCampaign: (bar: CampaignBar) => void
}

export function Day({
  cell,
  isReading,
  lit,
  onLight,
  onOpen,
  onPickDay,
  onOpenCampaign,
}: DayProps) {
  const { key, day, other, today, past, items, bars } = cell
  const newSend = CALENDAR_COPY.month.newSendOn(formatCalendarDate(key))
  return (
    <div
      data-slot="calendar-day"
      data-day={key}
      className={cn(
        'relative min-w-0 border-t border-line-1 pt-2 pb-2.5 not-nth-[7n+1]:border-l',
        // The width of the day's left border, which is part of the length of a campaign's line.
        '[--edge:0px] not-nth-[7n+1]:[--edge:1px]',
        today && 'bg-glass-1',
      )}
    >
      {onPickDay && !past && (
        <button
          type="button"
          aria-label={newSend}
          onClick={() => onPickDay(cell)}
          className="group/pick absolute inset-0 flex items-start justify-end p-2 -outline-offset-2 hover:bg-glass-1"
        >
          <Icon
            name="plus"
            size={14}
            className="text-ink-3 opacity-0 group-hover/pick:opacity-100 group-focus-visible/pick:opacity-100"
          />
        </button>
      )}
      <div className="pointer-events-none relative">
        <span
          className={cn(
            'mb-1.5 ml-2.5 block h-5 w-fit text-12 leading-5 tabular-nums',
            other ? 'text-ink-4' : 'text-ink-2',
            today && 'ml-1.5 min-w-5 rounded-pill bg-accent text-center font-semibold text-white',
          )}
        >
          {day}
        </span>
        {bars.map(({ lane, bar }) =>
          // The labelled piece draws the line for the whole week. The days after it only reserve
          // the space.
          bar?.labelled ? (
            <Bar
              key={lane}
              bar={bar}
              quiet={other}
              lit={lit === bar.campaignId}
              onLight={onLight}
              onOpen={onOpenCampaign}
            />
          ) : (
            <span key={lane} className="block h-[17px]" />
          ),
        )}
        {isReading && <Skeleton className="mx-2.5 h-2.5 rounded-pill" />}
        <div className="mt-1 flex flex-col gap-1 px-1.5">
          {items.map((item) => (
            <DayItem key={item.id} item={item} past={past || other} onOpen={onOpen} />
          ))}
        </div>
      </div>
    </div>
  )
}

interface BarProps {
  bar: CampaignBar
  /** True for days of the previous or next month. */
  quiet: boolean
  lit: boolean
  onLight: (campaignId: string | null) => void
  onOpen: (bar: CampaignBar) => void
}

/** A campaign's line through one week, labelled with the campaign's name. */
const Bar = ({ bar, quiet, lit, onLight, onOpen }: BarProps) => (
  <Tooltip>
    <TooltipTrigger asChild>
      <button
        type="button"
        aria-label={bar.hint}
        data-start={bar.start || undefined}
        data-end={bar.end || undefined}
        onPointerEnter={() => onLight(bar.campaignId)}
        onPointerLeave={() => onLight(null)}
        onClick={() => onOpen(bar)}
        style={{ width: `calc(${bar.days} * (100% + var(--edge)) - var(--edge))` }}
        className={cn(
          'pointer-events-auto relative z-1 flex h-[17px] items-center gap-2 pl-2.5 -outline-offset-2',
          bar.end && 'pr-2.5',
        )}
      >
        {bar.start && <span className="size-1.5 shrink-0 rounded-pill bg-blue" />}
        <span
          className={cn(
            'min-w-0 truncate text-11 font-medium',
            quiet ? 'text-ink-4' : 'text-ink-2',
          )}
        >
          {bar.name}
        </span>
        <span
          className={cn(
            'h-[3px] min-w-3 flex-1 rounded-l-pill transition-colors duration-micro',
            lit ? 'bg-blue' : quiet ? 'bg-blue/25' : 'bg-blue/45',
            bar.end && 'rounded-r-pill',
          )}
        />
      </button>
    </TooltipTrigger>
    <TooltipContent>{bar.hint}</TooltipContent>
  </Tooltip>
)

interface DayItemProps {
  item: CalendarItem
  past: boolean
  onOpen: (itemId: string) => void
}

const DayItem = ({ item, past, onOpen }: DayItemProps) => (
  <button
    type="button"
    title={itemHint(item)}
    data-kind={item.kind}
    data-status={item.status}
    data-past={past || undefined}
    onClick={() => onOpen(item.id)}
    className={cn(
      'pointer-events-auto flex h-[22px] w-full min-w-0 items-center gap-1.5 rounded-6 px-1.5 text-left text-12',
      past ? 'hover:bg-glass-1' : toneSoftClass(calendarTone(item)),
    )}
  >
    <Icon name={calendarIcon(item)} size={14} className={toneTextClass(calendarTone(item))} />
    <span className={cn('truncate', past ? 'text-ink-3' : 'text-ink-1')}>{item.title}</span>
  </button>
)
