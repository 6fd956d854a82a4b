import { useRef } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { isEmail } from '../flow/addresses.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { EmailField } from '../step/email-field.tsx'
import { Around, GoogleButton, TextLink } from '../step/parts.tsx'
import { PasswordField } from '../step/password-field.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

interface LoginStepProps {
  flow: SignInFlow
  onGoogle: () => void
}

export function LoginStep({ flow, onGoogle }: LoginStepProps) {
  const { email, kind, error, errorField, busy, noAccountFor } = flow
  const copy = AUTH_COPY.login
  const byCode = kind === 'company'
  const passwordError = !byCode && errorField === 'password' ? error : null
  const password = useRef<HTMLInputElement>(null)

  function submit() {
    // Focuses the password without waiting for the address lookup, since it is usually typed next.
    if (isEmail(email) && !flow.password) password.current?.focus()
    void flow.submitEmail()
  }

  return (
    <Step
      title={copy.title}
      body={byCode ? copy.bodyCompany : copy.body}
      onSubmit={submit}
      state={flow}
      acts={
        <Acts>
          <NextButton disabled={busy}>{byCode ? copy.sendCode : copy.next}</NextButton>
        </Acts>
      }
      foot={
        <>
          {AUTH_COPY.switch.newHere}{' '}
          <TextLink onClick={() => flow.switchMode('signup')}>{AUTH_COPY.switch.signUp}</TextLink>
        </>
      }
    >
      <GoogleButton onClick={onGoogle} />
      <EmailField
        flow={flow}
        error={passwordError ? null : error}
        // The log-in of a company has no password field to focus.
        arrival={!email || (byCode && noAccountFor !== null)}
        describedBy={noAccountFor ? 'sign-in-no-account' : undefined}
      />
      {!byCode && (
        <PasswordField
          ref={password}
          label={AUTH_COPY.password.label}
          labelExtra={
            <TextLink disabled={busy} onClick={flow.goForgot}>
              {copy.forgot}
            </TextLink>
          }
          placeholder={AUTH_COPY.password.placeholder}
          autoComplete="current-password"
          arrival={Boolean(email)}
          value={flow.password}
          onChange={flow.setPassword}
          error={passwordError}
        />
      )}
      {noAccountFor && (
        <div
          id="sign-in-no-account"
          role="alert"
          className="flex items-center gap-2.5 rounded-10 bg-blue-tint py-2 pr-2 pl-3 text-13 text-ink-2"
        >
          <Icon name="info" size={16} className="text-blue-text" />
          <span className="min-w-0 grow">
            <Around words={copy.noAccount}>{noAccountFor}</Around>
          </span>
          <Button
            type="button"
            variant="primary"
            size="sm"
            disabled={busy}
            onClick={() => flow.switchMode('signup')}
          >
            {copy.createMyAccount}
          </Button>
        </div>
      )}
    </Step>
  )
}
