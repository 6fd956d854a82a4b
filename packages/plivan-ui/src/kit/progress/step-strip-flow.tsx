import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { StepList, type StepsProps } from './step-strip-list.tsx'
import { plainStepState } from './step-strip-state.ts'

const CIRCLES = {
  done: 'bg-green-tint text-green-text',
  current: 'bg-amber-tint text-amber-text shadow-[inset_0_0_0_1.5px_var(--color-amber)]',
  todo: 'text-ink-3 inset-ring inset-ring-line-3',
}
const LABELS = { done: 'text-ink-2', current: 'text-ink-1', todo: 'text-ink-3' }

export const FlowSteps = ({ className, ...rest }: StepsProps) => (
  <StepList
    variant="flow"
    stateOf={plainStepState}
    className={cn('flex w-full flex-wrap gap-3', className)}
    itemClass="flex min-w-36 flex-1 items-start gap-3"
    {...rest}
  >
    {({ label, hint }, state, place) => (
      <>
        {place > 1 && <span aria-hidden className="mt-4 h-px w-4 shrink-0 bg-line-3" />}
        <span
          className={cn(
            'flex size-8 shrink-0 items-center justify-center rounded-pill text-13 font-semibold tabular-nums',
            CIRCLES[state],
          )}
        >
          {state === 'done' ? <Icon name="check" size={14} strokeWidth={2.4} /> : place}
        </span>
        <span className={cn('min-w-0', !hint && 'self-center')}>
          <span className={cn('block text-13 font-semibold', LABELS[state])}>{label}</span>
          {hint && (
            <span
              className={cn('block text-12', state === 'current' ? 'text-ink-2' : 'text-ink-4')}
            >
              {hint}
            </span>
          )}
        </span>
      </>
    )}
  </StepList>
)
