import type { Media } from '@plivan/contract/records/variant.ts'

/** What the service does with a chat, or what it waits for. */
export type JobStatus =
  | 'writing'
  | 'asking'
  | 'planning'
  | 'frames'
  | 'awaiting_frames'
  | 'awaiting_review'
  | 'rendering'
  | 'ready'
  | 'waiting_input'
  | 'failed'

export interface StatusRead {
  status: JobStatus
  /** What the run wants the operator to review. */
  waitsAt: 'videos' | 'review' | 'frames' | 'images' | null
  /** What the planner asks the operator for. */
  asks: 'question' | 'plan' | null
}

export interface RunRead extends StatusRead {
  kind: Media
  /** Whether `kind` is known, and not a guess. */
  named: boolean
}

const LIVE: readonly JobStatus[] = ['writing', 'planning', 'frames', 'rendering']
const FOR_YOU: readonly JobStatus[] = [
  'asking',
  'waiting_input',
  'awaiting_frames',
  'awaiting_review',
]

/** Whether the service is working and nothing waits for the operator. */
export const isLiveStatus = (status: JobStatus) => LIVE.includes(status)
export const waitsForYou = (status: JobStatus) => FOR_YOU.includes(status)

/** The group in which the pill and the panel count a status. */
export function workState(status: JobStatus) {
  if (isLiveStatus(status)) return 'generating'
  return waitsForYou(status) ? 'toAnswer' : status === 'failed' ? status : 'ready'
}

/** Whether a percentage is shown. While an answer is being written, the progress is unknown. */
export const showsPercent = (status: JobStatus) => isLiveStatus(status) && status !== 'writing'
/** Whether the generating panel opens when a chat reaches the status. */
export const opensOnArrival = (status: JobStatus) => !isLiveStatus(status)
