import { type ReactNode, useRef, useState } from 'react'
import { Button } from '../../../kit/buttons/button.tsx'
import { Input } from '../../../kit/fields/input.tsx'
import { Label } from '../../../kit/fields/label.tsx'
import { Textarea } from '../../../kit/fields/textarea.tsx'
import {
  Popover,
  PopoverAnchor,
  PopoverContent,
  PopoverTrigger,
} from '../../../kit/layers/popover.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { cn } from '../../../lib/cn.ts'
import { campaigns } from '../../entry/campaigns.ts'
import type { PendingEntry } from '../../state/campaigns-state.ts'
import { PUBLISH_COPY } from '../publish-copy.ts'
import {
  type WordField as FieldName,
  waitsForWords,
  wordOf,
  type WordsState,
} from '../words/row-words.ts'
import { Flash } from './flash.tsx'
import { type IdeaLine, SuggestionsList } from './suggestions-list.tsx'

const COPY = PUBLISH_COPY.card

interface WordFieldProps {
  row: PendingEntry
  field: FieldName
  /** Whether the service can suggest alternatives. */
  hasIdeas: boolean
  /** The service's progress with the row's ad copy. */
  writing: WordsState | undefined
  /** The matching line of the best running ad in this ad set. */
  live?: IdeaLine['live']
  multiline?: boolean
  /** Shown next to the button for ideas. */
  action?: ReactNode
  /** Shown below the field. */
  remarks?: ReactNode
  className?: string
}

/**
 * A text field of an ad. The service fills it and suggests alternatives, but never overwrites what
 * the operator typed.
 */
export function WordField({
  row,
  field,
  hasIdeas,
  writing,
  live,
  multiline = false,
  action,
  remarks,
  className,
}: WordFieldProps) {
  const isWaiting = waitsForWords(writing, field)
  const [open, setOpen] = useState(false)
  const [taken, setTaken] = useState(0)
  const control = useRef<HTMLInputElement & HTMLTextAreaElement>(null)
  const trigger = useRef<HTMLButtonElement>(null)

  const id = `${row.id}-${field}`
  const label = COPY.fields[field]

  const write = (words: string) => campaigns().updatePending(row.id, field, words)
  function changeOpen(next: boolean) {
    setOpen(next)
    if (next && !writing) void campaigns().newSuggestions(row.id, field)
  }
  /**
   * Moves the focus immediately, because the operator may continue typing while the ideas fade out.
   */
  function leave(to: 'field' | 'trigger') {
    setOpen(false)
    if (to === 'trigger') return trigger.current?.focus()
    control.current?.focus()
    const end = control.current?.value.length ?? 0
    return control.current?.setSelectionRange(end, end)
  }

  const shared = {
    id,
    ref: control,
    value: isWaiting ? '' : wordOf(row, field),
    placeholder: isWaiting ? COPY.writing : undefined,
    onChange: ({ currentTarget }: { currentTarget: { value: string } }) =>
      write(currentTarget.value),
  }
  return (
    <Popover open={open} onOpenChange={changeOpen}>
      <PopoverAnchor asChild>
        <div className={cn('flex min-w-0 flex-col gap-1', className)}>
          <div className="flex h-5 items-center gap-2.5">
            <WordLabel field={id} label={label} writing={isWaiting} />
            {!isWaiting && (
              <span className="ml-auto flex items-center gap-2.5">
                {action}
                {hasIdeas && (
                  <PopoverTrigger asChild>
                    <Button
                      ref={trigger}
                      variant="ghost"
                      aria-label={COPY.ideasFor(label)}
                      className={quietAction}
                    >
                      <Icon name="sparkle" size={12} />
                      {COPY.ideas}
                    </Button>
                  </PopoverTrigger>
                )}
              </span>
            )}
          </div>
          <span className="relative flex">
            {multiline ? (
              <Textarea
                {...shared}
                rows={5}
                className="resize-none rounded-sm px-2.5 py-1.5 text-13 leading-[18px]"
              />
            ) : (
              <Input {...shared} fieldSize="sm" />
            )}
            {taken > 0 && <Flash key={taken} className="rounded-sm bg-blue-tint" />}
          </span>
          {remarks}
        </div>
      </PopoverAnchor>
      <PopoverContent
        align="start"
        sideOffset={6}
        width="trigger"
        padding="sm"
        className="min-w-64"
        aria-label={COPY.ideasFor(label)}
        onEscapeKeyDown={() => leave('field')}
      >
        <SuggestionsList
          field={field}
          label={label}
          live={live}
          writing={writing}
          current={wordOf(row, field)}
          onChoose={(line) => {
            write(line)
            setTaken((count) => count + 1)
            leave('field')
          }}
          onMore={() => void campaigns().newSuggestions(row.id, field)}
          onLeave={leave}
        />
      </PopoverContent>
    </Popover>
  )
}

interface WordLabelProps {
  /** The id of the labelled field. */
  field: string
  label: string
  writing: boolean
}

const WordLabel = ({ field, label, writing }: WordLabelProps) => (
  <>
    <Label htmlFor={field}>{label}</Label>
    {writing && (
      <span aria-hidden className="flex items-center gap-1 text-12 text-blue-text">
        <Spinner size="sm" />
        {COPY.writingMark}
      </span>
    )}
  </>
)

/** The style of a small button next to a label. */
export const quietAction =
  'h-5 gap-1 rounded-4 px-0 text-12 font-normal text-ink-3 hover:bg-transparent [&_svg]:size-3'
