import { type ReactElement, useState } from 'react'
import { cn } from '../../lib/cn.ts'
import { PIECES_COPY } from '../copy/pieces-copy.ts'
import { Popover, PopoverContent, PopoverTrigger } from '../layers/popover.tsx'
import { Icon } from '../look/icon.tsx'
import { DateRangeMonth } from './date-range-month.tsx'
import type { DayRange } from './days.ts'

export interface DatePreset {
  value: string
  label: string
  /** How many items match the preset. */
  count?: number
}

type DateRangeProps = {
  /** The accessible name, which says what the dates are for. */
  label: string
  presets: readonly DatePreset[]
  /** A preset's value, or a range of days chosen in the calendar. */
  value: string | DayRange
  onChange: (value: string | DayRange) => void
  /** The last day that can be chosen. Without it, only the presets are offered. */
  today?: string
  defaultOpen?: boolean
  /** The button that opens the popover. */
  children: ReactElement
}

/** A preset applies immediately, a range from the calendar when its button is pressed. */
export function DateRange({
  label,
  presets,
  value,
  onChange,
  today,
  defaultOpen = false,
  children,
}: DateRangeProps) {
  const [open, setOpen] = useState(defaultOpen)
  const pick = (picked: string | DayRange) => {
    setOpen(false)
    onChange(picked)
  }
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>{children}</PopoverTrigger>
      <PopoverContent
        align="start"
        sideOffset={4}
        padding="none"
        surface="raised"
        aria-label={label}
      >
        <Choice presets={presets} value={value} today={today} onPick={pick} />
      </PopoverContent>
    </Popover>
  )
}

type ChoiceProps = Pick<DateRangeProps, 'presets' | 'value' | 'today'> & {
  onPick: DateRangeProps['onChange']
}

/** Mounted only while the popover is open, so each opening starts from the current value. */
function Choice({ presets, value, today, onPick }: ChoiceProps) {
  const chosen = typeof value === 'string' ? undefined : value
  const [choosing, setChoosing] = useState(chosen !== undefined)
  return (
    <div className="flex">
      <div className="flex min-w-37 flex-col p-[5px]">
        {presets.map((preset) => (
          <PresetRow
            key={preset.value}
            {...preset}
            on={!choosing && preset.value === value}
            onPress={() => onPick(preset.value)}
          />
        ))}
        {today && (
          <PresetRow
            label={PIECES_COPY.days.choose}
            on={choosing}
            onPress={() => setChoosing(true)}
          />
        )}
      </div>
      {today && choosing && <DateRangeMonth today={today} range={chosen} onUse={onPick} />}
    </div>
  )
}

type PresetRowProps = Pick<DatePreset, 'label' | 'count'> & { on: boolean; onPress: () => void }

const PresetRow = ({ label, count, on, onPress }: PresetRowProps) => (
  <button
    type="button"
    aria-pressed={on}
    onClick={onPress}
    className={cn(
      'flex h-8 items-center gap-3 rounded-sm px-2.5 text-left text-13 -outline-offset-2 hover:bg-glass-2',
      on && 'bg-glass-2 font-medium',
    )}
  >
    <span className="flex-1 whitespace-nowrap">{label}</span>
    {count !== undefined && <span className="text-12 text-ink-3 tabular-nums">{count}</span>}
    {on && <Icon name="check" size={14} className="text-ink-3" />}
  </button>
)
