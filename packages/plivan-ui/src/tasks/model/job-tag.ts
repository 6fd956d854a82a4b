import { queuePlace } from '../../lib/words.ts'
import { failureReason } from '../entry/failure-text.ts'
import { issueTag } from './issue-tag.ts'
import { JOB_PILLS, type JobRow } from './job-rows.ts'

const COPY = {
  executing: 'Being made',
  pending: (place: string | null) => place ?? 'Waiting to start',
  review: 'To review',
  needsAttention: 'Needs you',
  input: 'Asks you',
  done: 'Done',
  paused: 'Paused',
  missing: 'Not made',
  starting: 'Starting',
}

/** The pill that tells where a job of a chat stands. */
export function jobTag(row: JobRow) {
  return { ...JOB_PILLS[row.state], label: labelOf(row) }
}

function labelOf({ state, ticket }: JobRow) {
  switch (state) {
    case 'pending': {
      const position = ticket?.execution.queuePosition ?? null
      return COPY.pending(position === null ? null : queuePlace(position))
    }
    case 'attention':
      return COPY.needsAttention
    case 'failed':
      if (ticket?.execution.status === 'failed') return failureReason(ticket.execution)
      return issueTag([ticket?.latestRequest?.analysisError]) ?? COPY.needsAttention
    case 'executing':
    case 'review':
    case 'input':
    case 'done':
    case 'paused':
    case 'missing':
    case 'starting':
      return COPY[state]
  }
}
