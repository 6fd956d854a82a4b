import { IDLE_EXECUTION, waitsForMeta } from '@plivan/contract/records/execution.ts'
import { failureSummary } from '../../kit/failure-parts.ts'
import { queuePlace } from '../../lib/words.ts'
import { failureText } from '../entry/failure-text.ts'
import { isListedFailed, type JobRow, type JobsParent, type JobState } from './job-rows.ts'

/** Why one job of a chat failed, or null for one that did not. */
export function failedJobReason({ job, ticket }: JobRow, parent: JobsParent) {
  if (ticket?.execution.status === 'failed') return failureText(ticket.execution)
  // The round only reports that the job failed, not why.
  return isListedFailed(job.remoteId, parent) ? failureText(IDLE_EXECUTION) : null
}

/** The status line of a job, or an empty text. */
export function jobLine(row: JobRow, parent: JobsParent) {
  const { ticket, state } = row
  const reason = state === 'failed' || state === 'missing' ? failedJobReason(row, parent) : null
  if (reason !== null) return failureSummary(reason)
  if (!ticket) return ''
  const { execution } = ticket
  const isQueued = state === 'pending' && !waitsForMeta(execution)
  if (isQueued) return execution.queuePosition === null ? '' : queuePlace(execution.queuePosition)
  return REPORTING.includes(state) ? (execution.progress?.trim() ?? '') : ''
}

/** In these states the last reported line is still true. */
const REPORTING: readonly JobState[] = ['executing', 'attention', 'pending']
