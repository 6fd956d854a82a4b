import { type ComponentProps, useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { cn } from '../../lib/cn.ts'
import type { StepLineData } from './turn-lines.ts'

type StepLinesProps = ComponentProps<'ol'> & { lines: readonly StepLineData[] }

/** The agent's steps, one per line. */
export const StepLines = ({ lines, className, ...rest }: StepLinesProps) =>
  lines.length > 0 && (
    <ol className={cn('flex flex-col gap-1.5', className)} {...rest}>
      {lines.map((line) => (
        <StepLine key={line.key} line={line} />
      ))}
    </ol>
  )

function StepLine({ line }: { line: StepLineData }) {
  const { state, words, hint, detail } = line
  const [isOpen, setOpen] = useState(false)
  const text = (
    <>
      <Mark line={line} />
      <span className="min-w-0">
        {words}
        {hint && (
          <span className={cn(state === 'waiting' && 'text-amber-text')}>{` · ${hint}`}</span>
        )}
      </span>
    </>
  )
  return (
    <li
      aria-current={state === 'done' ? undefined : 'step'}
      className={cn(state === 'done' ? 'text-13 text-ink-3' : 'text-14 text-ink-1')}
    >
      {detail.length === 0 ? (
        <span className="flex items-center gap-2">{text}</span>
      ) : (
        <button
          type="button"
          aria-expanded={isOpen}
          onClick={() => setOpen(!isOpen)}
          className="flex items-center gap-2 rounded-4 text-left hover:text-ink-1"
        >
          {text}
          <Icon
            name="chevron-right"
            size={12}
            className={cn('shrink-0 transition-transform duration-micro', isOpen && 'rotate-90')}
          />
        </button>
      )}
      {isOpen && (
        <ul className="mt-1 ml-6 flex flex-col gap-0.5 text-12 text-ink-3">
          {detail.map((told, place) => (
            // Lines may repeat, so their text cannot be the key.
            <li key={place}>{told}</li>
          ))}
        </ul>
      )}
    </li>
  )
}

function Mark({ line: { state, icon } }: { line: StepLineData }) {
  if (state === 'current') return <Spinner />
  return state === 'waiting' ? (
    <Icon name="help" size={16} className="shrink-0 text-amber-text" />
  ) : (
    <Icon name={icon} size={14} className="mx-px shrink-0" />
  )
}
