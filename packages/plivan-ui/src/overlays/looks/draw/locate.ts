import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'

/** The latest position at which a file still shows its last frame, in seconds before its end. */
const BEFORE_END = 0.001

/**
 * The kept part that plays at a second of the finished video, and the matching second of the
 * source.
 */
export function locate(clips: readonly LibraryTextClip[], seconds: number) {
  let start = 0
  for (const [index, clip] of clips.entries()) {
    const length = clip.out - clip.in
    if (seconds < start + length || index === clips.length - 1) {
      const source = clip.in + Math.max(0, seconds - start)
      return { clip, index, source: Math.max(clip.in, Math.min(source, clip.out - BEFORE_END)) }
    }
    start += length
  }
  return null
}
