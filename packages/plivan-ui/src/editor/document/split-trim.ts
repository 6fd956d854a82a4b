import { cutAt } from '../../kit/player/clips.ts'
import { lineSplitRefusal, lineTrimmed } from '../../overlays/entry/caption-lines.ts'
import { DESIGN_CLIPS_MAX, DESIGN_LAYERS_MAX } from '../../overlays/entry/design-limits.ts'
import { partCutAt, trimmedClip } from './clip-edits.ts'
import type { EditorDocument } from './editor-document.ts'
import { SHORTEST } from './times.ts'

/** An overlay, a caption line or a part of the video on the timeline. */
export interface Target {
  kind: 'layer' | 'line' | 'clip'
  id: string
}

/**
 * `playhead`: the playhead is outside the target or too close to one end. `full`: the video already
 * has the maximum number of parts, overlays or caption lines.
 */
export type SplitRefusal = 'playhead' | 'full'

/** Returns why the target cannot be split at that time, or null if it can. */
export function splitRefusal(
  doc: EditorDocument,
  { kind, id }: Target,
  seconds: number,
): SplitRefusal | null {
  if (kind === 'clip') {
    if (partCutAt(doc, id, seconds) === null) return 'playhead'
    return doc.clips.length >= DESIGN_CLIPS_MAX ? 'full' : null
  }
  if (kind === 'line') return doc.caps ? lineSplitRefusal(doc.caps, id, seconds) : 'playhead'
  const layer = doc.layers.find((other) => other.id === id)
  if (!layer || cutAt(layer, seconds, SHORTEST) === null) return 'playhead'
  return doc.layers.length >= DESIGN_LAYERS_MAX ? 'full' : null
}

/** Splits an overlay in two; the second half gets the new id. */
export function splitLayerAt(
  doc: EditorDocument,
  id: string,
  seconds: number,
  newId: string,
): EditorDocument {
  const index = doc.layers.findIndex((layer) => layer.id === id)
  const layer = doc.layers[index]
  const cut = layer && cutAt(layer, seconds, SHORTEST)
  const isTaken = doc.layers.some((other) => other.id === newId)
  if (!layer || !cut || isTaken || splitRefusal(doc, { kind: 'layer', id }, seconds)) return doc
  const halves = [
    { ...layer, end: cut },
    { ...layer, id: newId, start: cut },
  ]
  return { ...doc, layers: doc.layers.toSpliced(index, 1, ...halves) }
}

/** Moves the start or the end of the target to a time in the film. */
export function trimmedAt(
  doc: EditorDocument,
  { kind, id }: Target,
  edge: 'start' | 'end',
  seconds: number,
  sourceDuration = Infinity,
): EditorDocument {
  if (kind === 'clip') {
    const cut = partCutAt(doc, id, seconds)
    const side = edge === 'start' ? 'in' : 'out'
    return cut === null ? doc : trimmedClip(doc, id, side, cut, sourceDuration)
  }
  if (kind === 'line') {
    const caps = doc.caps && lineTrimmed(doc.caps, id, edge, seconds)
    return caps === doc.caps ? doc : { ...doc, caps }
  }
  return trimmedLayerAt(doc, id, edge, seconds)
}

function trimmedLayerAt(doc: EditorDocument, id: string, edge: 'start' | 'end', seconds: number) {
  const index = doc.layers.findIndex((layer) => layer.id === id)
  const layer = doc.layers[index]
  const cut = layer && cutAt(layer, seconds, SHORTEST, edge === 'start' ? 'after' : 'before')
  if (!layer || cut == null) return doc
  return { ...doc, layers: doc.layers.with(index, { ...layer, [edge]: cut }) }
}
