import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import {
  clipsDuration,
  clipStarts,
  finishedOf,
  holds,
  locate,
  SAME,
} from '../../kit/player/clips.ts'

type Clips = readonly LibraryTextClip[]

/**
 * Returns the playhead's new time after the parts change: the new time of its picture, or the
 * nearest cut if that picture was removed. Null if neither the picture nor its time changes.
 */
export function playheadAfter(before: Clips, after: Clips, seconds: number) {
  const length = clipsDuration(before)
  if (length === 0) return 0
  if (seconds >= length - SAME) return clipsDuration(after)
  const { clip, source } = locate(before, seconds)
  const next = placeOf(clip, source, after)
  const isSame = (a: number, b: number) => Math.abs(a - b) <= SAME
  return isSame(next, seconds) && isSame(locate(after, next).source, source) ? null : next
}

/** Returns the new film time of a source time, preferably in the part that was on screen. */
function placeOf({ id }: LibraryTextClip, source: number, clips: Clips) {
  const index = clips.findIndex((clip) => clip.id === id)
  const shown = clips[index]
  return shown && holds(shown, source)
    ? (clipStarts(clips)[index] ?? 0) + finishedOf([shown], source)
    : finishedOf(clips, source)
}
