import type { LibraryTextClip } from '@plivan/contract/records/library-text.ts'
import { clipStarts, SAME, thousandths } from '../../kit/player/clips.ts'
import type { EditorDocument } from './editor-document.ts'
import { CUT_SHOWN } from './times.ts'

type Clips = readonly LibraryTextClip[]

const NO_CUT = { lead: 0, tail: 0 }

/** How much of the source is left out before the first part and after the last. */
export function cutEnds(clips: Clips, sourceDuration: number) {
  const [first, last] = [clips[0], clips.at(-1)]
  if (!first || !last) return NO_CUT
  const hasLength = Number.isFinite(sourceDuration) && sourceDuration > 0
  const lead = shownCut(first.in)
  const tail = hasLength ? shownCut(sourceDuration - last.out) : 0
  return lead || tail ? { lead, tail } : NO_CUT
}

const shownCut = (seconds: number) =>
  Number.isFinite(seconds) && seconds >= CUT_SHOWN - SAME ? thousandths(seconds) : 0

/** The index of the only part whose start differs, or -1 when anything else differs. */
function startTrimmed(before: Clips, after: Clips) {
  const isSame = (a: number, b: number) => Math.abs(a - b) <= SAME
  const sameEnds =
    before.length === after.length &&
    before.every((clip, at) => clip.id === after[at]?.id && isSame(clip.out, after[at].out))
  if (!sameEnds) return -1
  const moved = before.flatMap((clip, at) => (isSame(clip.in, after[at]?.in ?? clip.in) ? [] : at))
  return moved.length === 1 ? (moved[0] ?? -1) : -1
}

/** Returns how the film shifts while the start of a part is dragged, or null if it does not. */
export function startPull(doc: EditorDocument, draft: EditorDocument) {
  const index = startTrimmed(doc.clips, draft.clips)
  const [before, after] = [doc.clips[index], draft.clips[index]]
  if (!before || !after) return null
  const from = clipStarts(doc.clips)[index] ?? 0
  // Nothing moves before the start of the film.
  const by = Math.max(thousandths(after.in - before.in), -from)
  return Math.abs(by) <= SAME ? null : { index, from, by }
}
