import { Link } from 'react-router'
import { Button, type ButtonProps } from '../../kit/buttons/button.tsx'
import { GENERATING_COPY as COPY } from '../../work/jobs/generating-copy.ts'
import { jobAction } from '../../work/jobs/job-words.ts'
import type { Job } from '../../work/jobs/job.ts'
import { taskSourceState } from '../../work/start/task-source.ts'

/** Actions that open a page where there is nothing to decide. */
const QUIET = ['openChat', 'openTask', 'openLibrary']

interface RowActionProps {
  job: Job
  isPrimary: boolean
  /** Opens the row's question. Undefined if there is none to open. */
  onAnswer?: (() => void) | undefined
}

/** The button at the right of a row. It opens what the job needs next. */
export function RowAction({ job, isPrimary, onAnswer }: RowActionProps) {
  const action = jobAction(job)
  if (!action || action.kind === 'tryAgain') return null
  const isBlue = isPrimary && (onAnswer !== undefined || !QUIET.includes(action.kind))
  const look: ButtonProps = {
    size: 'sm',
    variant: isBlue ? 'primary' : 'ghost',
    className: isBlue ? 'relative' : 'relative -mr-1 h-6 px-1',
  }
  if (onAnswer) {
    return (
      <Button
        {...look}
        aria-label={COPY.actionLabel(COPY.actions.answer, job.title)}
        onClick={onAnswer}
      >
        {COPY.actions.answer}
      </Button>
    )
  }
  return (
    <Button asChild {...look}>
      <Link
        to={action.to}
        state={taskSourceState('generating')}
        aria-label={COPY.actionLabel(action.label, job.title)}
      >
        {action.label}
      </Link>
    </Button>
  )
}
