import { CH } from '../../overlays/entry/canvas.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { safeRect } from '../../overlays/entry/placements.ts'
import { canMove, isBand, layerBox, placedAt } from './layer-box.ts'

/** How far a band may be from a place and still count as being there, in canvas px. */
const AT_PLACE = 1

export const BAND_PLACES = ['top', 'middle', 'bottom'] as const
export type BandPlace = (typeof BAND_PLACES)[number]

/**
 * Returns the top of a band with that height, clear of the buttons that Instagram shows over the
 * video.
 */
function bandTop(place: BandPlace, height: number) {
  const safe = safeRect('ig_reels')
  const tops = { top: safe.y, middle: (CH - height) / 2, bottom: safe.y + safe.h - height }
  return Math.round(tops[place])
}

export const bandPlaced = <Layer extends OverlayLayer>(layer: Layer, place: BandPlace): Layer =>
  canMove(layer) && isBand(layer)
    ? placedAt(layer, layer.x, bandTop(place, layerBox(layer).h))
    : layer

export function bandPlace(layer: OverlayLayer) {
  if (!isBand(layer)) return null
  const { y, h } = layerBox(layer)
  return BAND_PLACES.find((place) => Math.abs(bandTop(place, h) - y) <= AT_PLACE) ?? null
}
