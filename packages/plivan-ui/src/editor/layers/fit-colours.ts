import type { Box } from '../../overlays/entry/canvas.ts'
import { type CatalogueEntry, catalogueEntry } from '../../overlays/entry/catalogue.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { layerBox } from './layer-box.ts'
import { sameColour } from './same-colour.ts'

/**
 * Returns the lightness of the video behind a part of the canvas between two times, from 0 to 1.
 * Null while it is unknown.
 */
export type BackgroundLightness = (box: Box, from: number, to: number) => number | null

/** Above this lightness, dark letters are easier to read. */
const LIGHT = 0.36

/** The look's own colours, for dark and for light backgrounds. */
const ownPairs = ({ k1, k2, onLight }: CatalogueEntry) => [
  [k1.hex, k2.hex] as const,
  ...(onLight ? [onLight] : []),
]

export const hasOwnColours = (entry: CatalogueEntry, layer: { k1: string; k2: string }) =>
  ownPairs(entry).some(([k1, k2]) => sameColour(k1, layer.k1) && sameColour(k2, layer.k2))

/** Gives a look without a background those of its own colours that are readable on the video. */
export function fitColours<Layer extends OverlayLayer>(
  layer: Layer,
  ground: BackgroundLightness,
): Layer {
  const entry = catalogueEntry(layer.item)
  if (!entry?.onLight || !('k1' in layer)) return layer
  const lightness = ground(layerBox(layer), layer.start, layer.end) ?? 0
  const [k1, k2] = lightness > LIGHT ? entry.onLight : [entry.k1.hex, entry.k2.hex]
  return { ...layer, k1, k2, halo: true }
}

/**
 * Picks the colours again after a change, unless the operator chose others or the video is not read
 * yet. Leaves older layers unchanged.
 */
export const refitColours = <Layer extends OverlayLayer>(
  layer: Layer,
  ground: BackgroundLightness,
): Layer => {
  const entry = catalogueEntry(layer.item)
  const isOurs = entry && 'halo' in layer && 'k1' in layer && hasOwnColours(entry, layer)
  return isOurs && ground(layerBox(layer), layer.start, layer.end) !== null
    ? fitColours(layer, ground)
    : layer
}
