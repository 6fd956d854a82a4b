import type { Media } from '@plivan/contract/records/variant.ts'
import type { JobStatus } from './job-status.ts'

export const JOB_STEPS: Record<Media, readonly string[]> = {
  image: ['Planning', 'Making', 'Ready'],
  video: ['Planning', 'Key frames', 'Your approval', 'Making', 'Ready'],
}

const PLACES = { planning: 0, frames: 1, awaiting_frames: 2, rendering: 3, ready: 4 } as const

/** The index of the current step in `JOB_STEPS`. */
export function jobStepIndex(kind: Media, status: JobStatus, band: keyof typeof PLACES) {
  const place = PLACES[placeOf(status, band)]
  if (kind === 'video') return place
  return place === PLACES.planning ? 0 : place === PLACES.ready ? 2 : 1
}

function placeOf(status: JobStatus, band: keyof typeof PLACES): keyof typeof PLACES {
  switch (status) {
    case 'writing':
    case 'asking':
      return 'planning'
    // These statuses can occur at any step.
    case 'failed':
    case 'waiting_input':
    case 'awaiting_review':
      return band
    case 'planning':
    case 'frames':
    case 'awaiting_frames':
    case 'rendering':
    case 'ready':
      return status
  }
}
