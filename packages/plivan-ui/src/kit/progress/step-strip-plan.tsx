import { cn } from '../../lib/cn.ts'
import { Icon } from '../look/icon.tsx'
import { Spinner } from './spinner.tsx'
import { StepList, type StepsProps } from './step-strip-list.tsx'
import { type StepState, stepState } from './step-strip-state.ts'

const CIRCLES: Record<StepState, string> = {
  done: 'text-ink-3 inset-ring inset-ring-line-3',
  current: 'bg-glass-2 text-ink-3',
  waiting: 'bg-amber-tint text-amber-text',
  todo: 'bg-glass-2 text-ink-3',
}

export const PlanSteps = ({ className, ...rest }: StepsProps) => (
  <StepList
    variant="plan"
    stateOf={stepState}
    className={cn('flex flex-col gap-2 text-14', className)}
    itemClass="flex items-start gap-2.5"
    {...rest}
  >
    {({ label, hint }, state, place) => {
      const muted = state === 'done' || state === 'todo'
      return (
        <>
          <span
            className={cn(
              'flex size-5 shrink-0 items-center justify-center rounded-pill text-11 font-medium tabular-nums',
              CIRCLES[state ?? 'todo'],
            )}
          >
            <StepMark state={state} place={place} />
          </span>
          <span className="min-w-0 flex-1">
            <span className={cn('block', muted ? 'text-ink-3' : 'text-ink-1')}>{label}</span>
            {hint && (
              <span
                className={cn(
                  'block text-12',
                  state === 'waiting' ? 'text-amber-text' : 'text-ink-3',
                )}
              >
                {hint}
              </span>
            )}
          </span>
        </>
      )
    }}
  </StepList>
)

function StepMark({ state, place }: { state?: StepState; place: number }) {
  if (state === 'done') return <Icon name="check" size={12} strokeWidth={2.4} />
  if (state === 'current') return <Spinner size="sm" tone="current" />
  if (state === 'waiting') return <Icon name="help" size={14} />
  return place
}
