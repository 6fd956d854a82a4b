import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'

/*
 * A cut video has two time axes, both in seconds. Source time is the position in the file. Finished
 * time is the position in the cut video, which plays the kept clips one after another without gaps.
 */

/** Times less than this apart count as the same moment. */
export const SAME = 0.01
/** At the very end, the player shows the frame this long before the end of the last clip. */
export const BEFORE_END = 0.05

type Clips = readonly LibraryTextClip[]

/** The length of the finished video. */
export const clipsDuration = (clips: Clips) =>
  clips.reduce((sum, clip) => sum + clip.out - clip.in, 0)

/** The start of each clip in finished time, followed by the end of the last one. */
export function clipStarts(clips: Clips) {
  const starts = [0]
  let end = 0
  for (const clip of clips) starts.push((end += clip.out - clip.in))
  return starts
}

/** The index of the clip that contains a source time, or -1 if that time was cut out. */
export const holdingClip = (clips: Clips, source: number) =>
  clips.findIndex((clip) => holds(clip, source))

export const holds = (clip: LibraryTextClip, source: number) =>
  source >= clip.in - SAME && source <= clip.out + SAME

/** Converts a finished time to its clip and source time. */
export function locate(clips: Clips, seconds: number) {
  const starts = clipStarts(clips)
  const last = clips.at(-1)
  if (!last) throw new Error('locate: a document always keeps one clip')
  if (seconds >= clipsDuration(clips) - SAME) {
    const source = Math.max(last.in, last.out - BEFORE_END)
    return { clip: last, index: clips.length - 1, source }
  }
  // Where two clips meet, the later one is shown.
  const index = Math.max(
    clips.findLastIndex((_, at) => (starts[at] ?? 0) <= seconds + SAME),
    0,
  )
  const clip = clips[index] ?? last
  return { clip, index, source: within(clip, clip.in + seconds - (starts[index] ?? 0)) }
}

/** Converts a source time to finished time. A time that was cut out becomes the nearest cut. */
export function finishedOf(clips: Clips, source: number) {
  const starts = clipStarts(clips)
  const index = holdingClip(clips, source)
  const holding = clips[index]
  if (holding) return (starts[index] ?? 0) + within(holding, source) - holding.in

  let nearest = { distance: Infinity, finished: 0 }
  for (const [at, clip] of clips.entries()) {
    for (const [edge, finished = 0] of [
      [clip.in, starts[at]],
      [clip.out, starts[at + 1]],
    ] as const) {
      const distance = Math.abs(source - edge)
      if (distance < nearest.distance) nearest = { distance, finished }
    }
  }
  return nearest.finished
}

const within = (clip: LibraryTextClip, source: number) =>
  Math.min(Math.max(source, clip.in), clip.out)

export const tenths = (seconds: number) => Math.round(seconds * 10) / 10
export const thousandths = (seconds: number) => Math.round(seconds * 1000) / 1000

/**
 * Returns the time, rounded to milliseconds, if something shown from `start` to `end` can be cut
 * there, otherwise null. The kept parts must last at least `shortest`.
 */
export function cutAt(
  { start, end }: { start: number; end: number },
  seconds: number,
  shortest: number,
  keeps: 'both' | 'before' | 'after' = 'both',
) {
  if (!Number.isFinite(seconds)) return null
  const cut = thousandths(seconds)
  if (cut <= start + SAME || cut >= end - SAME) return null
  const least = shortest - SAME
  const isLongEnough =
    (keeps === 'after' || cut - start >= least) && (keeps === 'before' || end - cut >= least)
  return isLongEnough ? cut : null
}
