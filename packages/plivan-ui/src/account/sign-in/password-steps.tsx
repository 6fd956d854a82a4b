import { BrowserWait } from '../../kit/browser-wait.tsx'
import { Button } from '../../kit/button.tsx'
import { Icon } from '../../kit/icon.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { EmailField } from './email-field.tsx'
import { Around, ErrorLine, ErrorText, LeadIcon, ResendButton, TextLink } from './parts.tsx'
import { PasswordField } from './password-field.tsx'
import { Acts, NextButton, Step } from './step.tsx'

interface StepProps {
  flow: SignInFlow
}

export function ForgotStep({ flow }: StepProps) {
  const copy = AUTH_COPY.forgot
  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={() => void flow.submitForgot()}
      state={flow}
      acts={
        <Acts back={flow.back}>
          <NextButton disabled={flow.busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <EmailField flow={flow} error={flow.error} arrival />
      {flow.notice && (
        <BrowserWait
          url={flow.notice.page}
          title={flow.notice.text}
          note={copy.desktopNote}
          onCancel={flow.backToLogin}
          cancelLabel={copy.backToLogin}
        />
      )}
    </Step>
  )
}

export function ForgotSentStep({ flow }: StepProps) {
  const copy = AUTH_COPY.forgot
  return (
    <Step
      lead={<LeadIcon name="mail" />}
      title={copy.sentTitle}
      state={flow}
      body={<Around words={copy.sent}>{flow.forgotSentTo ?? flow.email}</Around>}
      acts={
        <div className="flex justify-between">
          <Button
            type="button"
            variant="ghost"
            size="lg"
            className="-ml-4 px-4"
            onClick={flow.backToLogin}
          >
            <Icon name="arrow-left" />
            {copy.backToLogin}
          </Button>
          <ResendButton
            resendIn={flow.resendIn}
            busy={flow.busy}
            onClick={() => void flow.resendForgot()}
          />
        </div>
      }
    >
      <ErrorLine message={flow.error} />
    </Step>
  )
}

export function ResetStep({ flow }: StepProps) {
  const { error, errorField, resetEmail } = flow
  const copy = AUTH_COPY.reset
  const linkIsDead = error !== null && errorField === null
  return (
    <Step
      title={copy.title}
      body={resetEmail ? <Around words={copy.body}>{resetEmail}</Around> : copy.bodyPlain}
      onSubmit={() => void flow.submitReset()}
      state={flow}
      acts={
        <Acts>
          <NextButton disabled={flow.busy}>{copy.next}</NextButton>
        </Acts>
      }
    >
      <PasswordField
        label={AUTH_COPY.password.new}
        autoComplete="new-password"
        arrival
        value={flow.password}
        onChange={flow.setPassword}
        error={errorField === 'password' ? error : null}
      />
      {linkIsDead && (
        <p role="alert" className="flex items-center gap-1 text-12 text-red-text">
          <ErrorText>{error}</ErrorText>
          <TextLink onClick={flow.goForgot}>{copy.askAgain}</TextLink>
        </p>
      )}
    </Step>
  )
}
