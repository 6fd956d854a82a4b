import { useEffect, useEffectEvent, useRef } from 'react'
import { getTransport } from '../../core/transport/transport.ts'
import { Button } from '../../kit/button.tsx'
import { Field } from '../../kit/field.tsx'
import { Icon } from '../../kit/icon.tsx'
import { Input } from '../../kit/input.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { asksPassword } from '../flow/address-kind.ts'
import { domainOfEmail, firstNameOf, MAX_NAME_LENGTH } from '../flow/addresses.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { EmailField } from './email-field.tsx'
import { Around, ErrorText, GoogleButton, OutTextLink, TextLink } from './parts.tsx'
import { PasswordField } from './password-field.tsx'
import { Acts, NextButton, Step } from './step.tsx'
import { stepPosition } from './steps.ts'

interface StepProps {
  flow: SignInFlow
}

interface GoogleStepProps extends StepProps {
  onGoogle: () => void
}

export function NameStep({ flow }: StepProps) {
  const copy = AUTH_COPY.name
  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={flow.submitName}
      state={flow}
      acts={
        <Acts count={stepPosition('name', 'signup')}>
          <NextButton disabled={flow.busy}>{AUTH_COPY.next}</NextButton>
        </Acts>
      }
      foot={
        <>
          {AUTH_COPY.switch.haveAccount}{' '}
          <TextLink onClick={() => flow.switchMode('login')}>{AUTH_COPY.switch.logIn}</TextLink>
        </>
      }
    >
      <Field
        label={copy.label}
        htmlFor="sign-in-name"
        error={flow.error && <ErrorText>{flow.error}</ErrorText>}
      >
        <Input
          id="sign-in-name"
          fieldSize="lg"
          autoComplete="name"
          maxLength={MAX_NAME_LENGTH}
          data-arrival
          placeholder={copy.placeholder}
          value={flow.name}
          onChange={(event) => flow.setName(event.target.value)}
        />
      </Field>
    </Step>
  )
}

export function EmailStep({ flow, onGoogle }: GoogleStepProps) {
  const { email, kind, error, errorField, busy } = flow
  const copy = AUTH_COPY.email
  const withPassword = asksPassword(flow)
  const passwordError = withPassword && errorField === 'password' ? error : null
  const password = useRef<HTMLInputElement>(null)

  const goOnThere = useEffectEvent(() => {
    if (busy) password.current?.focus()
  })
  // "Next" was pressed before the password field appeared, so the focus moves there.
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

export function LoginStep({ flow, onGoogle }: GoogleStepProps) {
  const { email, kind, error, errorField, busy, noAccountFor } = flow
  const copy = AUTH_COPY.login
  const byCode = kind === 'company'
  const passwordError = !byCode && errorField === 'password' ? error : null

  return (
    <Step
      title={copy.title}
      body={byCode ? copy.bodyCompany : copy.body}
      onSubmit={() => void flow.submitEmail()}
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
        arrival={!email}
        describedBy={noAccountFor ? 'sign-in-no-account' : undefined}
      />
      {!byCode && (
        <PasswordField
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
