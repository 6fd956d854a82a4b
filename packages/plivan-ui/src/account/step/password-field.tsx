import { PASSWORD_MIN_LENGTH } from '@plivan/contract/records/account.ts'
import { type ReactNode, type Ref, useId, useLayoutEffect, useState } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { InputGroup } from '../../kit/fields/input-group.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { Label } from '../../kit/fields/label.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { AUTH_COPY } from '../auth-copy.ts'
import { ErrorLine } from './parts.tsx'

interface PasswordFieldProps {
  ref?: Ref<HTMLInputElement>
  label: string
  /** A control at the other end of the label's line. */
  labelExtra?: ReactNode
  value: string
  onChange: (password: string) => void
  placeholder?: string
  autoComplete: 'new-password' | 'current-password'
  /** Focuses the field when the step appears. */
  arrival?: boolean
  error: string | null
}

export function PasswordField({
  ref,
  label,
  labelExtra,
  value,
  onChange,
  placeholder,
  autoComplete,
  arrival,
  error,
}: PasswordFieldProps) {
  const id = useId()
  const [shown, setShown] = useState(false)
  const lineId = `${id}-line`

  useLayoutEffect(
    () => () => {
      const field = document.activeElement
      // A company address removes this field. The heading is then focused, where Enter still
      // submits and letters do nothing.
      if (field instanceof HTMLInputElement && field.id === id)
        field.form?.querySelector('h1')?.focus()
    },
    [id],
  )

  return (
    <div className="relative flex flex-col gap-1.5">
      <Label htmlFor={id}>{label}</Label>
      <InputGroup
        action={
          <Button
            type="button"
            variant="ghost"
            size="icon-sm"
            aria-label={shown ? AUTH_COPY.password.hide : AUTH_COPY.password.show}
            aria-pressed={shown}
            aria-controls={id}
            className="mr-0.5 aria-pressed:text-blue-text [&_svg]:size-4.5"
            onClick={() => setShown(!shown)}
          >
            <Icon name="eye" />
          </Button>
        }
      >
        <Input
          ref={ref}
          id={id}
          fieldSize="lg"
          type={shown ? 'text' : 'password'}
          className={cn(!shown && value !== '' && 'tracking-[2.2px]')}
          spellCheck={false}
          autoComplete={autoComplete}
          data-arrival={arrival || undefined}
          placeholder={placeholder}
          value={value}
          onChange={(event) => onChange(event.target.value)}
          aria-invalid={error !== null}
          aria-describedby={lineId}
        />
      </InputGroup>
      {/* Placed after the field, so that Tab moves from the email to the password. */}
      <div className="absolute top-0 right-0 text-13">{labelExtra}</div>
      <div id={lineId}>
        {error ? (
          <ErrorLine message={error} />
        ) : (
          autoComplete === 'new-password' && <Rule met={value.length >= PASSWORD_MIN_LENGTH} />
        )}
      </div>
    </div>
  )
}

const Rule = ({ met }: { met: boolean }) => (
  <p
    data-state={met ? 'ok' : 'rule'}
    className={cn('flex items-center gap-1.5 text-12', met ? 'text-green-text' : 'text-ink-3')}
  >
    {met && <Icon name="check" size={13} />}
    {AUTH_COPY.password.rule}
  </p>
)
