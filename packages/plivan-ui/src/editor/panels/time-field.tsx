import { type KeyboardEvent, useState } from 'react'
import { Input } from '../../kit/fields/input.tsx'
import { tenths } from '../../kit/player/clips.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'

/** In seconds. */
const STEP = 0.1
const STEP_SHIFT = 1

interface TimeFieldProps {
  edge: string
  label: string
  /** In seconds. */
  value: number
  invalid: boolean
  describedBy: string
  /** Called with the entered time in seconds, or null if it cannot be read. */
  onTime: (seconds: number | null, stepped: boolean) => void
  /** Called when the operator leaves the field. */
  onDone: () => void
}

/** A time field that applies its value on Enter or blur. The arrow keys step it. */
export function TimeField({
  edge,
  label,
  value,
  invalid,
  describedBy,
  onTime,
  onDone,
}: TimeFieldProps) {
  const [typed, setTyped] = useState<string | null>(null)
  const written = TEXT_EDITOR_COPY.seconds(value)

  function take() {
    setTyped(null)
    const text = typed?.trim()
    if (text !== undefined && text !== written) onTime(readTime(text), false)
  }

  function onKeyDown(event: KeyboardEvent) {
    const { key, altKey, ctrlKey, metaKey, shiftKey } = event
    if (key === 'Enter') {
      event.preventDefault()
      return take()
    }
    const way = { ArrowUp: 1, ArrowDown: -1 }[key]
    if (!way || altKey || ctrlKey || metaKey) return
    event.preventDefault()
    const from = (typed === null ? null : readTime(typed)) ?? value
    setTyped(null)
    onTime(tenths(from + way * (shiftKey ? STEP_SHIFT : STEP)), true)
  }

  return (
    <Input
      fieldSize="sm"
      inputMode="decimal"
      data-edge={edge}
      aria-label={label}
      aria-invalid={invalid}
      aria-describedby={describedBy}
      value={typed ?? written}
      onChange={({ target }) => setTyped(target.value)}
      onKeyDown={onKeyDown}
      onBlur={() => {
        take()
        onDone()
      }}
      className="mr-1 w-16 tabular-nums"
    />
  )
}

/** "3.6", "3,6" or "1:03.6" in seconds, or null. */
function readTime(text: string) {
  const parts = text.trim().replace(',', '.').split(':')
  const isTime = parts.length <= 3 && parts.every((part) => /^\d*\.?\d+$|^\d+\.$/.test(part))
  return isTime ? parts.reduce((sum, part) => sum * 60 + Number(part), 0) : null
}
