import { drawingOf, missingWord } from '../entry/drawing.ts'
import type { OverlayLayer } from '../entry/layer.ts'
import { refuse } from './read-values.ts'

type TextLayer = Extract<OverlayLayer, { k1: string }>

/** Refuses a layer that cannot be drawn. If only one word is missing, the message names it. */
export function expectDrawable(layer: TextLayer, duration: number, where: string) {
  if (drawingOf(layer, duration) !== null) return
  const missing = missingWord(layer, duration)
  refuse(
    missing
      ? `${where}: it cannot be drawn without its ${missing}. Type one, or remove the overlay.`
      : `${where}: it cannot be drawn with these words. Fill in its words, or remove the overlay.`,
  )
}
