import type { Box } from '../../overlays/entry/canvas.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { isBand, isEndCard, layerBox } from './layer-box.ts'

/** The preferred position for the middle of a new layer, as a share of the free height. */
const PLACE_LINE = 0.55
/** The distance between the tried positions, in canvas px. */
const PLACE_STEP = 6
/** The cost of each px of distance from that line, in px² of other layers covered. */
const PLACE_DISTANCE_COST = 2

/** The boxes that a new layer should not cover. */
export const boxesInTheWay = (
  { start, end }: Pick<OverlayLayer, 'start' | 'end'>,
  others: readonly OverlayLayer[],
) =>
  others
    .filter((other) => !isEndCard(other) && !isBand(other))
    .filter((other) => other.start < end && other.end > start)
    .map(layerBox)

/**
 * Returns the y position at which a box covers the least of the others, or null if it is taller
 * than the area.
 */
export function leastCoveredY(box: Box, others: readonly Box[], safe: Box) {
  const line = safe.y + safe.h * PLACE_LINE
  const lowest = safe.y + safe.h - box.h
  let best: { y: number; cost: number } | null = null
  for (let y = safe.y; y <= lowest + 0.1; y += PLACE_STEP) {
    const covered = others.reduce((sum, other) => sum + overlapOf({ ...box, y }, other), 0)
    const cost = covered + PLACE_DISTANCE_COST * Math.abs(y + box.h / 2 - line)
    if (!best || cost < best.cost) best = { y, cost }
  }
  return best && Math.round(best.y)
}

/** The y position for a box without a free place. */
export const placeLineY = (height: number, safe: Box) =>
  Math.round(safe.y + safe.h * PLACE_LINE - height / 2)

function overlapOf(a: Box, b: Box) {
  const w = Math.min(a.x + a.w, b.x + b.w) - Math.max(a.x, b.x)
  const h = Math.min(a.y + a.h, b.y + b.h) - Math.max(a.y, b.y)
  return w > 0 && h > 0 ? w * h : 0
}
