import { createOneAtATime } from '../../core/actions/one-at-a-time.ts'
import { api } from '../../core/api/api.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { Button } from '../../kit/buttons/button.tsx'
import { toast } from '../../kit/layers/toast.tsx'
import { showFailure } from '../../work/answers/show-result.ts'
import { GENERATING_COPY as COPY } from '../../work/jobs/generating-copy.ts'
import type { Job } from '../../work/jobs/job.ts'

const dismissals = createOneAtATime()

/** Dismisses a run that waits for an answer. Other jobs of its chat continue. */
export function WaitingRowDismiss({ job: { id, title, question, askers } }: { job: Job }) {
  const isRunning = dismissals.useIsRunning(id)

  async function dismiss() {
    try {
      // A chat is the first of its askers, followed by the jobs that ask.
      const asker = question?.ticketId ?? askers.at(-1) ?? id
      const { setSnapshot, loadTicket } = usePlivan.getState()
      // The server can dismiss only failed runs. A paused one no longer asks, and can be continued.
      setSnapshot(await api.tickets.pause(asker))
      // Until the chat has been read again, another press would pause all its jobs.
      if (asker !== id) await loadTicket(id).catch(() => {})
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
      // Otherwise a double click would also open the chat, whose link lies under the button.
      className="relative my-1 aria-disabled:pointer-events-auto"
    >
      {COPY.actions.dismiss}
    </Button>
  )
}
