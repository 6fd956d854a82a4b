import type { QuestionOption } from '@plivan/contract/records/message.ts'
import { type ComponentProps, useId } from 'react'
import { Badge } from '../../kit/look/badge.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { OptionPicture } from './option-picture.tsx'
import { QUESTION_COPY as COPY } from './question-copy.ts'

type OptionRowProps = ComponentProps<'button'> & {
  option: QuestionOption
  /** The number of the option, counted from 1. */
  n: number
  questionId: string
  /** Whether several options may be chosen together. */
  toggle?: boolean
  selected?: boolean
  /** Whether pressing the number's key picks the option. */
  shortcut?: boolean
}

export function OptionRow({
  option,
  n,
  questionId,
  toggle = false,
  selected = false,
  shortcut = false,
  className,
  ...rest
}: OptionRowProps) {
  const id = useId()
  const { description } = option
  return (
    <button
      type="button"
      data-slot="option-row"
      data-option={option.id}
      data-question={questionId}
      data-number={n}
      role={toggle ? 'checkbox' : 'radio'}
      aria-checked={selected}
      aria-labelledby={`${id}-label`}
      aria-describedby={description ? `${id}-more` : undefined}
      title={shortcut ? COPY.press(n) : undefined}
      className={cn(
        'flex min-h-11 w-full min-w-0 items-center gap-3 rounded-md px-2.5 py-2 text-left transition-[background-color,box-shadow] duration-micro disabled:opacity-40',
        selected ? 'bg-blue-tint inset-shadow-ring-select' : 'hover:bg-glass-1',
        className,
      )}
      {...rest}
    >
      <OptionNumber n={n} selected={selected} />
      <OptionPicture option={option} />
      <span className="min-w-0 flex-1">
        <OptionLabel option={option} id={`${id}-label`} />
        {description && (
          <span id={`${id}-more`} className="block truncate text-12 text-ink-3">
            {description}
          </span>
        )}
      </span>
      {selected && <Icon name="check" size={14} className="mx-1 text-blue-text" />}
    </button>
  )
}

const OptionNumber = ({ n, selected }: { n: number; selected: boolean }) => (
  <span
    aria-hidden
    className={cn(
      'flex size-6 shrink-0 items-center justify-center rounded-7 text-12 font-semibold tabular-nums',
      selected ? 'bg-accent text-white' : 'bg-glass-2 text-ink-3',
    )}
  >
    {n}
  </span>
)

const OptionLabel = ({ option, id }: { option: QuestionOption; id: string }) => (
  <span className="flex min-w-0 items-center gap-2">
    <span id={id} className="truncate text-14 font-medium text-ink-1">
      {option.label}
    </span>
    {option.recommended && <Badge tone="purple">{COPY.recommended}</Badge>}
  </span>
)
