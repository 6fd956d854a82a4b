import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { cn } from '../../lib/cn.ts'
import { isLiveStatus, showsPercent, waitsForYou } from '../../work/jobs/job-status.ts'
import { jobStepLabel } from '../../work/jobs/job-words.ts'
import type { Job } from '../../work/jobs/job.ts'
import { useShownProgress } from '../../work/jobs/shown-progress.ts'
import type { StartLanding } from '../../work/start/start-landing.tsx'
import { taskSourceState } from '../../work/start/task-source.ts'
import { FailedRowActions } from './failed-row-actions.tsx'
import { JobPicture } from './job-picture.tsx'
import { RowAction } from './row-action.tsx'
import { RowQuestion } from './row-question.tsx'
import { StepSegments } from './step-segments.tsx'
import { WaitingRowDismiss } from './waiting-row-dismiss.tsx'

interface GeneratingRowProps {
  job: Job
  /** Among the rows, counted from 0. */
  place: number
  /** Its button stands out. */
  isPrimary: boolean
  /** It has left the list and fades. */
  isLeaving: boolean
  startLanding: StartLanding
}

/** A press beside its buttons leads to the chat. */
export function GeneratingRow({
  job,
  place,
  isPrimary,
  isLeaving,
  startLanding,
}: GeneratingRowProps) {
  const { id, status, title, question, waitingRun } = job
  const shown = useShownProgress(id, job.progress)
  // A row moves up when one before it goes.
  const { region } = usePressGuard(`${place} ${status} ${question?.messageId} ${question?.step}`)
  return (
    <li
      data-testid="generating-row"
      data-status={status}
      data-state={isLeaving ? 'closed' : 'open'}
      inert={isLeaving}
      {...region}
      className="group relative flex gap-3 py-3 pr-2 pl-4 before:absolute before:top-0 before:right-2 before:left-4 before:h-px before:bg-line-1 first:before:hidden data-[state=closed]:animate-[generating-out_150ms_both] data-[state=open]:animate-rise"
    >
      <JobPicture job={job} />
      <div className="min-w-0 flex-1">
        <div className="flex min-h-9 items-start gap-2">
          <div className="min-w-0 flex-1">
            <Link
              to={ROUTES.task(id)}
              state={taskSourceState('generating')}
              className="block truncate text-13 font-medium -outline-offset-2 group-hover:underline after:absolute after:inset-0"
            >
              {title}
            </Link>
            <p className={cn('flex items-center gap-1 text-12', toneOf(job))}>
              {isDone(job) && <Icon name="check" size={12} />}
              {jobStepLabel(job)}
            </p>
          </div>
          {showsPercent(status) ? (
            <span className="text-12 font-medium text-ink-2 tabular-nums">
              {Math.round(shown)}%
            </span>
          ) : (
            <RowAction job={job} isPrimary={isPrimary} />
          )}
        </div>
        {showsSteps(job) && <StepSegments job={job} shown={shown} />}
        {question && <RowQuestion question={question} />}
        {status === 'failed' && (
          <FailedRowActions job={job} isPrimary={isPrimary} startLanding={startLanding} />
        )}
        {waitingRun && <WaitingRowDismiss job={job} />}
      </div>
    </li>
  )
}

const isDone = ({ status, waitsAt, issues }: Job) =>
  status === 'ready' && waitsAt === null && issues === null

function toneOf(job: Job) {
  const { status, waitsAt } = job
  if (isLiveStatus(status)) return 'text-ink-3'
  if (status === 'failed') return 'text-red-text'
  if (isDone(job)) return 'text-green-text'
  return waitsForYou(status) || waitsAt === null ? 'text-amber-text' : 'text-blue-text'
}

/** While the planner talks no run has begun, and what is ready has all its steps behind it. */
const showsSteps = ({ status }: Job) => !['writing', 'asking', 'ready'].includes(status)
