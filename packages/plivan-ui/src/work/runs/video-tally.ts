import type { ExecutionVideo, TicketExecution } from '@plivan/contract/records/execution.ts'
import { failureKind } from './failure-text.ts'
import { videoFailure } from './video-failure.ts'
import { VIDEOS_COPY } from './videos-copy.ts'

type Run = Pick<TicketExecution, 'videos' | 'videosPlanned'>

export interface VideoCounts {
  planned: number
  made: number
  notMade: number
  making: number
}

/** Null for a run that does not report its videos. */
export function videoCounts({ videos, videosPlanned }: Run): VideoCounts | null {
  const planned = Math.max(videosPlanned ?? 0, videos?.length ?? 0)
  if (!videos || planned === 0) return null
  const made = videos.filter(({ state }) => state === 'made').length
  const notMade = videos.filter(isNotMade).length
  return { planned, made, notMade, making: videos.length - made - notMade }
}

const isNotMade = ({ state }: ExecutionVideo) => state === 'not_made'

export type VideoTally = NonNullable<ReturnType<typeof videoTally>>

/** What happened to each planned video, and why some were not made. */
export function videoTally(execution: Run) {
  const counts = videoCounts(execution)
  if (!counts) return null
  const videos = (execution.videos ?? []).toSorted((a, b) => a.index - b.index)
  return {
    ...counts,
    /** The number of planned videos that have not started yet. */
    waiting: Math.max(counts.planned - videos.length, 0),
    videos,
    noun: nounOf(videos),
    stop: videoStop(videos.filter(isNotMade)),
  }
}

/** "video", "picture", or a word for both. */
function nounOf(videos: readonly ExecutionVideo[]) {
  const [first] = videos
  const media = first?.media ?? 'video'
  return VIDEOS_COPY.nouns[videos.every((video) => video.media === media) ? media : 'mixed']
}

/** When the first of these videos stopped, and why. The reason is "other" if they differ. */
export function videoStop(notMade: readonly ExecutionVideo[]) {
  if (notMade.length === 0) return null
  const reasons = new Set(notMade.map(stopReason))
  const [first] = notMade
    .flatMap(({ at }) => (at && !Number.isNaN(Date.parse(at)) ? at : []))
    .sort((a, b) => Date.parse(a) - Date.parse(b))
  const [reason = 'other'] = reasons
  return {
    at: first ?? null,
    reason: reasons.size === 1 ? reason : 'other',
    creditsShort: reasons.has('credits'),
  }
}

const stopReason = (video: ExecutionVideo) =>
  video.reasonCode === 'skipped' || video.reasonCode === 'paused'
    ? video.reasonCode
    : failureKind(videoFailure(video))
