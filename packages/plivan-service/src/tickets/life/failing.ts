import type { Execution, TicketFile } from '../ticket-file.ts'
import { withRun } from '../ticket-file.ts'
import { plain, withResult } from './finishing.ts'
import { runNews, type Turn, turn } from './turn.ts'

export type Failure = Pick<
  Execution,
  | 'failureCode'
  | 'failureCause'
  | 'creditsReturned'
  | 'creditsHeld'
  | 'creditsNeeded'
  | 'creditsLeft'
>

/** Ends the run as failed. The fields of `failure` say why, and what happens to the credits. */
export function failRun(file: TicketFile, at: string, failure: Failure, why: string): Turn {
  const { failureCode, failureCause, creditsNeeded, creditsLeft } = failure
  const failed = withRun(file, {
    status: 'failed',
    gate: null,
    progress: null,
    error: why,
    finishedAt: at,
    dismissedAt: null,
    ...failure,
  })
  const payload = plain({ failureCode, failureCause, creditsNeeded, creditsLeft })
  return turn(
    withResult(failed, at, { kind: 'markdown', summary: why }),
    runNews(failed, 'execution.failed', why, payload),
  )
}

/** Stops the run for the operator. It keeps its results and can be continued without new costs. */
export function pauseRun(file: TicketFile, at: string): Turn {
  const paused = withRun(file, {
    status: 'cancelled',
    gate: null,
    progress: null,
    finishedAt: at,
    queuePosition: null,
    queueReason: null,
  })
  return turn(paused, runNews(paused, 'execution.cancelled', 'You paused the work'))
}
