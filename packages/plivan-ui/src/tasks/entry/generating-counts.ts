import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/now.ts'
import { shownWork } from './chat-work.ts'
import { type StatusRead, workState } from './job-status.ts'

/** The four counts of the generating pill. */
export const useGeneratingCounts = () =>
  generatingCounts(
    usePlivan(({ tickets }) => tickets),
    useNow(),
  )

export const generatingCounts = (tickets: AccountData['tickets'], now: number) =>
  jobCounts(
    shownWork(tickets, now).map(({ status, toReview }) => ({
      status,
      reviewVideos: toReview.length,
    })),
  )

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
