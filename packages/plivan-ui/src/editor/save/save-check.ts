import { SAME } from '../../kit/player/clips.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { checkDocument } from '../../overlays/entry/check-document.ts'
import { CANVAS, showsWholeFrame } from '../../overlays/entry/crop.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { drawnWordSlots } from '../layers/drawn-words.ts'
import { isUnwritten } from '../layers/look-words.ts'

/** Returns the content of the text version to save, or the reason why it cannot be saved. */
export function saveCheck(doc: EditorDocument, sourceDuration: number, fullPicture: Box | null) {
  if (nothingToSave(doc, sourceDuration, fullPicture)) {
    return { ok: false, problem: TEXT_EDITOR_COPY.save.nothing } as const
  }
  const { layers, clips, caps } = doc
  for (const layer of layers) {
    const text = unwrittenWord(layer)
    if (!text) continue
    return { ok: false, problem: TEXT_EDITOR_COPY.save.unwritten(text), layerId: layer.id } as const
  }
  // A picture always keeps its crop, which also sets its shape.
  const crop = fullPicture || !showsWholeFrame(doc.crop, CANVAS) ? doc.crop : null
  return checkDocument({ layers, edits: { clips, caps, crop } }, sourceDuration)
}

const nothingToSave = (
  { layers, clips, caps, crop }: EditorDocument,
  sourceDuration: number,
  fullPicture: Box | null,
) =>
  layers.length === 0 &&
  isWhole(clips, sourceDuration) &&
  !caps?.lines.some(({ text }) => text.trim()) &&
  showsWholeFrame(crop, fullPicture ?? CANVAS)

/** The placeholder that a layer shows for a word that the operator has not written yet. */
function unwrittenWord(layer: OverlayLayer) {
  const words = Object.entries(('words' in layer && layer.words) || {})
  const isDrawn = (slot: string) => drawnWordSlots(layer).some((drawn) => drawn === slot)
  return words.find(([slot, text]) => isUnwritten(text) && isDrawn(slot))?.[1]
}

/** Whether the clips still cover the whole source. */
export function isWhole(clips: EditorDocument['clips'], sourceDuration: number) {
  const [clip] = clips
  return clips.length === 1 && clip?.in === 0 && Math.abs(clip.out - sourceDuration) <= SAME
}
