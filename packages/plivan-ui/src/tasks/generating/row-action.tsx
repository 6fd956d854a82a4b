import { Link } from 'react-router'
import { Button } from '../../kit/buttons/button.tsx'
import { jobAction } from '../../work/jobs/job-words.ts'
import type { Job } from '../../work/jobs/job.ts'
import { taskSourceState } from '../../work/start/task-source.ts'

/** Lead elsewhere without anything to decide there. */
const QUIET = ['openChat', 'openTask', 'openLibrary']

interface RowActionProps {
  job: Job
  isPrimary: boolean
}

/** The way to what the work needs, at the right of its row. */
export function RowAction({ job, isPrimary }: RowActionProps) {
  const action = jobAction(job)
  if (!action || action.kind === 'tryAgain') return null
  const isQuiet = QUIET.includes(action.kind)
  return (
    <Button
      asChild
      size="sm"
      variant={isQuiet ? 'ghost' : isPrimary ? 'primary' : 'secondary'}
      className={isQuiet ? 'relative -mt-1.5 -mr-2 px-2' : 'relative'}
    >
      <Link to={action.to} state={taskSourceState('generating')}>
        {action.label}
      </Link>
    </Button>
  )
}
