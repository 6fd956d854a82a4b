import { cn } from '../lib/cn.ts'
import { Icon } from './icon.tsx'
import { plainStepState, type StepListProps } from './step-strip-state.ts'

const CIRCLES = {
  done: 'bg-green-tint text-green-text',
  current: 'bg-amber-tint text-amber-text shadow-[inset_0_0_0_1.5px_var(--color-amber)]',
  todo: 'text-ink-3 inset-ring inset-ring-line-3',
}
const LABELS = { done: 'text-ink-2', current: 'text-ink-1', todo: 'text-ink-3' }

export const FlowSteps = ({ steps, current, className, ...rest }: StepListProps) => (
  <ol
    data-slot="steps-strip"
    data-variant="flow"
    className={cn('flex w-full gap-3', className)}
    {...rest}
  >
    {steps.map((step, index) => {
      const state = plainStepState(step, index, current)
      return (
        <li
          key={index}
          data-state={state}
          aria-current={state === 'current' ? 'step' : undefined}
          className="flex min-w-0 flex-1 items-start gap-3"
        >
          {index > 0 && <span aria-hidden className="mt-4 h-px w-4 shrink-0 bg-line-3" />}
          <span
            className={cn(
              'flex size-8 shrink-0 items-center justify-center rounded-pill text-13 font-semibold tabular-nums',
              CIRCLES[state],
            )}
          >
            {state === 'done' ? <Icon name="check" size={14} strokeWidth={2.4} /> : index + 1}
          </span>
          <span className={cn('min-w-0', !step.hint && 'self-center')}>
            <span className={cn('block text-13 font-semibold', LABELS[state])}>{step.label}</span>
            {step.hint && (
              <span
                className={cn('block text-12', state === 'current' ? 'text-ink-2' : 'text-ink-4')}
              >
                {step.hint}
              </span>
            )}
          </span>
        </li>
      )
    })}
  </ol>
)
