import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { MAX_NAME_LENGTH } from '../flow/addresses.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { ErrorText, TextLink } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

export function NameStep({ flow }: { flow: SignInFlow }) {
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
