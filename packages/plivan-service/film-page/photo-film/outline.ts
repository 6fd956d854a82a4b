import type { Backdrop } from './backdrop.ts'

/** For each pixel, from 0 for the backdrop to 1 for the product. */
type Outline = Float32Array

/**
 * Shadows have the backdrop's colour, only darker. Above the first value of each pair, a pixel may
 * be something else; above the second, it surely is.
 */
const OTHER_COLOUR = [12, 26] as const
const LIGHTER = [1.035, 1.09] as const
const DARKER_THAN_SHADOWS = [0.5, 0.68] as const
/** The difference between neighbouring pixels that makes an edge. */
const EDGE = 5.5
const ROUNDS = 90
/** Above 1, so that changes spread further in each round. */
const HASTE = 1.85

/**
 * Separates the product from its backdrop. Pixels that are certain pass their value on to their
 * neighbours, but hardly across edges, so that a white label on a white backdrop still belongs to
 * the product.
 */
export function findOutline({ data, width, height }: ImageData, backdrop: Backdrop): Outline {
  const size = width * height
  const told = new Float32Array(size)
  const weight = new Float32Array(size)
  const colour = new Float32Array(3)
  for (let at = 0; at < size; at += 1) {
    backdrop.at((at % width) / width, Math.floor(at / width) / height, colour)
    const [r, g, b] = [data[4 * at] ?? 0, data[4 * at + 1] ?? 0, data[4 * at + 2] ?? 0]
    const [br, bg, bb] = [colour[0] ?? 0, colour[1] ?? 0, colour[2] ?? 0]
    const ratio = (r + g + b) / Math.max(1, br + bg + bb)
    const other = Math.hypot(r - br * ratio, g - bg * ratio, b - bb * ratio)
    const sure = Math.max(
      step(OTHER_COLOUR, other),
      step(LIGHTER, ratio),
      step(DARKER_THAN_SHADOWS, 1 - ratio),
    )
    const isSame = Math.hypot(r - br, g - bg, b - bb) < 4
    told[at] = sure > 0.1 ? 1 : 0
    weight[at] = sure > 0.1 ? 0.5 * sure : isSame ? 0.02 : 0.004
  }
  return spread({ data, width, height }, told, weight)
}

const step = ([from, to]: readonly [number, number], value: number) =>
  Math.min(1, Math.max(0, (value - from) / (to - from)))

function spread(
  { data, width, height }: Pick<ImageData, 'data' | 'width' | 'height'>,
  told: Float32Array,
  weight: Float32Array,
) {
  const size = width * height
  const across = new Float32Array(size)
  const down = new Float32Array(size)
  const ease = (at: number, next: number) => {
    const [one, other] = [4 * at, 4 * next]
    const differs = Math.hypot(
      (data[one] ?? 0) - (data[other] ?? 0),
      (data[one + 1] ?? 0) - (data[other + 1] ?? 0),
      (data[one + 2] ?? 0) - (data[other + 2] ?? 0),
    )
    return Math.exp(-((differs / EDGE) ** 2)) + 0.0004
  }
  for (let y = 0; y < height; y += 1) {
    for (let x = 0; x < width; x += 1) {
      const at = y * width + x
      if (x + 1 < width) across[at] = ease(at, at + 1)
      if (y + 1 < height) down[at] = ease(at, at + width)
    }
  }
  const outline = Float32Array.from(told)
  for (let round = 0; round < ROUNDS; round += 1) {
    // The pixels at the edge of the photo keep their first value.
    for (let y = 1; y < height - 1; y += 1) {
      for (let x = 1; x < width - 1; x += 1) {
        const at = y * width + x
        const [left, right] = [across[at - 1] ?? 0, across[at] ?? 0]
        const [above, below] = [down[at - width] ?? 0, down[at] ?? 0]
        const own = weight[at] ?? 0
        const mean =
          (left * (outline[at - 1] ?? 0) +
            right * (outline[at + 1] ?? 0) +
            above * (outline[at - width] ?? 0) +
            below * (outline[at + width] ?? 0) +
            own * (told[at] ?? 0)) /
          (left + right + above + below + own)
        const before = outline[at] ?? 0
        outline[at] = before + HASTE * (mean - before)
      }
    }
  }
  return outline
}
