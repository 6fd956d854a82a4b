import { type Box, CH, CW } from '../../overlays/entry/canvas.ts'

/** The CSS position of a part of the canvas, in percent of the stage. */
export const placeOf = ({ x, y, w, h }: Box) => ({
  left: `${(100 * x) / CW}%`,
  top: `${(100 * y) / CH}%`,
  width: `${(100 * w) / CW}%`,
  height: `${(100 * h) / CH}%`,
})
