import { EXECUTION_FAILURE_CODES, type ExecutionVideo } from '@plivan/contract/records/execution.ts'
import { FAILURE_COPY } from './failure-copy.ts'
import { failureLine } from './failure-credits.ts'
import type { Failure } from './failure-text.ts'

type Shortfall = Pick<Failure, 'creditsNeeded' | 'creditsLeft'>

/** The failure of one video. The number of missing credits may only be recorded in its run. */
export function videoFailure(video: ExecutionVideo, run: Shortfall = {}): Failure {
  const { reasonCode, creditsReturned, creditsNeeded, creditsLeft } = video
  const failureCode = EXECUTION_FAILURE_CODES.find((code) => code === reasonCode)
  const short = creditsNeeded != null || creditsLeft != null ? video : run
  return {
    failureCode: reasonCode === 'not_started' ? 'could_not_start' : (failureCode ?? null),
    // Only a failure settles the credits. For a video that was just not made, 0 means unknown.
    creditsReturned: failureCode ? (creditsReturned ?? null) : creditsReturned || null,
    creditsNeeded: short.creditsNeeded ?? null,
    creditsLeft: short.creditsLeft ?? null,
  }
}

/** Why a video was not made: "Skipped", "Took too long · 80 credits back". */
export function videoReasonLine(video: ExecutionVideo, run?: Shortfall) {
  const { short } = FAILURE_COPY
  const { reasonCode, creditsReturned } = video
  if (reasonCode === 'skipped') return short.skipped
  if (reasonCode !== 'paused' && reasonCode !== 'not_started') {
    return failureLine(videoFailure(video, run))
  }
  const reason = reasonCode === 'paused' ? short.paused : short.notStarted
  return creditsReturned ? `${reason} · ${short.creditsBack(creditsReturned)}` : reason
}
