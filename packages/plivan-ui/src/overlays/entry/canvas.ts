/**
 * The size of the canvas on which overlays are laid out. The finished video is `VIDEO_SCALE` times
 * larger.
 */
export const CW = 360
export const CH = 640
export const VIDEO_SCALE = 3

/** The smallest text size that is readable on a phone, in canvas pixels. */
export const MIN_TEXT = 14

export interface Box {
  x: number
  y: number
  w: number
  h: number
}
