import type { AccountData } from '../../core/store/plivan-state.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useNow } from '../../kit/watch/now.ts'
import { GENERATING_CLOCK_MS } from '../model/constants.ts'
import { rememberLast } from '../state/remember-last.ts'
import { shownRun, workOfChats } from './chat-work.ts'
import { type StatusRead, workState } from './job-status.ts'

/** The four counts of the generating pill. The panel's rows follow the same clock. */
export const useGeneratingCounts = () =>
  sharedCounts(
    usePlivan(({ tickets }) => tickets),
    useNow(GENERATING_CLOCK_MS),
  )

export const generatingCounts = (tickets: AccountData['tickets'], now: number) =>
  jobCounts(
    workOfChats(tickets).flatMap(({ card, toReview }) => {
      const run = shownRun(card, now)
      return run ? { status: run.status, reviewVideos: toReview.length } : []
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
