import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { clipStarts, locate, SAME, tenths, thousandths } from '../../kit/player/clips.ts'
import { clamp } from '../../lib/clamp.ts'
import type { EditorDocument } from './editor-document.ts'
import { shiftedAfter } from './shift.ts'
import { CLIP_SHORTEST } from './times.ts'

/*
 * These functions edit the kept parts of a video. They return the same document object if a change
 * is not possible.
 */

/** Splits the part that plays at a second of the finished film. */
export function splitAt(doc: EditorDocument, seconds: number): EditorDocument {
  const { clip, index, source } = locate(doc.clips, seconds)
  const cut = thousandths(source)
  if (!leavesBoth(clip, cut)) return doc
  const halves = [
    { ...clip, out: cut },
    { id: nextClipId(doc.clips), in: cut, out: clip.out },
  ]
  return { ...doc, clips: doc.clips.toSpliced(index, 1, ...halves) }
}

/** Returns the source time at which a part would be split, or null if it cannot be split there. */
export function partCutAt(doc: EditorDocument, id: string, seconds: number) {
  if (doc.clips.length === 0 || !Number.isFinite(seconds)) return null
  const { clip, source } = locate(doc.clips, seconds)
  const cut = thousandths(source)
  return clip.id === id && leavesBoth(clip, cut) ? cut : null
}

const leavesBoth = (clip: LibraryTextClip, cut: number) =>
  Math.min(cut - clip.in, clip.out - cut) >= CLIP_SHORTEST - SAME

/** Moves one edge of a part to a time in the source. Everything after it in the film shifts along. */
export function trimmedClip(
  doc: EditorDocument,
  id: string,
  edge: 'in' | 'out',
  sourceSeconds: number,
  sourceDuration = Infinity,
): EditorDocument {
  const index = doc.clips.findIndex((clip) => clip.id === id)
  const clip = doc.clips[index]
  if (!clip || !Number.isFinite(sourceSeconds)) return doc
  const wanted = tenths(sourceSeconds)
  const next =
    edge === 'in'
      ? clamp(wanted, 0, thousandths(clip.out - CLIP_SHORTEST))
      : Math.min(sourceDuration, Math.max(wanted, thousandths(clip.in + CLIP_SHORTEST)))
  if (Math.abs(next - clip[edge]) <= SAME) return doc

  const start = clipStarts(doc.clips)[index] ?? 0
  const [from, by] =
    edge === 'in'
      ? [start, thousandths(next - clip.in)]
      : [thousandths(start + Math.min(next, clip.out) - clip.in), thousandths(clip.out - next)]
  const clips = doc.clips.with(index, { ...clip, [edge]: next })
  return shiftedAfter({ ...doc, clips }, from, by)
}

/** Removes a part, unless it is the only one. */
export function removedClip(doc: EditorDocument, id: string): EditorDocument {
  const index = doc.clips.findIndex((clip) => clip.id === id)
  const clip = doc.clips[index]
  if (!clip || doc.clips.length === 1) return doc
  const start = clipStarts(doc.clips)[index] ?? 0
  const clips = doc.clips.toSpliced(index, 1)
  return shiftedAfter({ ...doc, clips }, start, thousandths(clip.out - clip.in))
}

/** Moves a part to another position. Overlays and captions keep their times. */
export function movedClip(doc: EditorDocument, id: string, toIndex: number): EditorDocument {
  const from = doc.clips.findIndex((clip) => clip.id === id)
  const clip = doc.clips[from]
  const to = clamp(Math.round(toIndex), 0, doc.clips.length - 1)
  if (!clip || to === from) return doc
  return { ...doc, clips: doc.clips.toSpliced(from, 1).toSpliced(to, 0, clip) }
}

function nextClipId(clips: readonly LibraryTextClip[]) {
  const taken = new Set(clips.map(({ id }) => id))
  let number = clips.length
  while (taken.has(`c${number}`)) number += 1
  return `c${number}`
}
