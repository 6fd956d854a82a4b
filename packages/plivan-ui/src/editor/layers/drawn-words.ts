import { drawingOf } from '../../overlays/entry/drawing.ts'
import {
  DESIGN_WORD_KEYS,
  type DesignWordKey,
  type DesignWords,
  type OverlayLayer,
} from '../../overlays/entry/layer.ts'

/** The order of the text fields in the panel. */
export const WORD_SLOT_ORDER: readonly DesignWordKey[] = [
  ...(['offer', 'sentence', 'line', 'hook', 'band', 'small', 'btn'] as const),
  ...(['price', 'was', 'code', 'dates', 'event', 'extra', 'shop', 'site'] as const),
]

/** A text that occurs in no look. A look shows a word if its drawing changes with this text. */
const MARK = 'Qx7'

/** Returns the words that are visible in the layer. */
export function drawnWordSlots(layer: OverlayLayer): DesignWordKey[] {
  if (!('k1' in layer)) return []
  const draw = (words: DesignWords) => drawingOf({ ...layer, words }, layer.end)
  const own = layer.words ?? {}
  const filled = Object.fromEntries(
    DESIGN_WORD_KEYS.map((slot) => [slot, own[slot]?.trim() ? own[slot] : MARK]),
  )
  // Some looks draw nothing while a word is missing.
  const words = draw(own) === null ? filled : own
  const drawing = draw(words)
  if (drawing === null) return []
  return WORD_SLOT_ORDER.filter((slot) =>
    [`${words[slot] ?? ''}${MARK}`, MARK].some(
      (text) => draw({ ...words, [slot]: text }) !== drawing,
    ),
  )
}
