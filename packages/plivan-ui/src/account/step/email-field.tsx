import { useEffect } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { isEmail } from '../flow/addresses.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { ErrorText } from './parts.tsx'

/** Longer than the usual pauses while typing. */
const TYPING_PAUSE_MS = 350

interface EmailFieldProps {
  flow: SignInFlow
  error: string | null
  arrival?: boolean
  /** The id of another line that describes the field. */
  describedBy?: string
}

/**
 * A field for an email address. The kind of address is looked up after a pause in typing, because
 * it decides what else the step asks for.
 */
export function EmailField({ flow, error, arrival, describedBy }: EmailFieldProps) {
  const { email, lookUpKind } = flow

  useEffect(() => {
    if (!isEmail(email)) return
    const timer = setTimeout(() => void lookUpKind(email), TYPING_PAUSE_MS)
    return () => clearTimeout(timer)
  }, [email, lookUpKind])

  return (
    <Field
      label={AUTH_COPY.email.label}
      htmlFor="sign-in-email"
      error={error && <ErrorText>{error}</ErrorText>}
    >
      <Input
        id="sign-in-email"
        fieldSize="lg"
        type="email"
        autoComplete="email"
        spellCheck={false}
        data-arrival={arrival || undefined}
        {...(describedBy && { 'aria-describedby': describedBy })}
        placeholder={AUTH_COPY.email.placeholder}
        value={email}
        onChange={(event) => flow.setEmail(event.target.value)}
        // Runs before the focus moves, so that Tab reaches the password field.
        onKeyDown={({ key, shiftKey }) => key === 'Tab' && !shiftKey && flow.leaveEmail()}
      />
    </Field>
  )
}
