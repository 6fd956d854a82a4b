import { type ComponentProps, type KeyboardEvent, useId } from 'react'
import { cn } from '../../lib/cn.ts'
import { Button } from '../buttons/button.tsx'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { useOwnEscape } from '../layers/take-escape.ts'
import { Icon } from '../look/icon.tsx'
import { Spinner } from '../progress/spinner.tsx'
import { charactersLeft } from './characters-left.ts'

const COPY = MEDIA_COPY.note

type NoteComposerProps = Omit<ComponentProps<'textarea'>, 'value' | 'onChange'> & {
  'aria-label': string
  value: string
  onValueChange: (value: string) => void
  onSend: () => void
  /** Called on Escape. The text is kept. */
  onLeave: () => void
  /** Says what sending does. Shown while the field is empty. */
  hint?: string
  sending?: boolean
  /** The error after a failed attempt to send. The text is kept. */
  failure?: string | null
}

/** A text field with its send button. */
export function NoteComposer({
  value,
  onValueChange,
  onSend,
  onLeave,
  hint,
  sending = false,
  failure,
  disabled = false,
  rows = 1,
  maxLength,
  className,
  ...rest
}: NoteComposerProps) {
  const lineId = useId()
  const isEmpty = value.trim() === ''
  const takeFocus = useOwnEscape(!sending, onLeave)

  function sendOnEnter(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.shiftKey || event.nativeEvent.isComposing) return
    event.preventDefault()
    if (!isEmpty && !sending && !event.repeat) onSend()
  }

  return (
    <div
      data-slot="note-composer"
      className={cn(
        'rounded-md bg-field inset-shadow-field transition-shadow duration-micro has-[textarea:disabled]:opacity-40',
        'has-[textarea:focus]:ring-4 has-[textarea:focus]:inset-shadow-field-focus has-[textarea:focus]:ring-blue-tint',
        failure && 'inset-shadow-[0_0_0_1.5px_var(--color-red)] has-[textarea:focus]:ring-red-tint',
        className,
      )}
    >
      <textarea
        value={value}
        disabled={disabled}
        readOnly={sending}
        maxLength={maxLength}
        aria-describedby={lineId}
        aria-invalid={Boolean(failure)}
        onChange={(event) => onValueChange(event.target.value)}
        onKeyDown={sendOnEnter}
        {...takeFocus}
        // `field-sizing` ignores the `rows` attribute, so the minimum height is set here.
        style={{ minHeight: 10 + 20 * rows }}
        className="block field-sizing-content max-h-40 w-full resize-none bg-transparent px-3 pt-2.5 text-14 text-ink-1 outline-none placeholder:text-ink-4"
        {...rest}
      />
      <div className="flex items-center gap-3 pt-1.5 pr-3 pb-2 pl-3">
        <span
          id={lineId}
          role={failure ? 'alert' : undefined}
          className={cn('min-w-0 flex-1 text-12', failure ? 'text-red-text' : 'text-ink-3')}
        >
          {failure ?? charactersLeft(value, maxLength) ?? (isEmpty ? hint : COPY.keys)}
        </span>
        <Button
          variant={isEmpty ? 'secondary' : 'primary'}
          size="icon-sm"
          aria-label={failure ? COPY.again : COPY.send}
          disabled={isEmpty || disabled}
          aria-disabled={sending}
          onClick={onSend}
          className="rounded-pill"
        >
          {sending ? (
            <Spinner size="sm" tone="current" />
          ) : (
            <Icon name={failure ? 'refresh' : 'arrow-up'} />
          )}
        </Button>
      </div>
    </div>
  )
}
