import { cn } from '../../lib/cn.ts'
import { type DayRange, dayWords } from './days.ts'

type DateRangeDayProps = {
  day: string
  band: DayRange | undefined
  today: boolean
  /** Whether Tab focuses this day. True for one day of the month. */
  reached: boolean
  /** Whether the day is in another month or in the future, and so cannot be selected. */
  away: boolean
  onPress: () => void
  onPoint: () => void
}

export function DateRangeDay({
  day,
  band,
  today,
  reached,
  away,
  onPress,
  onPoint,
}: DateRangeDayProps) {
  const within = !away && band !== undefined && day >= band.from && day <= band.to
  const end = within && (day === band.from || day === band.to)
  return (
    <td
      aria-selected={within}
      className={cn(
        'p-0',
        within && 'bg-blue-tint',
        day === band?.from && 'rounded-l-sm',
        day === band?.to && 'rounded-r-sm',
      )}
    >
      <button
        type="button"
        aria-label={dayWords(day)}
        aria-current={today ? 'date' : undefined}
        tabIndex={reached ? 0 : -1}
        disabled={away}
        onClick={onPress}
        onPointerEnter={onPoint}
        className={cn(
          'size-8 rounded-sm disabled:text-ink-4 disabled:opacity-60',
          !away && !end && 'hover:bg-glass-2',
          today && !away && 'inset-ring inset-ring-line-4',
          end && 'bg-accent font-semibold text-white',
        )}
      >
        {Number(day.slice(8))}
      </button>
    </td>
  )
}
