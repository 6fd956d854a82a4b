/** Limits a value to a range. The low end wins if the two ends cross. */
export const clamp = (value: number, low: number, high: number) =>
  Math.max(low, Math.min(high, value))
