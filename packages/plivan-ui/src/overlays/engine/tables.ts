/** The motion of bands, and how much they darken the video behind them. */
export const BAND = {
  /** The number of times that a band repeats its words. */
  REPEATS: 16,
  SPEED_MIN: 1,
  SPEED_MAX: 10,
  SPEED_DEFAULT: 5,
  /** The length of one loop at speed 1, in seconds. */
  SLOWEST: 15,
  DIM_MAX: 1,
  /** How much a band darkens the video by default. Bands not listed here do not darken it. */
  DIM: { sale: 0.45, outline: 0.45 } as Readonly<Record<string, number | undefined>>,
}

/** A time, in seconds, at which every entrance animation has finished. */
export const STILL = { REST: 3600 }

/** An entrance begins one video frame before its layer is visible. In seconds. */
export const LEAD = 1 / 30
