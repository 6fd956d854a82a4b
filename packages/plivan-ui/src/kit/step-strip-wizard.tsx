import { cn } from '../lib/cn.ts'
import { Icon } from './icon.tsx'
import { plainStepState, type StepListProps } from './step-strip-state.ts'

const CIRCLES = {
  done: 'bg-accent text-white',
  current: 'bg-blue-tint text-blue-text inset-shadow-ring-select',
  todo: 'text-ink-3 inset-ring inset-ring-line-3',
}

export const WizardSteps = ({ steps, current, className, ...rest }: StepListProps) => (
  <ol
    data-slot="steps-strip"
    data-variant="wizard"
    className={cn('flex items-center gap-2.5 text-13', className)}
    {...rest}
  >
    {steps.map((step, index) => {
      const state = plainStepState(step, index, current)
      return (
        <li
          key={index}
          data-state={state}
          aria-current={state === 'current' ? 'step' : undefined}
          className="flex items-center gap-2.5 whitespace-nowrap"
        >
          {index > 0 && <span aria-hidden className="h-px w-2.5 bg-line-3" />}
          <span
            className={cn(
              'flex size-6 shrink-0 items-center justify-center rounded-pill text-12 font-semibold tabular-nums',
              CIRCLES[state],
            )}
          >
            {state === 'done' ? <Icon name="check" size={12} strokeWidth={3} /> : index + 1}
          </span>
          <span className={state === 'current' ? 'font-semibold text-ink-1' : 'text-ink-3'}>
            {step.label}
          </span>
        </li>
      )
    })}
  </ol>
)
