import { useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Card } from '../../kit/layout/card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { toneFillClass } from '../../kit/look/tones.ts'
import { cn } from '../../lib/cn.ts'
import { CALENDAR_COPY } from '../calendar-copy.ts'
import {
  type CalendarMonth,
  type CampaignBar,
  type DayCell,
  withoutEmptyLanes,
} from '../month/calendar-month.ts'
import { LEGEND } from '../month/gates.ts'
import { Day } from './day.tsx'

const COPY = CALENDAR_COPY.month

interface MonthGridProps {
  month: CalendarMonth
  /** True while the campaigns are loading. */
  isReading: boolean
  canGo: { back: boolean; forward: boolean }
  onGo: (step: -1 | 0 | 1) => void
  onOpen: (itemId: string) => void
  /** Undefined if the operator cannot plan anything for a day. */
  onPickDay?: ((cell: DayCell) => void) | undefined
  onOpenCampaign: (bar: CampaignBar) => void
}

/** One month, with each campaign as a line across the days on which it runs. */
export function MonthGrid({ month, isReading, canGo, onGo, ...day }: MonthGridProps) {
  // The id of the campaign under the pointer. Its line is highlighted in every week.
  const [lit, setLit] = useState<string | null>(null)
  return (
    <Card className="overflow-hidden">
      <header className="flex items-center gap-1 px-2.5 py-3">
        <TurnButton step={-1} disabled={!canGo.back} onGo={onGo} />
        <h2 aria-live="polite" className="min-w-36 text-center text-16 font-semibold">
          {month.title}
        </h2>
        <TurnButton step={1} disabled={!canGo.forward} onGo={onGo} />
        <Button size="sm" className="ml-3" onClick={() => onGo(0)}>
          {COPY.today}
        </Button>
        <ul className="ml-auto flex gap-4 pr-3 @max-[940px]/page:hidden">
          {LEGEND.map(({ key, label, swatch }) => (
            <li key={key} className="flex items-center gap-1.5 text-12 text-ink-3">
              <span className={cn('h-2 w-3 rounded-2', toneFillClass(swatch))} />
              {label}
            </li>
          ))}
        </ul>
      </header>
      <div className="grid grid-cols-7 text-12 text-ink-3">
        {COPY.weekdays.map((weekday) => (
          <span key={weekday} className="px-2.5 pb-2">
            {weekday}
          </span>
        ))}
      </div>
      <div aria-busy={isReading} className="grid auto-rows-[minmax(99px,auto)] grid-cols-7">
        {withoutEmptyLanes(month.cells).map((cell) => (
          <Day
            key={cell.key}
            cell={cell}
            isReading={isReading}
            lit={lit}
            onLight={setLit}
            {...day}
          />
        ))}
      </div>
    </Card>
  )
}

interface TurnButtonProps {
  step: -1 | 1
  disabled: boolean
  onGo: MonthGridProps['onGo']
}

function TurnButton({ step, disabled, onGo }: TurnButtonProps) {
  const label = step < 0 ? COPY.previous : COPY.next
  return (
    <Button
      variant="ghost"
      size="icon-sm"
      title={label}
      aria-label={label}
      disabled={disabled}
      onClick={() => onGo(step)}
    >
      <Icon name={step < 0 ? 'chevron-left' : 'chevron-right'} />
    </Button>
  )
}
