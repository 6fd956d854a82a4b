import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY as COPY } from '../../work/jobs/generating-copy.ts'
import type { Job } from '../../work/jobs/job.ts'

const dismissals = createOneAtATime()

/** Dismisses a run that waits for an answer. */
export function WaitingRowDismiss({ job: { id, title } }: { job: Job }) {
  const isRunning = dismissals.useIsRunning(id)

  async function dismiss() {
    try {
      // The server can dismiss only failed runs. A paused run leaves the list and can be continued.
      usePlivan.getState().setSnapshot(await api.tickets.pause(id))
      toast.success(COPY.dismissedWaiting)
    } catch (error) {
      showFailure(error, 'generating_waiting_dismiss')
    }
  }

  return (
    <Button
      size="sm"
      aria-label={COPY.actionLabel(COPY.actions.dismiss, title)}
      aria-disabled={isRunning}
      onClick={() => void dismissals.run(id, dismiss)}
      className="relative my-1"
    >
      {COPY.actions.dismiss}
    </Button>
  )
}
