import type { KeyboardEvent } from 'react'
import { Button } from '../../kit/buttons/button.tsx'
import { LoadingButton } from '../../kit/buttons/loading-button.tsx'
import { Input } from '../../kit/fields/input.tsx'
import { ShortcutHint } from '../../kit/look/kbd.tsx'
import { NOTE_MAX } from '../model/constants.ts'
import { ANSWER_FIELD } from './focus-step.ts'
import { QUESTION_COPY as COPY } from './question-copy.ts'
import { hasField } from './step-rules.ts'
import type { Stepper } from './stepper.ts'

interface QuestionFootProps {
  stepper: Stepper
  disabled: boolean
  able: boolean
  /** Whether the typed text is probably not an answer. */
  unclear: boolean
  aborting: boolean
  onSkip: (() => void) | undefined
  onAbort: () => void
  onContinue: () => void
}

/** The text field of a step, and the buttons that leave the step. */
export function QuestionFoot({
  stepper,
  disabled,
  able,
  unclear,
  aborting,
  onSkip,
  onAbort,
  onContinue,
}: QuestionFootProps) {
  const { current: step, draft, setText } = stepper
  const isOptions = step.type === 'options'

  function onKeyDown(event: KeyboardEvent) {
    if (event.key !== 'Enter' || event.nativeEvent.isComposing || event.keyCode === 229) return
    event.preventDefault()
    if (!event.repeat) onContinue()
  }

  return (
    <div className="flex flex-col gap-2">
      <div className="flex flex-wrap items-center justify-end gap-2">
        {hasField(step) && (
          <Input
            key={step.id}
            value={draft.text}
            maxLength={NOTE_MAX}
            disabled={disabled}
            placeholder={isOptions ? COPY.ownWords : COPY.answer}
            aria-label={isOptions ? COPY.ownWords : step.text}
            onChange={(event) => setText(event.target.value)}
            onKeyDown={onKeyDown}
            className="min-w-40 flex-1"
            {...{ [ANSWER_FIELD]: '' }}
          />
        )}
        <Button variant="ghost" disabled={disabled} onClick={onAbort}>
          <LoadingButton isLoading={aborting} loadingText={COPY.stop}>
            {COPY.stop}
          </LoadingButton>
        </Button>
        {onSkip && !step.required && (
          <Button variant="ghost" disabled={disabled} onClick={onSkip}>
            {COPY.skip}
          </Button>
        )}
        <Button variant="primary" disabled={disabled || !able} onClick={onContinue}>
          {COPY.continue}
          <ShortcutHint label="↵" />
        </Button>
      </div>
      {unclear && <output className="text-12 text-amber-text">{COPY.unclear}</output>}
    </div>
  )
}
