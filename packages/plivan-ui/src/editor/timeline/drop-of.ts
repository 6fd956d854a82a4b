import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { clipsDuration, clipStarts, thousandths } from '../../kit/player/clips.ts'

/**
 * Where a part lands when it is dropped at a second of the finished video: its new index, and when
 * it would start.
 */
export function dropOf(clips: readonly LibraryTextClip[], id: string, seconds: number) {
  const starts = clipStarts(clips)
  const middles = clips.flatMap((clip, at) =>
    clip.id === id ? [] : (starts[at] ?? 0) + (clip.out - clip.in) / 2,
  )
  const to = middles.filter((middle) => middle < seconds).length
  const before = clips.filter((clip) => clip.id !== id).slice(0, to)
  return { to, at: thousandths(clipsDuration(before)) }
}
