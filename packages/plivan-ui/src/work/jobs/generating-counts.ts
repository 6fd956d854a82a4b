import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useServerNow } from '../../kit/watch/now.ts'
import { GENERATING_CLOCK_MS } from '../constants.ts'
import { useTaskMockStore } from '../record/task-mock-store.ts'
import type { TaskRecords } from '../record/task-record.ts'
import { shownRun, workOfChats } from './chat-work.ts'
import { type StatusRead, workState } from './job-status.ts'
import { rememberLast } from './remember-last.ts'

/** The counts of the generating pill. The panel's rows use the same clock, so that both agree. */
export const useGeneratingCounts = () =>
  sharedCounts(
    usePlivan(({ tickets }) => tickets),
    useTaskMockStore(({ tasks }) => tasks),
    useServerNow(GENERATING_CLOCK_MS),
  )

export const generatingCounts = (
  tickets: AccountData['tickets'],
  records: TaskRecords,
  now: number,
) =>
  jobCounts(
    workOfChats(tickets, records).flatMap((work) => {
      const run = shownRun(work, now)
      return run ? { status: run.status, reviewVideos: work.toReview.length } : []
    }),
  )

const sharedCounts = rememberLast(generatingCounts)

interface Counted extends Pick<StatusRead, 'status'> {
  reviewVideos: number
}

/** The pill and the panel both use this, so that their counts agree. */
export function jobCounts(jobs: readonly Counted[]) {
  const counts = { generating: 0, toAnswer: 0, toReview: 0, failed: 0 }
  for (const { status, reviewVideos } of jobs) {
    const state = workState(status)
    if (state !== 'ready') counts[state] += 1
    counts.toReview += reviewVideos
  }
  return counts
}
