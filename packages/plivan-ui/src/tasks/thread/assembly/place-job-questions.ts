import type { AccountData } from '../../../core/store/plivan-state.ts'
import { pendingQuestion } from '../../../work/questions/pending-question.ts'
import type { JobRow } from '../../../work/reading/job-rows.ts'
import { lastAnswered } from '../../model/messages/thread-items.ts'
import { timeOf } from '../../model/time-of.ts'
import type { Placed } from './thread-entry.ts'

/**
 * Places a job's open question where it was asked, and its last answered one where it was answered.
 */
export const placeJobQuestions = (
  rows: readonly JobRow[],
  snapshots: AccountData['snapshots'],
): Placed[] =>
  rows.flatMap(({ job, ticket }) => {
    const snapshot = ticket && snapshots[ticket.id]
    if (!snapshot) return []
    const message = pendingQuestion(snapshot) ?? lastAnswered(snapshot)?.reply
    if (!message) return []
    const entry = {
      kind: 'jobQuestion',
      key: `job-question-${ticket.id}`,
      snapshot,
      label: job.label || null,
    } as const
    return { at: timeOf(message.createdAt), entry }
  })
