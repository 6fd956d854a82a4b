import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'

/*
 * A cut video has two time axes, both in seconds. Source time counts in the file. Finished time
 * counts in what the viewer sees: the kept clips, one after another without a gap.
 */

/** Two times closer than this are the same moment. */
export const SAME = 0.01
/** The very end shows the picture this long before the last clip ends. */
export const BEFORE_END = 0.05

type Clips = readonly LibraryTextClip[]

/** The length of the finished video. */
export const clipsDuration = (clips: Clips) =>
  clips.reduce((sum, clip) => sum + clip.out - clip.in, 0)

/** Where each clip starts in finished time; one more entry holds the end. */
export function clipStarts(clips: Clips) {
  const starts = [0]
  let end = 0
  for (const clip of clips) starts.push((end += clip.out - clip.in))
  return starts
}

/** The index of the clip that shows a second of the source, or -1 if it was cut away. */
export const holdingClip = (clips: Clips, source: number) =>
  clips.findIndex((clip) => holds(clip, source))

export const holds = (clip: LibraryTextClip, source: number) =>
  source >= clip.in - SAME && source <= clip.out + SAME

/** Which clip plays at a finished second, and what second of the source it shows. */
export function locate(clips: Clips, seconds: number) {
  const starts = clipStarts(clips)
  const last = clips.at(-1)
  if (!last) throw new Error('locate: a document always keeps one clip')
  if (seconds >= clipsDuration(clips) - SAME) {
    const source = Math.max(last.in, last.out - BEFORE_END)
    return { clip: last, index: clips.length - 1, source }
  }
  // Where two clips meet, the later one shows.
  const index = Math.max(
    clips.findLastIndex((_, at) => (starts[at] ?? 0) <= seconds + SAME),
    0,
  )
  const clip = clips[index] ?? last
  return { clip, index, source: within(clip, clip.in + seconds - (starts[index] ?? 0)) }
}

/** The finished second that shows a second of the source; for what was cut away, the nearest cut. */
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
 * Returns the second at which something shown from `start` to `end` can be cut, or null. The parts
 * that are kept must last at least `shortest`.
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
