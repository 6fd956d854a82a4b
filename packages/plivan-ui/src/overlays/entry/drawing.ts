import { fromKit } from '../kit-scripts/from-kit.ts'
import { DESIGN_WORD_KEYS, type DesignWords, type OverlayLayer } from './layer.ts'
import { PLACEMENTS } from './placements.ts'

/** The markup of a layer, or null if the layer cannot be drawn with its words. */
export function drawingOf(layer: OverlayLayer, duration: number) {
  try {
    return fromKit('OVERLAY').layerHTML(layer, duration)
  } catch {
    return null
  }
}

const ANY_WORD = 'Aa'

/**
 * The only word that a layer still needs to be drawn. Undefined if adding a single word is not
 * enough.
 */
export function missingWord(layer: Extract<OverlayLayer, { k1: string }>, duration: number) {
  const { words = {} } = layer
  const drawsWith = (more: DesignWords) =>
    drawingOf({ ...layer, words: { ...words, ...more } }, duration) !== null
  return DESIGN_WORD_KEYS.filter((key) => !words[key]?.trim()).find((key) =>
    drawsWith({ [key]: ANY_WORD }),
  )
}

/** The interface that the app shows over a video in Reels, with the shop's words. */
export const chromeHTML = (words: DesignWords) =>
  fromKit('APPUI').ui(PLACEMENTS.ig_reels.ui, fromKit('OVERLAY').derive(words))
