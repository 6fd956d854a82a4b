import type { Box } from '../../overlays/entry/canvas.ts'
import { CH, CW } from '../../overlays/entry/canvas.ts'
import type { OverlayLayer } from '../../overlays/entry/layer.ts'
import { canMove, isBand, layerBox, placedAt } from './layer-box.ts'

/** In canvas px. */
const SNAP_WITHIN = 5
const NUDGE = 1
const NUDGE_SHIFT = 10

/** The centre lines of the canvas that the layer has snapped to. */
export interface Guides {
  x: boolean
  y: boolean
}

export const NO_GUIDES: Guides = { x: false, y: false }

/**
 * Moves a layer with the pointer and snaps it to the middle. Distances are in canvas px from the
 * start of the drag.
 */
export function dragged<Layer extends OverlayLayer>(
  layer: Layer,
  dx: number,
  dy: number,
): { layer: Layer; guides: Guides } {
  if (!canMove(layer)) return { layer, guides: NO_GUIDES }
  const box = layerBox(layer)
  const band = isBand(layer)
  const moved = { ...box, x: box.x + (band ? 0 : dx), y: box.y + dy }
  const snap = snapToCentre(moved)
  const x = band ? box.x : Math.round(moved.x + snap.dx)
  return {
    layer: placedAt(layer, x, Math.round(moved.y + snap.dy)),
    guides: { x: snap.guides.x && !band, y: snap.guides.y },
  }
}

function snapToCentre({ x, y, w, h }: Box) {
  const toX = CW / 2 - (x + w / 2)
  const toY = CH / 2 - (y + h / 2)
  const guides = { x: Math.abs(toX) <= SNAP_WITHIN, y: Math.abs(toY) <= SNAP_WITHIN }
  return { dx: guides.x ? toX : 0, dy: guides.y ? toY : 0, guides }
}

export function movedBy<Layer extends OverlayLayer>(layer: Layer, dx: number, dy: number): Layer {
  return canMove(layer) ? placedAt(layer, layer.x + (isBand(layer) ? 0 : dx), layer.y + dy) : layer
}

const WAYS: Partial<Record<string, [x: number, y: number]>> = {
  ArrowLeft: [-1, 0],
  ArrowRight: [1, 0],
  ArrowUp: [0, -1],
  ArrowDown: [0, 1],
}

/** Moves a layer with an arrow key. */
export function nudged<Layer extends OverlayLayer>(layer: Layer, key: string, shift: boolean) {
  const [x, y] = WAYS[key] ?? [0, 0]
  const step = shift ? NUDGE_SHIFT : NUDGE
  return movedBy(layer, x * step, y * step)
}
