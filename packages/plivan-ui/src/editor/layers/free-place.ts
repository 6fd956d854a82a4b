import type { Box } from '../../overlays/entry/canvas.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { hundredths, isBand, isEndCard, layerBox } from './layer-box.ts'

/** The preferred position for the middle of a new layer, as a share of the free height. */
const PLACE_LINE = 0.55
/** The distance between the tried positions, in canvas px. */
const PLACE_STEP = 6
/** The cost of each px of distance from that line, in px² of other layers covered. */
const PLACE_DISTANCE_COST = 2

/** The boxes that a new layer should not cover. Only another band avoids a band. */
export const boxesInTheWay = (
  added: Pick<OverlayLayer, 'item' | 'start' | 'end'>,
  others: readonly OverlayLayer[],
) =>
  others
    .filter((other) => !isEndCard(other) && (isBand(added) || !isBand(other)))
    .filter((other) => other.start < added.end && other.end > added.start)
    .map(layerBox)

/** The x position at which a box is in the middle of the area. */
export const centredX = (width: number, { x, w }: Box) =>
  Math.round(hundredths(x + w / 2) - width / 2)

/**
 * Returns the y position at which a box covers the least of the others, or null if it is taller
 * than the area. `preferred` is the wanted position of its middle, as a share of the free height.
 */
export function leastCoveredY(box: Box, others: readonly Box[], safe: Box, preferred = PLACE_LINE) {
  const line = safe.y + safe.h * preferred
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
