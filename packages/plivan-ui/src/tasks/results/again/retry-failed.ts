import { doneWithIssues } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { startRun } from '../../../work/start/start-run.ts'
import { hasPlanAsShown } from '../../plan/plan-as-shown.ts'
import { RESULTS_COPY } from '../results-copy.ts'

const COPY = RESULTS_COPY.retry
const retries = createOneAtATime()

/** Runs the failed jobs of a finished round again. */
export function useRetryFailed(ticket: Pick<Ticket, 'id' | 'execution'>) {
  const { id, execution } = ticket
  const can = doneWithIssues(execution)
  const again = execution.videosAgain || null
  return {
    can,
    failed: execution.partial?.failed.length ?? 0,
    /** How many videos it makes again, where the service tells. */
    again,
    busy: retries.useIsRunning(id),
    retry: () => void (can && retries.run(id, () => retry(id, again))),
  }
}

async function retry(id: string, again: number | null) {
  const report = taskEvents(id)
  const tell = (outcome: 'paywall' | 'accepted' | 'refused') =>
    report('task_execute_pressed', { button: 'retry_failed_jobs', outcome })
  if (lockHolds('make', 'job_retry')) return tell('paywall')
  try {
    if (!(await hasPlanAsShown(id))) return tell('refused')
    await startRun(id)
    toast.success(again === null ? COPY.retrying : COPY.makingAgain(again))
    tell('accepted')
  } catch (error) {
    showFailure(error, 'ticket_jobs_retry_failed')
    tell('refused')
  }
}
