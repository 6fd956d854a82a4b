import { KEYFRAME_STEP, VIDEO_LAST_GATE } from '../../work/constants.ts'
import { gatePending } from '../../work/results/to-review.ts'
import { heldJobIds, reviewableTickets, type RoundJob } from '../model/jobs/round-jobs.ts'
import { NOW_COPY } from './now-copy.ts'

/** Why the pictures of a round that also makes videos cannot be seen yet, or null. */
export function mixedRoundLine(jobs: readonly RoundJob[]) {
  if (heldJobIds(jobs).size === 0) return null
  const steps = reviewableTickets(jobs).flatMap((ticket) =>
    gatePending(ticket).map(({ step }) => step),
  )
  return steps.some((step) => step === KEYFRAME_STEP || step === VIDEO_LAST_GATE)
    ? NOW_COPY.picturesAfterReview
    : NOW_COPY.picturesAfterVideos
}
