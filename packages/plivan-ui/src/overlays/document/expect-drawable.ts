import { drawingOf } from '../entry/drawing.ts'
import { DESIGN_WORD_KEYS, type OverlayLayer } from '../entry/layer.ts'
import { refuse } from './read-values.ts'

type TextLayer = Extract<OverlayLayer, { k1: string }>

const ANY_WORD = 'Aa'

/** Draws a layer for a test. If a single word is missing, the refusal names it. */
export function expectDrawable(layer: TextLayer, duration: number, where: string) {
  if (canDraw(layer, duration)) return
  const missing = DESIGN_WORD_KEYS.filter((key) => !layer.words?.[key]?.trim()).find((key) =>
    canDraw({ ...layer, words: { ...layer.words, [key]: ANY_WORD } }, duration),
  )
  refuse(
    missing
      ? `${where}: it cannot be drawn without its ${missing}. Type one, or remove the overlay.`
      : `${where}: it cannot be drawn with these words. Fill in its words, or remove the overlay.`,
  )
}

const canDraw = (layer: TextLayer, duration: number) => drawingOf(layer, duration) !== null
