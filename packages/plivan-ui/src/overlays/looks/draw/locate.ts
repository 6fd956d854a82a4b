import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'

/** A file's last picture stands just before its end. */
const BEFORE_END = 0.001

/** Which kept part a second of the film shows, and what second of the source that is. */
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
