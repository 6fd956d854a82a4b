import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { QUESTION_COPY as COPY } from './question-copy.ts'
import type { Stepper } from './stepper.ts'

interface StepPlaceProps {
  stepper: Stepper
  disabled: boolean
}

/** "2 of 3", with buttons for the steps that were already answered. */
export function StepPlace({ stepper, disabled }: StepPlaceProps) {
  const { place, total, canGoForward, back, forward } = stepper
  if (total < 2) return null
  return (
    <span className="-my-1.5 -mr-1.5 flex items-center gap-0.5">
      <Button
        size="icon-xs"
        variant="ghost"
        aria-label={COPY.back}
        title={COPY.back}
        disabled={disabled || place === 1}
        onClick={back}
      >
        <Icon name="chevron-left" />
      </Button>
      {COPY.place(place, total)}
      <Button
        size="icon-xs"
        variant="ghost"
        aria-label={COPY.forward}
        title={COPY.forward}
        disabled={disabled || !canGoForward}
        onClick={() => void forward()}
      >
        <Icon name="chevron-right" />
      </Button>
    </span>
  )
}
