import { CH, CW, MIN_TEXT } from './canvas.ts'
import { DESIGN_SCALE_MAX, DESIGN_WIDTH_MAX, PICTURE_MIN_SIDE } from './design-limits.ts'
import type { PictureLayer } from './layer.ts'

interface Measured {
  nw?: number
  nh?: number
  minFont?: number
}

/** Layers without letters are treated as if their letters were very large. */
const NO_LETTERS = 99

export const minFontOf = ({ minFont = 0 }: Measured) => (minFont > 0 ? minFont : NO_LETTERS)

/** The smallest scale at which all letters of a layer are readable. */
export const readableScale = (layer: Measured) =>
  Math.min(DESIGN_SCALE_MAX, MIN_TEXT / minFontOf(layer))

/** The range in which a text can be scaled. The lower limit never exceeds its natural size. */
export function scaleBounds(layer: Measured) {
  const readable = readableScale(layer)
  const fits = Math.min(
    DESIGN_SCALE_MAX,
    (CW * DESIGN_WIDTH_MAX) / sideOr(layer.nw, CW),
    CH / sideOr(layer.nh, CH),
  )
  return { min: Math.min(1, readable), max: Math.max(readable, fits) }
}

/** The range in which a picture can be scaled, from just visible to covering the whole canvas. */
export function pictureScaleBounds({ nw, nh }: Pick<PictureLayer, 'nw' | 'nh'>) {
  const min = PICTURE_MIN_SIDE / Math.max(nw, nh)
  return { min, max: Math.max(min, CW / nw, CH / nh) }
}

const sideOr = (side: number | undefined, whole: number) => (side && side > 0 ? side : whole)
