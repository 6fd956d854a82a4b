import { Link } from 'react-router'
import { ROUTES } from '../../core/routes.ts'
import { usePressGuard } from '../../kit/layers/press-guard.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import type { Tone } from '../../kit/look/tones.ts'
import { sanitizeUrl } from '../../kit/media/sanitize-url.ts'
import { StatusDot } from '../../kit/progress/status-dot.tsx'
import { TilePicture } from '../../kit/tiles/tile-picture.tsx'
import { cn } from '../../lib/cn.ts'
import { isLiveStatus, showsPercent, waitsForYou } from '../../work/jobs/job-status.ts'
import { jobStepLabel } from '../../work/jobs/job-words.ts'
import type { Job } from '../../work/jobs/job.ts'
import { useShownProgress } from '../../work/jobs/shown-progress.ts'
import type { StartLanding } from '../../work/start/start-landing.tsx'
import { taskSourceState } from '../../work/start/task-source.ts'
import { FailedRowActions } from './failed-row-actions.tsx'
import { RowAction } from './row-action.tsx'
import { RowQuestion } from './row-question.tsx'
import { partMark } from './shown-part.ts'
import { StepSegments } from './step-segments.tsx'
import { WaitingRowDismiss } from './waiting-row-dismiss.tsx'

interface GeneratingRowProps {
  job: Job
  /** The position among the rows, counted from 0. */
  place: number
  /** Whether the row's button stands out. */
  isPrimary: boolean
  /** Whether the row's question is the open one. */
  isQuestionOpen: boolean
  /** Whether the operator has opened the row's question. */
  wasChosen: boolean
  onAnswer: () => void
  /** Whether the job has left the list and its row is fading. */
  isLeaving: boolean
  startLanding: StartLanding
}

/** Pressing the row outside its buttons opens the chat. */
export function GeneratingRow({
  job,
  place,
  isPrimary,
  isQuestionOpen,
  wasChosen,
  onAnswer,
  isLeaving,
  startLanding,
}: GeneratingRowProps) {
  const { id, status, title, question, waitingRun } = job
  const shown = useShownProgress(id, job.progress)
  // A row moves up when one before it disappears.
  const { region } = usePressGuard(
    `${place} ${status} ${isQuestionOpen} ${question?.messageId} ${question?.step}`,
  )
  return (
    <li
      data-testid="generating-row"
      data-status={status}
      data-state={isLeaving ? 'closed' : 'open'}
      inert={isLeaving}
      {...partMark(id)}
      {...region}
      className={cn(
        'group relative ml-2 flex min-h-14 gap-3 rounded-md p-2 data-[state=closed]:animate-[generating-out_150ms_both] data-[state=open]:animate-rise',
        isQuestionOpen && 'bg-glass-1',
      )}
    >
      <JobPicture job={job} />
      <div className="min-w-0 flex-1">
        <div className="flex min-h-10 items-center gap-3">
          <div className="min-w-0 flex-1">
            <Link
              to={ROUTES.task(id)}
              state={taskSourceState('generating')}
              className="block truncate text-13 font-medium -outline-offset-2 group-hover:underline after:absolute after:inset-0"
            >
              {title}
            </Link>
            <p className="flex items-baseline gap-1.5 text-12 text-ink-3">
              <StatusDot tone={toneOf(job)} />
              <span className="min-w-0">{jobStepLabel(job)}</span>
            </p>
          </div>
          <div className="flex shrink-0 flex-col items-end gap-1">
            {showsPercent(status) ? (
              <span className="text-12 font-medium text-ink-2 tabular-nums">
                {Math.round(shown)}%
              </span>
            ) : (
              <RowAction
                job={job}
                isPrimary={isPrimary}
                onAnswer={question && !isQuestionOpen ? onAnswer : undefined}
              />
            )}
            {showsSteps(job) && <StepSegments job={job} shown={shown} />}
          </div>
        </div>
        {question && isQuestionOpen && <RowQuestion question={question} takesFocus={wasChosen} />}
        {status === 'failed' && (
          <FailedRowActions job={job} isPrimary={isPrimary} startLanding={startLanding} />
        )}
        {waitingRun && <WaitingRowDismiss job={job} />}
      </div>
    </li>
  )
}

function toneOf({ status, waitsAt, issues }: Job): Tone {
  if (isLiveStatus(status)) return 'blue'
  if (status === 'failed') return 'red'
  if (waitsForYou(status)) return 'amber'
  if (waitsAt !== null) return 'blue'
  return issues === null ? 'green' : 'amber'
}

/**
 * There are no steps to show before a run has begun, nor once its results are finished or it has
 * failed.
 */
const showsSteps = ({ status }: Job) => !['writing', 'asking', 'ready', 'failed'].includes(status)

/** Shows a frame of the work or a picture of its product. */
function JobPicture({ job: { thumbUrl, kind } }: { job: Job }) {
  const picture = sanitizeUrl(thumbUrl)
  return (
    <span className="flex h-10 w-8 shrink-0 items-center justify-center overflow-hidden rounded-6 bg-glass-2 text-ink-3">
      {picture ? (
        <TilePicture src={picture} alt="" className="size-full object-cover" />
      ) : (
        <Icon name={kind === 'video' ? 'video' : 'image'} size={16} />
      )}
    </span>
  )
}
