import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { errorMessage } from '../../core/errors/api-error.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import type { Job } from '../../work/jobs/job.ts'
import type { StartLanding } from '../../work/start/start-landing.tsx'
import { tryAgainCost, tryAgainJob } from './try-again-job.ts'

const COPY = GENERATING_COPY.actions

/** Either another try or a dismissal, one at a time for each chat. */
const actions = createOneAtATime()

interface FailedRowActionsProps {
  job: Job
  isPrimary: boolean
  startLanding: StartLanding
}

export function FailedRowActions({ job, isPrimary, startLanding }: FailedRowActionsProps) {
  const isRunning = actions.useIsRunning(job.id)
  const cost = usePlivan(({ snapshots }) => tryAgainCost(snapshots[job.id]))

  async function tryAgain() {
    const land = startLanding()
    if (await tryAgainJob(job)) land()
  }
  async function dismiss() {
    usePlivan.getState().setSnapshot(await api.tickets.dismiss(job.id))
  }
  function act(detail: number, action: () => Promise<void>) {
    // After a dismissal the next row moves up, and a double click would dismiss that one too.
    if (detail > 1) return
    actions.run(job.id, action).catch((error: unknown) => {
      toast.error(errorMessage(error), { source: 'generating_job_action', error })
    })
  }

  return (
    <div className="relative mt-2 flex gap-1.5">
      <Button
        size="sm"
        variant={isPrimary ? 'primary' : 'secondary'}
        cost={cost > 0 ? cost : undefined}
        aria-disabled={isRunning}
        onClick={({ detail }) => act(detail, tryAgain)}
      >
        {isRunning ? <Spinner size="sm" tone="current" /> : <Icon name="refresh" />}
        {COPY.tryAgain}
      </Button>
      {job.canDismiss && (
        <Button
          size="sm"
          variant="ghost"
          aria-disabled={isRunning}
          onClick={({ detail }) => act(detail, dismiss)}
        >
          {COPY.dismiss}
        </Button>
      )}
    </div>
  )
}
