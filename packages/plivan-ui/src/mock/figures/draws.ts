/**
 * Returns a generator of pseudo-random numbers from 0 up to 1. The same seed always gives the same
 * numbers.
 */
export function rng(seed: number) {
  // Without this, small seeds would all start with a number near 0.
  let state = (seed * MULTIPLIER) % MODULUS || 1
  return () => {
    state = (state * MULTIPLIER) % MODULUS
    return (state - 1) / (MODULUS - 1)
  }
}

/** The product of the two is small enough for JavaScript to represent it exactly. */
const MODULUS = 2 ** 31 - 1
const MULTIPLIER = 48_271

/** Random values around 1 that deviate by at most `noise`. */
export function shape(seed: number, count: number, noise: number) {
  const next = rng(seed)
  return Array.from({ length: count }, () => 1 + noise * (2 * next() - 1))
}

export const sumOf = (values: readonly number[]) => values.reduce((sum, value) => sum + value, 0)

/** Scales values so that their sum is `total`. */
export function scaleTo(values: readonly number[], total: number) {
  const sum = sumOf(values)
  return values.map((value) => (value * total) / sum)
}

/**
 * Whole numbers in the same proportions whose sum is `total`. The remainder from rounding down goes
 * to the values with the largest fractions.
 */
export function intSeries(values: readonly number[], total: number) {
  const exact = scaleTo(values, total)
  const whole = exact.map(Math.floor)
  const order = exact
    .map((value, at) => ({ at, fraction: value - Math.floor(value) }))
    .toSorted((a, b) => b.fraction - a.fraction)
  const left = total - sumOf(whole)
  for (let given = 0; given < left; given += 1) {
    const at = order[given % order.length]?.at ?? 0
    whole[at] = (whole[at] ?? 0) + 1
  }
  return whole
}
