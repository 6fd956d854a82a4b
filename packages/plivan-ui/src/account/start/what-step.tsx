import { useEffect, useRef } from 'react'
import { Field } from '../../kit/fields/field.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { AUTH_COPY } from '../auth-copy.ts'
import { stepPosition } from '../flow/steps.ts'
import type { SignInFlow } from '../flow/use-sign-in.ts'
import { ErrorLine } from '../step/parts.tsx'
import { Acts, NextButton, Step } from '../step/step.tsx'
import { WhatCards } from './what-cards.tsx'

export function WhatStep({ flow }: { flow: SignInFlow }) {
  const { what, busy } = flow
  const copy = AUTH_COPY.what
  const thing = useRef<HTMLInputElement>(null)
  const seen = useRef(what)

  // Only a click moves the focus into the field: arrow keys must reach the other cards.
  useEffect(() => {
    const byKeyboard = document.activeElement?.matches(':focus-visible')
    if (what !== seen.current && !byKeyboard) thing.current?.focus()
    seen.current = what
  }, [what])

  return (
    <Step
      title={copy.title}
      body={copy.body}
      onSubmit={flow.submitWhat}
      state={flow}
      acts={
        <Acts back={flow.back} count={stepPosition('what', 'signup')}>
          <NextButton disabled={busy} ariaDisabled={!what}>
            {AUTH_COPY.next}
          </NextButton>
        </Acts>
      }
    >
      <WhatCards value={what} onPick={flow.setWhat} />
      {what ? (
        <Field label={copy.thing} htmlFor="start-thing">
          <Input
            ref={thing}
            id="start-thing"
            fieldSize="lg"
            spellCheck={false}
            placeholder={copy.thingPlaceholder[what]}
            value={flow.thing}
            onChange={(event) => flow.setThing(event.target.value)}
          />
        </Field>
      ) : (
        // Reserves the field's space, so that nothing moves when it appears.
        <div className="h-17">
          <ErrorLine message={flow.error} />
        </div>
      )}
    </Step>
  )
}
