/** Overlays are laid out on a canvas of this size. The finished film is `VIDEO_SCALE` times larger. */
export const CW = 360
export const CH = 640
export const VIDEO_SCALE = 3

/** The smallest letters that can be read on a phone, in canvas pixels. */
export const MIN_TEXT = 14

export interface Box {
  x: number
  y: number
  w: number
  h: number
}
