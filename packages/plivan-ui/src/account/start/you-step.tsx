import { useEffect, useRef } from 'react'
import { useSession } from '../../core/store/use-session.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { RadioCard, RadioCardGroup } from '../../kit/fields/radio-card.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { isName, MAX_NAME_LENGTH } from '../flow/addresses.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow, WhoFlow } from '../flow/use-sign-in.ts'
import { asksWorkEmail } from '../flow/who-state.ts'
import { Around, ErrorLine, ErrorText, TextLink } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'

interface YouStepProps {
  flow: SignInFlow
  who: WhoFlow
}

export function YouStep({ flow, who }: YouStepProps) {
  const { routing, readFailed, readRouting, workEmailFocus } = who
  const copy = AUTH_COPY.who
  const { status, user, signOut } = useSession()
  const signedIn = status === 'signed-in'
  const busy = flow.busy || who.busy
  const asks = asksWorkEmail(flow.who, who)
  const workEmail = useRef<HTMLInputElement>(null)

  useEffect(() => {
    if (signedIn && !routing && !readFailed) void readRouting()
  }, [signedIn, routing, readFailed, readRouting])
  useEffect(() => {
    if (workEmailFocus > 0) workEmail.current?.focus()
  }, [workEmailFocus])

  async function submit() {
    if (!busy && (await flow.saveName())) await who.submitWho()
  }

  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={() => void submit()}
      state={{ busy, error: flow.error ?? who.error }}
      acts={
        <Acts count={stepPosition('you', 'signup', flow.who)}>
          <NextButton disabled={busy || !routing}>{AUTH_COPY.next}</NextButton>
        </Acts>
      }
      // Lets an operator who signed in with the wrong account sign out instead of setting it up.
      foot={
        <>
          <Around words={copy.signedIn}>{user?.email}</Around>
          <TextLink onClick={() => void signOut()}>{copy.signOut}</TextLink>
        </>
      }
    >
      <Field
        label={copy.name}
        htmlFor="start-name"
        error={flow.error && <ErrorText>{flow.error}</ErrorText>}
      >
        <Input
          id="start-name"
          fieldSize="lg"
          autoComplete="name"
          maxLength={MAX_NAME_LENGTH}
          data-arrival={!isName(flow.name) || undefined}
          value={flow.name}
          onChange={(event) => flow.setName(event.target.value)}
        />
      </Field>
      {routing ? (
        <RadioCardGroup
          aria-label={copy.group}
          value={flow.who ?? ''}
          onValueChange={(value) => who.chooseWho(value === 'company' ? 'company' : 'me')}
          className="gap-2.5"
        >
          <RadioCard value="me" title={copy.me.title} description={copy.me.body} />
          <RadioCard value="company" title={copy.company.title} description={copy.company.body} />
        </RadioCardGroup>
      ) : readFailed ? (
        <div className="flex items-center justify-between gap-3">
          <ErrorLine message={readFailed} />
          <Button type="button" size="sm" onClick={who.readAgain}>
            <Icon name="refresh" />
            {copy.retry}
          </Button>
        </div>
      ) : (
        <output aria-label={copy.loading} className="flex flex-col gap-2.5">
          <Skeleton className="h-15 rounded-md" />
          <Skeleton className="h-15 rounded-md" />
        </output>
      )}
      {asks && (
        <Field
          label={copy.workEmail}
          htmlFor="start-work-email"
          error={who.error && <ErrorText>{who.error}</ErrorText>}
        >
          <Input
            ref={workEmail}
            id="start-work-email"
            fieldSize="lg"
            type="email"
            autoComplete="email"
            spellCheck={false}
            placeholder={copy.workEmailPlaceholder}
            value={who.workEmail}
            onChange={(event) => who.setWorkEmail(event.target.value)}
          />
        </Field>
      )}
      {!asks && who.error && (
        <div className="flex flex-wrap items-baseline gap-x-2 text-12">
          <ErrorLine message={who.error} />
          {who.locked && (
            <TextLink onClick={() => who.chooseWho('company')}>{copy.company.title}</TextLink>
          )}
        </div>
      )}
    </Step>
  )
}
