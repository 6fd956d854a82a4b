import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { Icon } from '../../kit/look/icon.tsx'
import { Spinner } from '../../kit/progress/spinner.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY } from '../../work/jobs/generating-copy.ts'
import type { Job } from '../../work/jobs/job.ts'
import type { StartLanding } from '../../work/start/start-landing.tsx'
import { tryAgainCost, tryAgainJob } from './try-again-job.ts'

const COPY = GENERATING_COPY.actions

/** Allows one action at a time for each chat, either another try or a dismissal. */
const actions = createOneAtATime()

interface FailedRowActionsProps {
  job: Job
  isPrimary: boolean
  startLanding: StartLanding
}

export function FailedRowActions({ job, isPrimary, startLanding }: FailedRowActionsProps) {
  const isRunning = actions.useIsRunning(job.id)
  const cost = usePlivan((state) => tryAgainCost(job.id, state))

  async function tryAgain() {
    const land = startLanding()
    if (await tryAgainJob(job)) land()
  }
  async function dismiss() {
    usePlivan.getState().setSnapshot(await api.tickets.dismiss(job.id))
  }
  function act(action: () => Promise<void>) {
    actions.run(job.id, action).catch((error: unknown) => {
      showFailure(error, 'generating_job_action')
    })
  }

  return (
    <div className="relative mt-1 mb-1 flex gap-1.5">
      <Button
        size="sm"
        variant={isPrimary ? 'primary' : 'secondary'}
        cost={cost || undefined}
        aria-disabled={isRunning || cost === null}
        onClick={() => act(tryAgain)}
      >
        {isRunning ? <Spinner size="sm" tone="current" /> : <Icon name="refresh" />}
        {COPY.tryAgain}
        <span className="sr-only">: {job.title}</span>
      </Button>
      {job.canDismiss && (
        <Button
          size="sm"
          variant="ghost"
          aria-label={GENERATING_COPY.actionLabel(COPY.dismiss, job.title)}
          aria-disabled={isRunning}
          onClick={() => act(dismiss)}
        >
          {COPY.dismiss}
        </Button>
      )}
    </div>
  )
}
