import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { canMove, layerBox } from './layer-box.ts'

/** In seconds. This close to its start or end, a layer still counts as visible. */
const SHOWING_MARGIN = 0.05

/**
 * Returns the layer that a click on the canvas selects. Prefers a movable layer to an end card
 * above it, and a visible layer to a hidden one.
 */
export function layerAt(
  layers: readonly OverlayLayer[],
  point: { x: number; y: number },
  seconds: number,
  selectedId: string | null = null,
): OverlayLayer | null {
  const hits = layers.filter((layer) => covers(layer, point)).toReversed()
  const isShowing = ({ start, end }: OverlayLayer) =>
    seconds >= start - SHOWING_MARGIN && seconds <= end + SHOWING_MARGIN
  return (
    hits.find((layer) => canMove(layer) && (isShowing(layer) || layer.id === selectedId)) ??
    hits.find(canMove) ??
    hits.find(isShowing) ??
    null
  )
}

function covers(layer: OverlayLayer, point: { x: number; y: number }) {
  const { x, y, w, h } = layerBox(layer)
  return point.x >= x && point.x <= x + w && point.y >= y && point.y <= y + h
}
