import type { ComponentProps, ReactNode } from 'react'
import { cn } from '../../lib/cn.ts'
import { Icon, type IconName } from '../look/icon.tsx'
import { type Tone, toneSoftClass } from '../look/tones.ts'
import { Spinner } from '../progress/spinner.tsx'
import { StatusDot } from '../progress/status-dot.tsx'

/**
 * The marks of steps that are not running. A running step has a spinner, an upcoming one an empty
 * ring.
 */
const MARKS = {
  done: { icon: 'check', tone: 'green' },
  /** The step waits for the operator. */
  review: { icon: 'eye', tone: 'amber' },
  /** The step is queued. */
  waiting: { icon: 'clock', tone: 'neutral' },
  failed: { icon: 'x', tone: 'red' },
  paused: { icon: 'pause', tone: 'neutral' },
} satisfies Record<string, { icon: IconName; tone: Tone }>

export type TimelineState = keyof typeof MARKS | 'running' | 'upcoming'

type TimelineStepProps = Omit<ComponentProps<'li'>, 'title'> & {
  state: TimelineState
  title: ReactNode
  /** When the step began, in words. */
  time?: ReactNode
  /** More about the step, such as its duration and cost. */
  detail?: ReactNode
}

/** Steps in their order, each with its time. */
export const Timeline = ({ className, ...rest }: ComponentProps<'ol'>) => (
  <ol data-slot="timeline" className={cn('flex flex-col', className)} {...rest} />
)

/** `children` are shown below the step, such as its latest message. */
export const TimelineStep = ({
  state,
  title,
  time,
  detail,
  className,
  children,
  ...rest
}: TimelineStepProps) => (
  <li
    data-slot="timeline-step"
    data-state={state}
    className={cn('group/step flex gap-3 pb-4 last:pb-0', className)}
    {...rest}
  >
    <span className="flex flex-col items-center gap-[3px] pt-px">
      <StepMark state={state} />
      <span
        className={cn(
          '-mb-4 w-px flex-1 group-last/step:hidden',
          state === 'done' ? 'bg-green-line' : 'bg-line-3',
        )}
      />
    </span>
    <div className="min-w-0 flex-1">
      <div className="flex items-baseline gap-3">
        <span className={cn('min-w-0 flex-1 text-14', TITLES[state] ?? 'font-medium text-ink-1')}>
          {title}
        </span>
        {time && <span className="shrink-0 text-12 text-ink-4 tabular-nums">{time}</span>}
      </div>
      {detail && <div className="text-12 text-ink-3 tabular-nums">{detail}</div>}
      {children}
    </div>
  </li>
)

const TITLES: Partial<Record<TimelineState, string>> = {
  running: 'font-semibold text-ink-1',
  upcoming: 'text-ink-3',
}

function StepMark({ state }: { state: TimelineState }) {
  if (state === 'running') return <Spinner className="size-[18px]" />
  if (state === 'upcoming') {
    return <span className="size-[18px] rounded-pill inset-ring-[1.5px] inset-ring-line-3" />
  }
  const { icon, tone } = MARKS[state]
  return (
    <span className={cn('grid size-[18px] place-items-center rounded-pill', toneSoftClass(tone))}>
      <Icon name={icon} size={11} strokeWidth={2.4} />
    </span>
  )
}

type MilestoneProps = Omit<ComponentProps<'li'>, 'title'> & {
  /** Neutral for events that brought no progress. */
  tone: 'blue' | 'amber' | 'red' | 'neutral'
  title: ReactNode
  time: ReactNode
}

/** A single event in a timeline. */
export const Milestone = ({ tone, title, time, className, children, ...rest }: MilestoneProps) => (
  <li data-slot="milestone" className={cn('flex gap-3 pb-[9px] last:pb-0', className)} {...rest}>
    <span className="flex h-[18px] w-[18px] items-center justify-center">
      <StatusDot tone={tone} className={cn(tone === 'neutral' && 'opacity-50')} />
    </span>
    <div className="min-w-0 flex-1">
      <div className="flex items-baseline gap-3">
        <span className="min-w-0 flex-1 text-13 text-ink-1">{title}</span>
        <span className="shrink-0 text-12 text-ink-4 tabular-nums">{time}</span>
      </div>
      {children}
    </div>
  </li>
)
