import { AUTH_COPY } from '../auth-copy.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { Around, ErrorText, TextLink } from '../step/parts.tsx'
import { PasswordField } from '../step/password-field.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

export function ResetStep({ flow }: { flow: SignInFlow }) {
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
