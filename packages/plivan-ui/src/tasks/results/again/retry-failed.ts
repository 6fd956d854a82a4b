import { doneWithIssues, type TicketExecution } from '@plivan/contract/records/execution.ts'
import type { Ticket } from '@plivan/contract/records/ticket.ts'
import { lockHolds } from '../../../account/entry/plan-lock.ts'
import { createOneAtATime } from '../../../core/actions/one-at-a-time.ts'
import { toast } from '../../../kit/layers/toast.tsx'
import { showFailure } from '../../../work/answers/show-result.ts'
import { taskEvents } from '../../../work/reading/chat-events.ts'
import { videoTally } from '../../../work/runs/video-tally.ts'
import { startRun } from '../../../work/start/start-run.ts'
import { hasPlanAsShown } from '../../plan/plan-as-shown.ts'
import { shortOfCredits } from '../../plan/short-of-credits.ts'
import { RESULTS_COPY } from '../results-copy.ts'

const COPY = RESULTS_COPY.retry
const retries = createOneAtATime()

/** Retries the failed jobs of a finished round. */
export function useRetryFailed(ticket: Pick<Ticket, 'id' | 'execution'>) {
  const { id, execution } = ticket
  const can = doneWithIssues(execution)
  const again = execution.videosAgain || null
  const noun = videoTally(execution)?.noun ?? 'video'
  const credits = creditsToRetry(execution)
  return {
    can,
    failed: execution.partial?.failed.length ?? 0,
    /** The number of videos or pictures that are made again, or null if the service does not say. */
    again,
    noun,
    credits,
    busy: retries.useIsRunning(id),
    retry: () => void (can && retries.run(id, () => retry(id, { again, noun, credits }))),
  }
}

/** The credits that the failed jobs have returned. A retry charges them again. */
export const creditsToRetry = ({ partial, videos = [] }: TicketExecution) =>
  videos
    .filter(({ ticketRemoteId: job }) => partial?.failed.some(({ remoteId }) => remoteId === job))
    .reduce((sum, { creditsAgain }) => sum + (creditsAgain ?? 0), 0)

interface Retry {
  again: number | null
  noun: string
  credits: number
}

async function retry(id: string, { again, noun, credits }: Retry) {
  const report = taskEvents(id)
  const tell = (outcome: 'paywall' | 'short_of_credits' | 'accepted' | 'refused') =>
    report('task_execute_pressed', { button: 'retry_failed_jobs', outcome })
  if (lockHolds('make', 'job_retry')) return tell('paywall')
  if (credits > 0 && (await shortOfCredits(() => credits))) return tell('short_of_credits')
  try {
    if (!(await hasPlanAsShown(id))) return tell('refused')
    if ((await startRun(id)) === 'short_of_credits') return tell('short_of_credits')
    toast.success(again === null ? COPY.retrying : COPY.makingAgain(again, noun))
    tell('accepted')
  } catch (error) {
    showFailure(error, 'ticket_jobs_retry_failed')
    tell('refused')
  }
}
