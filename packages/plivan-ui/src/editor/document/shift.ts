import { SAME, thousandths } from '../../kit/player/clips.ts'
import { LINE_SHORTEST } from '../../overlays/entry/caption-lines.ts'
import type { Bar } from './bars.ts'
import type { EditorDocument } from './editor-document.ts'
import { SHORTEST } from './times.ts'

/**
 * Moves overlays and captions with the pictures they lie on, after `by` seconds of the film went
 * away at `from`, or came there if `by` is negative. What has nothing left to lie on goes too.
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

/** Where a second of the film lands. */
export function shifted(seconds: number, from: number, by: number, edge: 'start' | 'end') {
  if (by > 0) {
    // What stood on the stretch that went lands on the cut, and never before the start of the film.
    return seconds <= from + SAME ? seconds : Math.max(from, thousandths(seconds - by))
  }
  // What ends where the new stretch comes stays as it is; what starts there moves along.
  const moves = edge === 'start' ? seconds >= from - SAME : seconds > from + SAME
  return moves ? thousandths(seconds - by) : seconds
}
