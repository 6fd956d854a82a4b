import { clamp } from '../../lib/clamp.ts'
import { CH, CW, MIN_TEXT, VIDEO_SCALE } from '../../overlays/entry/canvas.ts'
import type { Box } from '../../overlays/entry/canvas.ts'
import { DESIGN_BOX_MIN } from '../../overlays/entry/design-limits.ts'
import {
  minFontOf,
  pictureScaleBounds,
  readableScale,
  scaleBounds,
} from '../../overlays/entry/layer-scale.ts'
import type { DesignWords, OverlayLayer } from '../../overlays/entry/layer.ts'
import {
  canMove,
  hasScale,
  isBand,
  layerBox,
  type PlacedLayer,
  placedAt,
  type ScaledLayer,
} from './layer-box.ts'

const SIZE_STEP = 1.1
const BOX_MAX = { w: 2 * CW, h: 2 * CH }
const AT_FLOOR = 0.005
/** The `minFont` of a layer without letters. */
const NO_LETTERS = 99
/** Half a pixel over the edge is not visible. */
const OVER_EDGE = 0.5

/** The smallest letters that the editor recommends, in px of the video. */
export const SMALLEST_ON_VIDEO = MIN_TEXT * VIDEO_SCALE

export const CORNERS = ['nw', 'ne', 'sw', 'se'] as const
export type Corner = (typeof CORNERS)[number]

/** The size of a look with its words at scale 1, in canvas px. */
export interface MeasuredSize {
  nw: number
  nh: number
  minFont: number
}

/** Drags a corner by a distance in canvas px; the opposite corner stays in place. */
export function pulledCorner<Layer extends OverlayLayer>(
  layer: Layer,
  corner: Corner,
  dx: number,
  dy: number,
): Layer {
  if (!canMove(layer)) return layer
  const [west, north] = [corner.endsWith('w'), corner.startsWith('n')]
  const box = layerBox(layer)
  const sized = resized(layer, box, box.w + (west ? -dx : dx), box.h + (north ? -dy : dy))
  const to = layerBox(sized)
  const x = isBand(layer) ? (CW - to.w) / 2 : west ? box.x + box.w - to.w : box.x
  return placedAt(sized, x, north ? box.y + box.h - to.h : box.y)
}

function resized<Layer extends PlacedLayer>(layer: Layer, from: Box, w: number, h: number): Layer {
  if (!hasScale(layer)) {
    return {
      ...layer,
      w: clamp(Math.round(w), DESIGN_BOX_MIN, BOX_MAX.w),
      h: clamp(Math.round(h), DESIGN_BOX_MIN, BOX_MAX.h),
    }
  }
  const { min, max } = sizeBounds(layer)
  const factor = Math.max(w / (from.w || 1), h / (from.h || 1))
  return { ...layer, s: writtenScale(layer.s * factor, min, max) }
}

/** Rounds to three decimals without leaving the bounds. */
export function writtenScale(value: number, min: number, max: number) {
  const written = Math.round(clamp(value, min, max) * 1000) / 1000
  if (written > max) return Math.floor(max * 1000) / 1000
  return written < min ? Math.ceil(min * 1000) / 1000 : written
}

/**
 * Keeps letters from shrinking below a readable size. Letters that are already smaller keep their
 * size.
 */
export function sizeBounds(layer: ScaledLayer) {
  if ('pic' in layer) return pictureScaleBounds(layer)
  const { min, max } = scaleBounds(layer)
  return { min: Math.max(min, Math.min(readableScale(layer), layer.s)), max }
}

/** Scales a layer around its middle. */
export function scaledTo<Layer extends OverlayLayer>(layer: Layer, s: number): Layer {
  if (!hasScale(layer)) return layer
  const { min, max } = sizeBounds(layer)
  return aroundMiddle({ ...layer, s: writtenScale(s, min, max) }, layerBox(layer))
}

function aroundMiddle<Layer extends PlacedLayer>(layer: Layer, { x, y, w, h }: Box): Layer {
  const to = layerBox(layer)
  return placedAt(layer, x + (w - to.w) / 2, y + (h - to.h) / 2)
}

export const stepped = <Layer extends OverlayLayer>(layer: Layer, direction: 1 | -1) =>
  hasScale(layer) ? scaledTo(layer, layer.s * SIZE_STEP ** direction) : layer

export const atSmallest = (layer: ScaledLayer) => layer.s <= sizeBounds(layer).min + AT_FLOOR
export const atLargest = (layer: ScaledLayer) => stepped(layer, 1).s === layer.s

export const hasLetters = (layer: OverlayLayer) =>
  'minFont' in layer && layer.minFont > 0 && layer.minFont < NO_LETTERS

/** The size of the smallest letters, in px of the video. */
export const smallestLetters = (layer: ScaledLayer) =>
  'minFont' in layer ? Math.round(layer.minFont * layer.s * VIDEO_SCALE) : 0

/** The longer side of a picture, in px of the video. */
export const pictureSide = ({ nw, nh, s }: Pick<ScaledLayer, 'nw' | 'nh' | 's'>) =>
  Math.round(Math.max(nw, nh) * s * VIDEO_SCALE)

/** Whether the words are too long to be both readable and inside the video. */
export function wordsTooLong(layer: OverlayLayer) {
  if (!hasScale(layer) || !hasLetters(layer) || minFontOf(layer) >= MIN_TEXT) return false
  const { w, h } = layerBox(layer)
  return w > CW + OVER_EDGE || h > CH + OVER_EDGE
}

/** Gives a layer new words and adjusts its size to them. */
export function withWords<Layer extends OverlayLayer>(
  layer: Layer,
  words: DesignWords,
  size: MeasuredSize | null,
  chosen?: number,
): Layer {
  if ('pic' in layer) return layer
  if (!hasScale(layer) || !size) return { ...layer, words }
  const measured = { ...layer, ...size, words }
  const scale = clamp(chosen ?? layer.s, readableScale(size), scaleBounds(size).max)
  const s = writtenScale(scale, readableScale(size), scaleBounds(size).max)
  return aroundMiddle({ ...measured, s }, layerBox(layer))
}
