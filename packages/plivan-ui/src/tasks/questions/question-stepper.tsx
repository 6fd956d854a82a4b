import type { Message } from '@plivan/contract/records/message.ts'
import { useEffect, useRef } from 'react'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { takesText } from '../../kit/watch/key-targets.ts'
import { cn } from '../../lib/cn.ts'
import type { DraftsHandle } from '../compose/drafts/use-drafts-of.ts'
import { useFileDrop } from '../compose/file-drop.ts'
import { FollowupFiles } from '../compose/followup/followup-files.tsx'
import { isExtraFile } from '../model/questions/step-files.ts'
import { ThreadCard, ThreadCardHead } from '../parts/thread-card.tsx'
import { AttachStep } from './attach-step.tsx'
import { useCardKeys } from './card-keys.ts'
import { focusStep, optionOrField } from './focus-step.ts'
import { type CardKeys, NUMBER_PAUSE_MS, QUESTION_CARD } from './key-rules.ts'
import { OptionRows } from './option-rows.tsx'
import { QuestionFoot } from './question-foot.tsx'
import { QuestionPhoto } from './question-photo.tsx'
import { StepPlace } from './step-place.tsx'
import type { Stepper } from './stepper.ts'
import { type SubmitAnswer, useContinue } from './use-continue.ts'

interface QuestionStepperProps {
  message: Message
  stepper: Stepper
  keys: CardKeys
  /** Whether an answer is being sent. */
  locked?: boolean
  disabled?: boolean
  /** Whether a request to stop is being sent. */
  aborting?: boolean
  onSkip?: (() => void) | undefined
  onAbort: () => void
  onSubmit: SubmitAnswer
  /** The files that are attached to the answer. */
  attachments: DraftsHandle
}

/** Asks the steps of a question one after the other. */
export function QuestionStepper({
  message,
  stepper,
  keys,
  locked = false,
  disabled = false,
  aborting = false,
  onSkip,
  onAbort,
  onSubmit,
  attachments,
}: QuestionStepperProps) {
  const { current: step, draft } = stepper
  const card = useRef<HTMLDivElement>(null)
  /** When a digit last picked an option, as `performance.now()`. */
  const pickedAt = useRef(-Infinity)
  const isOff = locked || disabled || aborting
  const { able, proceed, isUnclear } = useContinue(message, stepper, attachments, onSubmit)
  const { takesPress, region } = usePressGuard(`${message.id} ${step.id}`)
  const takeFocus = useStepFocus(card, step.id, keys === 'page' && step.type === 'text')

  function goOn() {
    if (isOff) return
    takeFocus()
    void proceed()
  }

  useCardKeys(card, {
    keys,
    locked: isOff,
    onContinue: () => takesPress() && goOn(),
    onDigit(number) {
      const target = step.type === 'options' && card.current && optionOrField(card.current, number)
      if (!target) return false
      const { option } = target.dataset
      const hasPicked = draft.optionIds.length > 0
      // This digit may continue a text that begins with a number, as in "24 hours".
      const goesOn =
        hasPicked && !step.multiSelect && performance.now() - pickedAt.current < NUMBER_PAUSE_MS
      if (option === undefined && (goesOn || takesText(document.activeElement))) return false
      target.focus({ preventScroll: true })
      // The browser types the digit into the field, as the start of a free answer.
      if (option === undefined) return false
      pickedAt.current = performance.now()
      stepper.pick(option)
      region.onInput()
      return true
    },
  })

  const asksForFile = step.type === 'attach'
  const isOver = useFileDrop(
    card,
    (files, place) => {
      if (isOff) return
      if (!asksForFile) attachments.enqueue(files)
      // The upload zone handles files that are dropped on it.
      else if (place === 'area') stepper.addFiles(files)
    },
    asksForFile
      ? undefined
      : ({ url, name }) => {
          if (!isOff) void attachments.attachReference(url, { name, role: 'reference' })
        },
  )

  return (
    <ThreadCard
      ref={card}
      tabIndex={-1}
      className={cn('gap-3 outline-none', isOver === 'area' && 'shadow-ring-select')}
      {...{ [QUESTION_CARD]: keys }}
      {...region}
    >
      <ThreadCardHead aside={<StepPlace stepper={stepper} disabled={isOff} />}>
        {step.text}
        {step.sub && <p className="text-13 font-normal text-ink-3">{step.sub}</p>}
      </ThreadCardHead>
      {step.photo && <QuestionPhoto photo={step.photo} />}
      {asksForFile && <AttachStep item={step} stepper={stepper} locked={isOff} />}
      {step.type === 'options' && (
        <OptionRows
          key={step.id}
          step={step}
          chosen={draft.optionIds}
          disabled={isOff}
          onPick={stepper.pick}
          onContinue={goOn}
        />
      )}
      <FollowupFiles
        drafts={attachments.drafts.filter(isExtraFile)}
        disabled={isOff}
        onRemove={attachments.remove}
      />
      <QuestionFoot
        stepper={stepper}
        disabled={isOff}
        able={able}
        unclear={isUnclear}
        aborting={aborting}
        onSkip={onSkip}
        onAbort={onAbort}
        onContinue={goOn}
      />
    </ThreadCard>
  )
}

/**
 * Moves the focus to the next step if the step before had it. A text step also takes the focus from
 * the chat around the card, where typed text would be lost.
 */
function useStepFocus(card: { current: HTMLElement | null }, stepId: string, takesWords: boolean) {
  const follows = useRef(false)
  useEffect(() => {
    if (!card.current) return
    const isFree = takesWords && document.activeElement?.contains(card.current)
    if (follows.current || isFree) focusStep(card.current)
    follows.current = false
  }, [card, stepId, takesWords])
  return () => {
    follows.current = card.current?.contains(document.activeElement) ?? false
  }
}
