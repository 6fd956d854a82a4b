import type { ComponentProps } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { PLIVAN_COPY } from '../plivan-copy.ts'

interface MiniStepperProps {
  value: number
  label: string
  onMore: () => void
  onFewer: () => void
}

/** The stepper in a type's card. The plan itself keeps the numbers within their limits. */
export const MiniStepper = ({ value, label, onMore, onFewer }: MiniStepperProps) => (
  <div
    role="group"
    aria-label={label}
    className="pointer-events-auto inline-flex h-[22px] items-center rounded-pill bg-glass-2"
  >
    <StepButton icon="minus" title={PLIVAN_COPY.kind.fewer} onClick={onFewer} />
    <span
      aria-live="polite"
      className="min-w-4 text-center text-12 font-semibold text-ink-1 tabular-nums"
    >
      {value}
    </span>
    <StepButton icon="plus" title={PLIVAN_COPY.kind.more} onClick={onMore} />
  </div>
)

type StepButtonProps = ComponentProps<'button'> & { icon: 'minus' | 'plus'; title: string }

const StepButton = ({ icon, title, ...rest }: StepButtonProps) => (
  <button
    type="button"
    title={title}
    aria-label={title}
    className="grid size-[22px] place-items-center rounded-pill text-ink-2 transition-colors duration-micro hover:bg-glass-2 hover:text-ink-1"
    {...rest}
  >
    <Icon name={icon} size={11} />
  </button>
)
