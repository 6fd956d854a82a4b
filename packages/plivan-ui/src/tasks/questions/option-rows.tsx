import type { QuestionItem } from '@plivan/contract/records/message.ts'
import { type KeyboardEvent, useRef, useState } from 'react'
import { flushSync } from 'react-dom'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { nextPlace } from '../../kit/watch/next-place.ts'
import { OptionRow } from './option-row.tsx'
import { QUESTION_COPY as COPY } from './question-copy.ts'
import { shownOptions } from './step-rules.ts'

interface OptionRowsProps {
  step: QuestionItem
  chosen: readonly string[]
  disabled: boolean
  onPick: (optionId: string) => void
  onContinue: () => void
}

/**
 * The options of a step. The arrow keys move between them, and also choose the option if only one
 * may be chosen.
 */
export function OptionRows({ step, chosen, disabled, onPick, onContinue }: OptionRowsProps) {
  const { id: stepId, text, options, multiSelect } = step
  const list = useRef<HTMLDivElement>(null)
  const [open, setOpen] = useState(false)
  const [focused, setFocused] = useState<string>()
  const { shown, more } = shownOptions(options, open, chosen)
  const entry = shown.find(({ id }) => id === focused) ?? shown.find(({ id }) => isChosen(id))
  const tabStop = (entry ?? shown[0])?.id

  function isChosen(id: string) {
    return chosen.includes(id)
  }

  const focusRow = (place: number) =>
    list.current?.querySelectorAll<HTMLElement>('[data-option]')[place]?.focus()

  function showMore() {
    flushSync(() => setOpen(true))
    // The pressed button has disappeared, so the focus moves to the first row that it revealed.
    focusRow(shown.length)
  }

  function onKeyDown(event: KeyboardEvent<HTMLElement>, place: number) {
    const id = shown[place]?.id
    if (event.key === 'Enter') {
      if (event.nativeEvent.isComposing || id === undefined) return
      event.preventDefault()
      if (event.repeat) return
      if (multiSelect || isChosen(id)) onContinue()
      else onPick(id)
      return
    }
    const next = nextPlace(event.key, place, shown.length)
    const target = next !== undefined && shown[next]
    if (!target) return
    event.preventDefault()
    focusRow(next)
    if (!multiSelect) onPick(target.id)
  }

  return (
    <div
      ref={list}
      role={multiSelect ? 'group' : 'radiogroup'}
      aria-label={text}
      className="-mx-2.5 flex flex-col gap-0.5"
    >
      {shown.map((option, place) => (
        <OptionRow
          key={option.id}
          option={option}
          n={place + 1}
          questionId={stepId}
          toggle={multiSelect}
          selected={isChosen(option.id)}
          shortcut={place < 9}
          disabled={disabled}
          tabIndex={option.id === tabStop ? 0 : -1}
          onFocus={() => setFocused(option.id)}
          onClick={() => onPick(option.id)}
          onKeyDown={(event) => onKeyDown(event, place)}
        />
      ))}
      {more.length > 0 && (
        <Button size="sm" variant="ghost" className="self-start" onClick={showMore}>
          <Icon name="chevron-down" />
          {COPY.more(more.length)}
        </Button>
      )}
    </div>
  )
}
