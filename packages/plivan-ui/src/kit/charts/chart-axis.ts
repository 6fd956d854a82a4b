/** Returns about four evenly spaced ticks, from 0 to the first one that reaches `max`. */
export function axisTicks(max: number, whole = false) {
  const top = max > 0 ? max : 1
  const step = whole ? Math.max(Math.round(roundStep(top / 4)), 1) : roundStep(top / 4)
  const ticks: number[] = []
  for (let value = 0; value < top + step - 1e-9; value += step) {
    // Removes rounding errors such as 0.30000000000000004.
    ticks.push(Number(value.toFixed(6)))
  }
  return ticks
}

function roundStep(raw: number) {
  const magnitude = 10 ** Math.floor(Math.log10(raw))
  const steps = [1, 2, 2.5, 5]
  return magnitude * (steps.find((step) => raw / magnitude <= step) ?? 10)
}
