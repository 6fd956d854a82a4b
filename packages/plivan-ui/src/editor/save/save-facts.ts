import { clipsDuration, tenths } from '../../kit/player/clips.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { CANVAS, showsWholeFrame } from '../../overlays/entry/crop.ts'
import { isPicLayer } from '../../overlays/entry/layer.ts'
import type { EditorDocument } from '../document/editor-document.ts'
import { isWhole } from './save-check.ts'

/** The properties of a saved document for analytics. */
export function savedDocumentFacts(
  { layers, clips, caps, crop }: EditorDocument,
  sourceDuration: number,
  fullPicture: Box | null,
) {
  const pictures = layers.filter(isPicLayer)
  const hasCaptions = Boolean(caps?.lines.length)
  return {
    layer_count: layers.length,
    own_picture_count: pictures.length,
    logo_used: pictures.some(({ pic }) => pic.from === 'logo'),
    has_captions: hasCaptions,
    caption_style: hasCaptions ? caps?.style : undefined,
    clip_count: clips.length,
    was_cut: sourceDuration > 0 && !isWhole(clips, sourceDuration),
    cropped: !showsWholeFrame(crop, fullPicture ?? CANVAS),
    duration_s: tenths(clipsDuration(clips)),
  }
}
