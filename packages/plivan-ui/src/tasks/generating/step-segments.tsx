import { cn } from '../../lib/cn.ts'
import { isLiveStatus, waitsForYou } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'
import { stepFill } from '../../work/runs/progress.ts'

type SegmentState = 'done' | 'now' | 'wait' | 'failed' | 'todo'

const FILLS: Record<SegmentState, string> = {
  done: 'bg-blue',
  now: 'bg-blue',
  wait: 'bg-amber',
  failed: 'bg-red',
  todo: '',
}

/** A bar for each step. The row's text says the same, so screen readers skip the bars. */
export const StepSegments = ({ job, shown }: { job: Job; shown: number }) => (
  <div aria-hidden className="flex w-12 gap-0.5">
    {job.steps.map((step, place) => {
      const state = segmentState(job, place)
      const filled = state === 'now' ? stepFill(job.status, shown) : state === 'todo' ? 0 : 1
      return (
        <span
          key={step}
          data-state={state}
          className="h-[3px] flex-1 overflow-hidden rounded-pill bg-glass-3"
        >
          <span
            className={cn(
              'block h-full rounded-pill transition-[width,background-color] duration-container motion-reduce:transition-none',
              FILLS[state],
            )}
            style={{ width: `${filled * 100}%` }}
          />
        </span>
      )
    })}
  </div>
)

/** What the bar of a step shows. The steps count from 0. */
function segmentState(
  { status, stepIndex }: Pick<Job, 'status' | 'stepIndex'>,
  step: number,
): SegmentState {
  if (step !== stepIndex) return step < stepIndex ? 'done' : 'todo'
  if (isLiveStatus(status)) return 'now'
  if (waitsForYou(status)) return 'wait'
  return status === 'failed' ? 'failed' : 'done'
}
