import { fromKit } from '../kit-scripts/from-kit.ts'
import type { DesignWords, OverlayLayer } from './layer.ts'
import { PLACEMENTS } from './placements.ts'

/** The markup of a layer, or null when it cannot be drawn with its words. */
export function drawingOf(layer: OverlayLayer, duration: number) {
  try {
    return fromKit('OVERLAY').layerHTML(layer, duration)
  } catch {
    return null
  }
}

/** What the app lays over a video in its Reels, with the shop's words. */
export const chromeHTML = (words: DesignWords) =>
  fromKit('APPUI').ui(PLACEMENTS.ig_reels.ui, fromKit('OVERLAY').derive(words))
