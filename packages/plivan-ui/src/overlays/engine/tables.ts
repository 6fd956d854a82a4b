/** How bands move and darken the video behind them. */
export const BAND = {
  /** How often a track repeats its words. */
  REPEATS: 16,
  SPEED_MIN: 1,
  SPEED_MAX: 10,
  SPEED_DEFAULT: 5,
  /** Seconds of one loop at speed 1. */
  SLOWEST: 15,
  DIM_MAX: 1,
  /** What a band darkens by itself; the others leave the video as it is. */
  DIM: { sale: 0.45, outline: 0.45 } as Readonly<Record<string, number | undefined>>,
}

/** A layer held at this second of its entrance shows it finished. */
export const STILL = { REST: 3600 }

/** One frame of a film, in seconds. */
export const LEAD = 1 / 30
