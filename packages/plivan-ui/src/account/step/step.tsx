import { type FormEvent, type KeyboardEvent, type ReactNode, useEffect, useId, useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { takesText } from '../../kit/watch/key-targets.ts'
import { AUTH_COPY } from '../auth-copy.ts'

interface StepProps {
  title: string
  body?: ReactNode
  /** A tile or pill above the title. */
  lead?: ReactNode
  onSubmit?: () => void
  /** Whether a request of the step is running, and the error of the last one. */
  state: { busy: boolean; error: string | null }
  children?: ReactNode
  /** The row of buttons at the bottom, usually `Acts`. */
  acts: ReactNode
  /** A secondary line below the buttons. */
  foot?: ReactNode
}

/** One screen of the sign-in window. Enter in any of its fields submits. */
export function Step({ title, body, lead, onSubmit, state, children, acts, foot }: StepProps) {
  const { busy, error } = state
  const form = useRef<HTMLFormElement>(null)
  const titleId = useId()
  const arrived = useRef(false)
  /** Whether the operator has moved to a field or kept typing since the step was submitted. */
  const goesOn = useRef(false)

  useEffect(() => {
    if (busy || !form.current) return
    // A late refusal must not take the focus from a field that the operator is correcting.
    const stays = goesOn.current && takesText(document.activeElement)
    if (!stays) focusWaiting(form.current, arrived.current)
    arrived.current = true
  }, [busy, error])

  function submit(event: FormEvent) {
    event.preventDefault()
    onSubmit?.()
    goesOn.current = false
  }

  /** Lets Enter submit from a chosen card and from the heading. Text fields do this natively. */
  function press({ key, target }: KeyboardEvent) {
    const submits = target instanceof Element && target.matches('h1, [role=radio]')
    if (key === 'Enter' && submits) {
      form.current?.querySelector<HTMLElement>('[type=submit]')?.click()
    }
  }

  return (
    <form
      ref={form}
      noValidate
      // Screen readers then announce the title together with the focused field.
      aria-labelledby={titleId}
      data-busy={busy || undefined}
      onSubmit={submit}
      className="group/step flex grow animate-page-in flex-col in-data-opening:animate-none"
    >
      <div
        role="presentation"
        className="contents"
        onKeyDown={press}
        onFocus={() => (goesOn.current = true)}
        onInput={() => (goesOn.current = true)}
      >
        {lead && <div className="mb-4 flex">{lead}</div>}
        <h1 id={titleId} tabIndex={-1} className="text-24 font-semibold outline-none">
          {title}
        </h1>
        {body && <p className="mt-1 text-14 text-pretty text-ink-2">{body}</p>}
        <div className="mt-5 flex flex-col gap-3.5">{children}</div>
        <div className="mt-auto pt-5">{acts}</div>
        <div className="mt-3.5 min-h-4 text-12 text-ink-3">{foot}</div>
      </div>
    </form>
  )
}

/** Focuses the field to fill in next, or the heading if there is none. */
function focusWaiting(form: HTMLFormElement, arrived: boolean) {
  const find = (selector: string) => form.querySelector<HTMLElement>(selector)
  const held = document.activeElement
  const refused = find('[aria-invalid=true]')
  const waiting = find('[data-arrival]')
  if (arrived && refused) {
    if (!held?.matches('[aria-invalid=true]')) refused.focus()
  } else if (!form.contains(held) || held?.matches('h1')) {
    const next = waiting ?? refused ?? find('h1')
    next?.focus()
  }
}

interface ActsProps {
  back?: () => void
  /** Another control, such as the button that resends a code. */
  extra?: ReactNode
  count?: { index: number; total: number } | null
  children: ReactNode
}

export const Acts = ({ back, extra, count, children }: ActsProps) => (
  <div className="flex items-center justify-between gap-3">
    {back ? (
      <Button type="button" variant="ghost" size="lg" className="-ml-4 px-4" onClick={back}>
        <Icon name="arrow-left" />
        {AUTH_COPY.back}
      </Button>
    ) : (
      <span />
    )}
    <div className="flex min-w-0 items-center gap-3.5">
      {extra}
      {count && (
        <span className="text-13 whitespace-nowrap text-ink-3 tabular-nums">
          {AUTH_COPY.step(count.index, count.total)}
        </span>
      )}
      {children}
    </div>
  </div>
)

interface NextButtonProps {
  children: ReactNode
  disabled?: boolean
  /** Marks the button as disabled but keeps it working, so that a press says what is missing. */
  ariaDisabled?: boolean
}

export const NextButton = ({ children, disabled, ariaDisabled }: NextButtonProps) => (
  <Button
    type="submit"
    variant="primary"
    size="lg"
    disabled={disabled}
    aria-disabled={ariaDisabled}
    className="min-w-0 aria-disabled:pointer-events-auto"
  >
    <span className="truncate">{children}</span>
    {/* The spinner is delayed, since most answers arrive sooner. */}
    <span className="grid *:transition-opacity *:[grid-area:1/1] group-data-busy/step:*:delay-300">
      <Icon name="arrow-right" className="group-data-busy/step:opacity-0" />
      <Spinner tone="current" className="hidden group-data-busy/step:block starting:opacity-0" />
    </span>
  </Button>
)
