import { type ClipboardEvent, type KeyboardEvent, useEffect, useRef, useState } from 'react'
import { fieldBaseClass } from '../../kit/fields/field-class.ts'
import { cn } from '../../lib/cn.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { CODE_LENGTH, digitsOf, fillFrom, typedInto } from './code-digits.ts'

const EMPTY = Array.from({ length: CODE_LENGTH }, () => '')

interface CodeInputProps {
  /** Called whenever a change leaves all boxes filled. */
  onComplete: (code: string) => void
  onChange?: (code: string) => void
  disabled?: boolean
  invalid?: boolean
}

/** Six boxes with one digit each. Changing the `key` clears them. */
export function CodeInput({ onComplete, onChange, disabled, invalid }: CodeInputProps) {
  const [boxes, setBoxes] = useState<readonly string[]>(EMPTY)
  const group = useRef<HTMLFieldSetElement>(null)
  const complete = boxes.every(Boolean)

  const focus = (at: number) => group.current?.querySelectorAll('input')[at]?.focus()
  useEffect(() => group.current?.querySelector('input')?.focus(), [])

  function change(next: readonly string[]) {
    setBoxes(next)
    const code = next.join('')
    onChange?.(code)
    return code
  }

  function fill(filled: ReturnType<typeof fillFrom>) {
    const code = change(filled.boxes)
    focus(filled.next)
    if (code.length === CODE_LENGTH) onComplete(code)
  }

  function type(at: number, value: string) {
    const digits = digitsOf(value)
    if (value === '') change(boxes.with(at, ''))
    // A non-digit typed next to the existing digit must not send the code again.
    else if (digits && digits !== boxes[at]) fill(typedInto(boxes, at, value))
  }

  function paste(at: number, event: ClipboardEvent) {
    event.preventDefault()
    const text = event.clipboardData.getData('text')
    if (digitsOf(text) && !disabled) fill(fillFrom(boxes, at, text))
  }

  function press(at: number, event: KeyboardEvent) {
    // The browser would also move the cursor in the next box, which ends the selection there.
    if (event.key === 'ArrowLeft' || event.key === 'ArrowRight') event.preventDefault()
    if (event.key === 'ArrowLeft') focus(at - 1)
    if (event.key === 'ArrowRight') focus(at + 1)
    if (event.key !== 'Backspace' || boxes[at] || at === 0) return
    event.preventDefault()
    change(boxes.with(at - 1, ''))
    focus(at - 1)
  }

  return (
    <fieldset
      ref={group}
      aria-label={AUTH_COPY.check.title}
      data-state={complete ? 'complete' : invalid ? 'invalid' : 'empty'}
      className="group/code flex min-w-0 gap-2"
    >
      {boxes.map((digit, at) => (
        <input
          key={at}
          value={digit}
          inputMode="numeric"
          pattern="[0-9]*"
          // Autofill may put the whole code into one box.
          maxLength={CODE_LENGTH}
          autoComplete={at === 0 ? 'one-time-code' : 'off'}
          aria-label={AUTH_COPY.check.digit(at + 1)}
          aria-invalid={invalid}
          // Disabled boxes would lose the focus.
          readOnly={disabled}
          onChange={(event) => type(at, event.target.value)}
          onPaste={(event) => paste(at, event)}
          onKeyDown={(event) => press(at, event)}
          onFocus={(event) => event.target.select()}
          className={cn(
            fieldBaseClass,
            'h-14 rounded-10 text-center text-22 font-semibold tabular-nums read-only:opacity-60',
            'group-data-[state=complete]/code:inset-shadow-[0_0_0_1.5px_var(--color-green)]',
          )}
        />
      ))}
    </fieldset>
  )
}
