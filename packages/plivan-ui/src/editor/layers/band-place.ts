import type { LibraryTextCrop } from '@plivan/contract/records/library-text.ts'
import { CANVAS } from '../../overlays/entry/crop.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { landingArea } from './landing-area.ts'
import { canMove, isBand, layerBox, placedAt } from './layer-box.ts'

/** How far a band may be from a place and still count as being there, in canvas px. */
const AT_PLACE = 1

export const BAND_PLACES = ['top', 'middle', 'bottom'] as const
export type BandPlace = (typeof BAND_PLACES)[number]

/**
 * Returns the top of a band with that height, inside the crop and clear of the buttons that
 * Instagram shows over the video.
 */
function bandTop(place: BandPlace, height: number, crop: LibraryTextCrop | null) {
  const area = landingArea(crop)
  const { y, h } = crop ?? CANVAS
  const tops = { top: area.y, middle: y + (h - height) / 2, bottom: area.y + area.h - height }
  return Math.round(tops[place])
}

export const bandPlaced = <Layer extends OverlayLayer>(
  layer: Layer,
  place: BandPlace,
  crop: LibraryTextCrop | null = null,
): Layer =>
  canMove(layer) && isBand(layer)
    ? placedAt(layer, layer.x, bandTop(place, layerBox(layer).h, crop))
    : layer

export function bandPlace(layer: OverlayLayer, crop: LibraryTextCrop | null = null) {
  if (!isBand(layer)) return null
  const { y, h } = layerBox(layer)
  return BAND_PLACES.find((place) => Math.abs(bandTop(place, h, crop) - y) <= AT_PLACE) ?? null
}
