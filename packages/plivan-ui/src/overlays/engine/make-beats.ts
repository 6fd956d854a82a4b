import type { Box } from '../entry/canvas.ts'
import { areaOf, largest, shared, toBox } from './boxes.ts'
import type { Layout, LayoutSample } from './layout.ts'
import type { Beat } from './plan-record.ts'

const SHORTEST_SHOT = 0.3
const SHORTEST_BEAT = 1.2
/** Beats of at least this many seconds may be split if the video has too few beats. */
const SPLIT_FROM = 3.6
const USUAL_BEAT = 3.5
const FEWEST_BEATS = 3
/**
 * A shot counts as reframed if its main part overlaps its earlier position by less than this share.
 */
const SAME_PLACE = 0.5

type Stretch = Pick<Beat, 't0' | 't1' | 'cut'>

/** Cuts a video into stretches in which texts can keep their position. */
export function makeBeats({ duration, cuts, samples }: Layout): Beat[] {
  const inside = cuts.filter((cut) => cut > SHORTEST_SHOT && cut < duration - SHORTEST_SHOT)
  const edges = [0, ...inside, duration]
  const shots = edges.slice(1).map((t1, at) => ({ t0: edges[at] ?? 0, t1, cut: at > 0 }))
  const stretches = withoutShort(
    splitUp(
      shots.flatMap((shot) => byReframing(shot, samples)),
      duration,
    ),
  )
  return stretches.map((stretch, i) => ({ ...stretch, i, last: i === stretches.length - 1 }))
}

/** Splits a shot wherever its main part has moved. */
function byReframing({ t0, t1, cut }: Stretch, samples: readonly LayoutSample[]) {
  const starts = [t0]
  let reference: Box | null = null
  for (const sample of samples.filter(({ t }) => t >= t0 && t < t1)) {
    const box = keyBox(sample)
    const since = sample.t - (starts.at(-1) ?? t0)
    const isApart =
      reference && box && since >= SHORTEST_BEAT && t1 - sample.t >= SHORTEST_BEAT
        ? overlap(reference, box) < SAME_PLACE
        : false
    if (isApart) starts.push(sample.t)
    if (isApart || !reference) reference = box
  }
  return starts.map((start, at) => ({
    t0: start,
    t1: starts[at + 1] ?? t1,
    cut: at === 0 && cut,
  }))
}

/**
 * The main part of the picture: the largest face, or else the largest person or centre of
 * attention.
 */
function keyBox({ faces, people, attention }: LayoutSample) {
  const [boxes = []] = [faces, people, attention].filter(({ length }) => length > 0)
  return largest(boxes.map(toBox))
}

function overlap(a: Box, b: Box) {
  const both = shared(a, b)
  const area = both ? areaOf(both) : 0
  return area / (areaOf(a) + areaOf(b) - area)
}

function splitUp(stretches: Stretch[], duration: number) {
  const wanted = Math.max(FEWEST_BEATS, Math.round(duration / USUAL_BEAT))
  const beats = [...stretches]
  while (beats.length < wanted) {
    const longest = beats.reduce((best, beat) => (lengthOf(beat) > lengthOf(best) ? beat : best))
    if (lengthOf(longest) < SPLIT_FROM) break
    const middle = Math.round(50 * (longest.t0 + longest.t1)) / 100
    beats.splice(
      beats.indexOf(longest),
      1,
      { ...longest, t1: middle },
      { ...longest, t0: middle, cut: false },
    )
  }
  return beats
}

const lengthOf = ({ t0, t1 }: Stretch) => t1 - t0

/** Merges each short beat into the previous one, and a short first beat into the second. */
function withoutShort(stretches: Stretch[]) {
  const beats = [...stretches]
  for (let at = beats.length - 1; at >= 0; at -= 1) {
    const beat = beats[at]
    if (!beat || beats.length === 1 || lengthOf(beat) >= SHORTEST_BEAT) continue
    const before = beats[at - 1]
    const after = beats[at + 1]
    if (before) beats.splice(at - 1, 2, { ...before, t1: beat.t1 })
    else if (after) beats.splice(at, 2, { t0: beat.t0, t1: after.t1, cut: false })
  }
  return beats
}
