import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { StepList, type StepsProps } from './step-strip-list.tsx'
import { plainStepState } from './step-strip-state.ts'

const CIRCLES = {
  done: 'bg-accent text-white',
  current: 'bg-blue-tint text-blue-text inset-shadow-ring-select',
  todo: 'text-ink-3 inset-ring inset-ring-line-3',
}

export const WizardSteps = ({ className, ...rest }: StepsProps) => (
  <StepList
    variant="wizard"
    stateOf={plainStepState}
    className={cn('flex flex-wrap items-center gap-2.5 text-13', className)}
    itemClass="flex items-center gap-2.5 whitespace-nowrap"
    {...rest}
  >
    {({ label }, state, place) => (
      <>
        {place > 1 && <span aria-hidden className="h-px w-2.5 bg-line-3" />}
        <span
          className={cn(
            'flex size-6 shrink-0 items-center justify-center rounded-pill text-12 font-semibold tabular-nums',
            CIRCLES[state],
          )}
        >
          {state === 'done' ? <Icon name="check" size={12} strokeWidth={3} /> : place}
        </span>
        <span className={state === 'current' ? 'font-semibold text-ink-1' : 'text-ink-3'}>
          {label}
        </span>
      </>
    )}
  </StepList>
)
