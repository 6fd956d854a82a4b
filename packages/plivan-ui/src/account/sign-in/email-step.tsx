import { useEffect, useEffectEvent, useRef } from 'react'
import { getTransport } from '../../core/transport/transport.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { asksPassword } from '../flow/address-kind.ts'
import { domainOfEmail, firstNameOf } from '../flow/addresses.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { EmailField } from '../step/email-field.tsx'
import { Around, GoogleButton, OutTextLink } from '../step/parts.tsx'
import { PasswordField } from '../step/password-field.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

interface EmailStepProps {
  flow: SignInFlow
  onGoogle: () => void
}

/** Asks for the email address of a new account. */
export function EmailStep({ flow, onGoogle }: EmailStepProps) {
  const { email, kind, error, errorField, busy } = flow
  const copy = AUTH_COPY.email
  const withPassword = asksPassword(flow)
  const passwordError = withPassword && errorField === 'password' ? error : null
  const password = useRef<HTMLInputElement>(null)

  const goOnThere = useEffectEvent(() => {
    if (busy) password.current?.focus()
  })
  // Focuses the password field if "Next" was pressed before the field appeared.
  useEffect(() => goOnThere(), [withPassword])

  return (
    <Step
      title={copy.title(firstNameOf(flow.name))}
      body={copy.body}
      onSubmit={() => void flow.submitEmail()}
      state={flow}
      acts={
        <Acts back={flow.back} count={stepPosition('email', 'signup')}>
          <NextButton disabled={busy}>{AUTH_COPY.next}</NextButton>
        </Acts>
      }
      foot={<Legal />}
    >
      <GoogleButton onClick={onGoogle} />
      <EmailField
        flow={flow}
        error={passwordError ? null : error}
        arrival={passwordError === null}
      />
      {withPassword && (
        <PasswordField
          ref={password}
          arrival={passwordError !== null}
          label={AUTH_COPY.password.create}
          autoComplete="new-password"
          value={flow.password}
          onChange={flow.setPassword}
          error={passwordError}
        />
      )}
      {kind === 'company' && (
        <p className="flex items-start gap-2 text-13 text-ink-2">
          <Icon name="monitor" size={16} className="mt-px text-ink-3" />
          <span>
            <Around words={copy.company}>{domainOfEmail(email)}</Around>
          </span>
        </p>
      )}
    </Step>
  )
}

function Legal() {
  const copy = AUTH_COPY.email.legal
  const { fileUrl } = getTransport()
  return (
    <>
      {copy.before}
      <OutTextLink href={fileUrl('/terms')}>{copy.terms}</OutTextLink>
      {copy.and}
      <OutTextLink href={fileUrl('/privacy')}>{copy.privacy}</OutTextLink>
      {copy.after}
    </>
  )
}
