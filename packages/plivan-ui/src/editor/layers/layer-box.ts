import { clamp } from '../../lib/clamp.ts'
import { CH, CW } from '../../overlays/entry/canvas.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { isBandItem } from '../../overlays/entry/catalogue.ts'
import { DESIGN_OFF_CANVAS } from '../../overlays/entry/design-limits.ts'
import type {
  BoxLayer,
  OverlayLayer,
  PictureLayer,
  PieceLayer,
} from '../../overlays/entry/layer.ts'

/** A layer with a natural size, which its scale multiplies. */
export type ScaledLayer = PieceLayer | PictureLayer
/** A layer with a position on the canvas. The others cover the whole canvas. */
export type PlacedLayer = ScaledLayer | BoxLayer

const WHOLE_CANVAS: Box = { x: 0, y: 0, w: CW, h: CH }

export const canMove = (layer: OverlayLayer): layer is PlacedLayer => 'x' in layer
export const hasScale = (layer: OverlayLayer): layer is ScaledLayer => 'nw' in layer
export const isEndCard = (layer: OverlayLayer) => !canMove(layer)
/** A band runs across the whole video, so it only moves up and down. */
export const isBand = ({ item }: Pick<OverlayLayer, 'item'>) => isBandItem(item)

/** Returns the area that a layer covers, in canvas px. */
export function layerBox(layer: OverlayLayer): Box {
  if (!canMove(layer)) return WHOLE_CANVAS
  const { x, y } = layer
  return hasScale(layer)
    ? { x, y, w: layer.nw * layer.s, h: layer.nh * layer.s }
    : { x, y, w: layer.w, h: layer.h }
}

/** Moves the top left corner to a point, at most as far off the canvas as a design allows. */
export const placedAt = <Layer extends PlacedLayer>(layer: Layer, x: number, y: number): Layer => ({
  ...layer,
  x: clamp(hundredths(x), -CW * DESIGN_OFF_CANVAS, CW * (1 + DESIGN_OFF_CANVAS)),
  y: clamp(hundredths(y), -CH * DESIGN_OFF_CANVAS, CH * (1 + DESIGN_OFF_CANVAS)),
})

export const hundredths = (value: number) => Math.round(value * 100) / 100

/**
 * The CSS transform that shows the content of one box in another, for an element whose origin is
 * that of the canvas.
 */
export function previewTransform(from: Box, to: Box) {
  const sx = from.w > 0 ? to.w / from.w : 1
  const sy = from.h > 0 ? to.h / from.h : 1
  return `translate(${to.x - from.x * sx}px, ${to.y - from.y * sy}px) scale(${sx}, ${sy})`
}
