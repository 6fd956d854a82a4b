/** The usual aspect ratios of ad placements. */
const NAMED_RATIOS: readonly (readonly [label: string, ratio: number])[] = [
  ['9:16', 9 / 16],
  ['4:5', 4 / 5],
  ['1:1', 1],
  ['16:9', 16 / 9],
  ['2:3', 2 / 3],
  ['3:4', 3 / 4],
  ['4:3', 4 / 3],
  ['3:2', 3 / 2],
]
/** Encoders round the width and height of a picture, so its ratio may be off by this factor. */
const RATIO_TOLERANCE = 1.02

/** The aspect ratio of a picture, such as "9:16", or null without a size. */
export function aspectLabel(width: number, height: number) {
  if (!(width > 0 && height > 0)) return null
  const ratio = width / height
  let nearest: { label: string; off: number } | undefined
  for (const [label, value] of NAMED_RATIOS) {
    const off = Math.max(ratio / value, value / ratio)
    if (off <= RATIO_TOLERANCE && off < (nearest?.off ?? Infinity)) nearest = { label, off }
  }
  if (nearest) return nearest.label
  const [w, h] = [Math.max(Math.round(width), 1), Math.max(Math.round(height), 1)]
  const divisor = commonDivisor(w, h)
  return `${w / divisor}:${h / divisor}`
}

const commonDivisor = (a: number, b: number): number => (b === 0 ? a : commonDivisor(b, a % b))
