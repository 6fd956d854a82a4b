/** Holds a value between two ends. The low end wins where they cross. */
export const clamp = (value: number, low: number, high: number) =>
  Math.max(low, Math.min(high, value))
