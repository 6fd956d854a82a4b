import { isLiveStatus, waitsForYou } from '../../work/jobs/job-status.ts'
import type { Job } from '../../work/jobs/job.ts'

export type SegmentState = 'done' | 'now' | 'wait' | 'failed' | 'todo'

/** What the bar of a step shows. The steps count from 0. */
export function segmentState(
  { status, stepIndex }: Pick<Job, 'status' | 'stepIndex'>,
  step: number,
): SegmentState {
  if (step !== stepIndex) return step < stepIndex ? 'done' : 'todo'
  if (isLiveStatus(status)) return 'now'
  if (waitsForYou(status)) return 'wait'
  return status === 'failed' ? 'failed' : 'done'
}
