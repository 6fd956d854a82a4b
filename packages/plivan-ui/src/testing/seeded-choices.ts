/**
 * Random choices for tests. The same seed gives the same choices, so that a failure can be
 * reproduced.
 */
export function seededChoices(seed: number) {
  let state = seed * 7919 + 1
  function next() {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31
    return state / 2 ** 31
  }
  return {
    isOften: (share: number) => next() < share,
    upTo: (limit: number) => Math.floor(next() * limit),
    oneOf: <One>(first: One, ...others: One[]) =>
      [first, ...others][Math.floor(next() * (others.length + 1))] ?? first,
  }
}
export type SeededChoices = ReturnType<typeof seededChoices>
