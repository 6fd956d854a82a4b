import { SAME, thousandths } from '../../kit/player/clips.ts'
import { LINE_SHORTEST } from '../../overlays/entry/caption-lines.ts'
import type { Bar } from './bars.ts'
import type { EditorDocument } from './editor-document.ts'
import { SHORTEST } from './times.ts'

/**
 * Shifts overlays and captions with their pictures after `by` seconds of the film were removed at
 * `from`, or inserted if `by` is negative. Removes those that become too short.
 */
export function shiftedAfter(doc: EditorDocument, from: number, by: number): EditorDocument {
  if (by === 0) return doc
  const shiftAll = <Kept extends Bar>(bars: readonly Kept[], shortest: number) =>
    bars
      .map((bar) => ({
        ...bar,
        start: shifted(bar.start, from, by, 'start'),
        end: shifted(bar.end, from, by, 'end'),
      }))
      .filter(({ start, end }) => end - start >= shortest - SAME)
  return {
    ...doc,
    layers: shiftAll(doc.layers, SHORTEST),
    caps: doc.caps && { ...doc.caps, lines: shiftAll(doc.caps.lines, LINE_SHORTEST) },
  }
}

/** Returns the new time of a point in the film. */
export function shifted(seconds: number, from: number, by: number, edge: 'start' | 'end') {
  if (by > 0) {
    // Times within the removed section move to the cut.
    return seconds <= from + SAME ? seconds : Math.max(from, thousandths(seconds - by))
  }
  // A bar that ends where time is inserted keeps its end; one that starts there moves.
  const moves = edge === 'start' ? seconds >= from - SAME : seconds > from + SAME
  return moves ? thousandths(seconds - by) : seconds
}
