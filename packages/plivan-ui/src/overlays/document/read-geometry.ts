import { CH, CW, MIN_TEXT, VIDEO_SCALE } from '../entry/canvas.ts'
import { isBandItem } from '../entry/catalogue.ts'
import {
  BAND_DIM_MAX,
  BAND_DIRECTIONS,
  BAND_SPEED_MAX,
  BAND_SPEED_MIN,
  DESIGN_BOX_MIN,
  DESIGN_OFF_CANVAS,
  DESIGN_SCALE_MAX,
  DESIGN_SCALE_TOLERANCE,
  PICTURE_MIN_SIDE,
} from '../entry/design-limits.ts'
import { pictureScaleBounds, scaleBounds } from '../entry/layer-scale.ts'
import { numberIn, type Raw, refuse, shown } from './read-values.ts'

const NATURAL_MAX = { w: 4 * CW, h: 4 * CH }
const FONT_MAX = 999

/** Reads the position, natural size and scale of a text. */
export function pieceOf(raw: Raw, item: string, where: string) {
  const piece = {
    ...naturalBoxOf(raw, where),
    minFont: numberIn(raw.minFont, 1, FONT_MAX, 'the smallest letter size', where),
  }
  const s = numberIn(raw.s, 0, DESIGN_SCALE_MAX, 'the scale', where)
  const { min, max } = scaleBounds(piece)
  const reason =
    min < 1
      ? `letters at least ${MIN_TEXT * VIDEO_SCALE} px on the video`
      : `its natural size: its letters are already under ${MIN_TEXT * VIDEO_SCALE} px on the video`
  expectScale(s, min, max, `the smallest readable size ${shown(min)} (${reason})`, where)
  return { ...piece, s, ...(isBandItem(item) && bandOf(raw, where)) }
}

/** Reads the speed, direction and darkening of a band. Each is optional. */
function bandOf({ speed, dir, dim }: Raw, where: string) {
  const known = BAND_DIRECTIONS.find((direction) => direction === dir)
  return {
    ...(speed != null && {
      speed: numberIn(speed, BAND_SPEED_MIN, BAND_SPEED_MAX, 'the speed', where),
    }),
    ...(dir != null && {
      dir: known ?? refuse(`${where}: the direction must be "left" or "right".`),
    }),
    ...(dim != null && { dim: numberIn(dim, 0, BAND_DIM_MAX, 'the darkening', where) }),
  }
}

export const boxOf = (raw: Raw, where: string) => ({
  ...cornerOf(raw, where),
  w: numberIn(raw.w, DESIGN_BOX_MIN, 2 * CW, 'the width', where),
  h: numberIn(raw.h, DESIGN_BOX_MIN, 2 * CH, 'the height', where),
})

export function pictureBoxOf(raw: Raw, where: string) {
  const box = naturalBoxOf(raw, where)
  const s = numberIn(raw.s, 0, NATURAL_MAX.w, 'the scale', where)
  const { min, max } = pictureScaleBounds(box)
  const smallest = `the smallest size ${shown(min)} (${PICTURE_MIN_SIDE * VIDEO_SCALE} px on the video)`
  expectScale(s, min, max, smallest, where)
  return { ...box, s }
}

const cornerOf = (raw: Raw, where: string) => ({
  x: numberIn(raw.x, -CW * DESIGN_OFF_CANVAS, CW * (1 + DESIGN_OFF_CANVAS), 'x', where),
  y: numberIn(raw.y, -CH * DESIGN_OFF_CANVAS, CH * (1 + DESIGN_OFF_CANVAS), 'y', where),
})

const naturalBoxOf = (raw: Raw, where: string) => ({
  ...cornerOf(raw, where),
  nw: numberIn(raw.nw, 1, NATURAL_MAX.w, 'the natural width', where),
  nh: numberIn(raw.nh, 1, NATURAL_MAX.h, 'the natural height', where),
})

function expectScale(s: number, min: number, max: number, smallest: string, where: string) {
  if (s < min - DESIGN_SCALE_TOLERANCE) {
    refuse(`${where}: the scale ${shown(s)} is under ${smallest}.`)
  }
  if (s > max + DESIGN_SCALE_TOLERANCE) {
    refuse(`${where}: the scale ${shown(s)} is over the largest size ${shown(max)}.`)
  }
}
