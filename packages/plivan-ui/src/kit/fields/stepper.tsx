import type { ComponentProps } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'

type StepperProps = Omit<ComponentProps<'div'>, 'children'> & {
  value: number
  onValueChange: (value: number) => void
  min?: number
  max?: number
  step?: number
  disabled?: boolean
  label?: string
  decrementLabel?: string
  incrementLabel?: string
}

/** A button is disabled if its step would exceed `min` or `max`. */
export const Stepper = ({
  value,
  onValueChange,
  min = 0,
  max = Infinity,
  step = 1,
  disabled = false,
  label,
  decrementLabel = 'Fewer',
  incrementLabel = 'More',
  onClick,
  className,
  ...rest
}: StepperProps) => (
  // Keeps clicks on the stepper from selecting the card or row around it.
  // oxlint-disable-next-line jsx-a11y/click-events-have-key-events, jsx-a11y/no-noninteractive-element-interactions
  <div
    data-slot="stepper"
    role="group"
    aria-label={label}
    onClick={(event) => {
      event.stopPropagation()
      onClick?.(event)
    }}
    className={cn('inline-flex h-8 w-fit items-center rounded-pill bg-glass-2', className)}
    {...rest}
  >
    <StepButton
      data-slot="stepper-decrement"
      icon="minus"
      label={decrementLabel}
      disabled={disabled || value - step < min}
      onClick={() => onValueChange(value - step)}
    />
    <span
      data-slot="stepper-value"
      aria-live="polite"
      className="min-w-[23px] text-center text-13 font-semibold text-ink-1 tabular-nums"
    >
      {value}
    </span>
    <StepButton
      data-slot="stepper-increment"
      icon="plus"
      label={incrementLabel}
      disabled={disabled || value + step > max}
      onClick={() => onValueChange(value + step)}
    />
  </div>
)

type StepButtonProps = ComponentProps<'button'> & { icon: 'minus' | 'plus'; label: string }

const StepButton = ({ icon, label, ...rest }: StepButtonProps) => (
  <button
    type="button"
    aria-label={label}
    title={label}
    className="inline-flex size-8 shrink-0 items-center justify-center rounded-pill text-ink-2 transition-colors duration-micro hover:bg-glass-2 hover:text-ink-1 disabled:pointer-events-none disabled:opacity-40"
    {...rest}
  >
    <Icon name={icon} size={14} />
  </button>
)
