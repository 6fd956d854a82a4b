/** How bands move and darken the video behind them. */
export const BAND = {
  /** How many times a band repeats its words. */
  REPEATS: 16,
  SPEED_MIN: 1,
  SPEED_MAX: 10,
  SPEED_DEFAULT: 5,
  /** Seconds of one loop at speed 1. */
  SLOWEST: 15,
  DIM_MAX: 1,
  /** How much these bands darken the video by default. The others do not. */
  DIM: { sale: 0.45, outline: 0.45 } as Readonly<Record<string, number | undefined>>,
}

/** A layer that is held at this second shows its entrance finished. */
export const STILL = { REST: 3600 }

/** The length of one video frame, in seconds. */
export const LEAD = 1 / 30
