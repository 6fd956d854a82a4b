import { type KeyboardEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { plural } from '../../lib/words.ts'
import { Button } from '../buttons/button.tsx'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Icon } from '../look/icon.tsx'
import { DateRangeDay } from './date-range-day.tsx'
import {
  addDays,
  addMonths,
  type DayRange,
  daysIn,
  daysSinceMonday,
  monthWords,
  rangeOf,
  rangeWords,
  sameMonth,
  weeksOf,
} from './days.ts'

type DateRangeMonthProps = { today: string; range?: DayRange; onUse: (range: DayRange) => void }

/**
 * The first press sets the start, the second the end. In between, the highlighted range follows the
 * pointer.
 */
export function DateRangeMonth({ today, range, onUse }: DateRangeMonthProps) {
  const grid = useRef<HTMLTableElement>(null)
  const [chosen, setChosen] = useState(range)
  const [start, setStart] = useState<string>()
  /** The arrow keys move from this day, and the calendar shows its month. */
  const [day, setDay] = useState(range?.to ?? today)
  const [pointed, setPointed] = useState(day)
  const band = start ? rangeOf(start, pointed) : chosen

  function press(pressed: string) {
    setDay(pressed)
    setPointed(pressed)
    setStart(start ? undefined : pressed)
    setChosen(rangeOf(start ?? pressed, pressed))
  }

  function go(to: string) {
    setDay(to < today ? to : today)
    setPointed(to < today ? to : today)
  }

  function onKeyDown(event: KeyboardEvent) {
    const to = dayByKey(day, event.key)
    if (!to) return
    event.preventDefault()
    flushSync(() => go(to))
    grid.current?.querySelector<HTMLElement>('[tabindex="0"]')?.focus()
  }

  return (
    <div className="w-81 border-l border-line-1 px-3.5 pt-3 pb-4">
      <div className="flex items-center">
        <h3 className="flex-1 text-14 font-semibold" aria-live="polite">
          {monthWords(day)}
        </h3>
        <Button
          size="icon-xs"
          variant="ghost"
          aria-label={PIECES_COPY.days.before}
          onClick={() => go(addMonths(day, -1))}
        >
          <Icon name="chevron-left" />
        </Button>
        <Button
          size="icon-xs"
          variant="ghost"
          aria-label={PIECES_COPY.days.next}
          disabled={sameMonth(day, today)}
          onClick={() => go(addMonths(day, 1))}
        >
          <Icon name="chevron-right" />
        </Button>
      </div>
      <table
        ref={grid}
        // Announces that the arrow keys move from day to day, which a plain table does not.
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-to-interactive-role
        role="grid"
        aria-label={monthWords(day)}
        onKeyDown={onKeyDown}
        // Otherwise the days that the pointer crosses on its way to the button would be chosen.
        onPointerLeave={() => setPointed(day)}
        className="mt-1 w-full table-fixed border-separate border-spacing-y-0.5 text-center text-13 tabular-nums"
      >
        <thead>
          <tr>
            {PIECES_COPY.days.weekdays.map((weekday) => (
              <th key={weekday} scope="col" className="h-7 text-11 font-medium text-ink-3">
                {weekday}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {weeksOf(day).map((week) => (
            <tr key={week[0]}>
              {week.map((each) => (
                <DateRangeDay
                  key={each}
                  day={each}
                  band={band}
                  today={each === today}
                  reached={each === day}
                  away={each > today || !sameMonth(each, day)}
                  onPress={() => press(each)}
                  onPoint={() => setPointed(each)}
                />
              ))}
            </tr>
          ))}
        </tbody>
      </table>
      <div className="mt-3 flex h-[30px] items-center justify-between gap-3 text-13 text-ink-2">
        {band && `${rangeWords(band)} · ${plural(daysIn(band), 'day')}`}
        <Button
          size="sm"
          variant="primary"
          disabled={!band}
          onClick={() => band && onUse(band)}
          className="ml-auto"
        >
          {PIECES_COPY.days.use}
        </Button>
      </div>
    </div>
  )
}

function dayByKey(day: string, key: string) {
  switch (key) {
    case 'ArrowLeft':
      return addDays(day, -1)
    case 'ArrowRight':
      return addDays(day, 1)
    case 'ArrowUp':
      return addDays(day, -7)
    case 'ArrowDown':
      return addDays(day, 7)
    case 'Home':
      return addDays(day, -daysSinceMonday(day))
    case 'End':
      return addDays(day, 6 - daysSinceMonday(day))
    case 'PageUp':
      return addMonths(day, -1)
    case 'PageDown':
      return addMonths(day, 1)
    default:
      return undefined
  }
}
