/** The colours of a plain backdrop, including the part that the product hides. */
export interface Backdrop {
  /** Whether the edges of the photo are as even as a backdrop. */
  isPlain: boolean
  /** Writes the colour at a place into `colour`. `x` and `y` are shares of the photo. */
  at: (x: number, y: number, colour: Float32Array) => void
}

/** The terms of a polynomial, which can model fading light and the change from wall to floor. */
function terms(across: number, along: number) {
  const [x, y] = [2 * across - 1, 2 * along - 1]
  const [xx, yy] = [x * x, y * y]
  return [1, x, y, xx, x * y, yy, xx * x, xx * y, x * yy, yy * y, xx * xx, xx * yy, yy * yy]
}
const TERMS = 13

/**
 * The width of the photo's edges, as a share of the photo. At first, they are assumed to show only
 * backdrop.
 */
const EDGE = 0.05
/** How much a colour may differ from the backdrop's and still belong to it. */
const NEAR = 11
const ROUNDS = 4
const STEP = 6
/** The share of the edges that must be plain. The product may cover the rest. */
const PLAIN_SHARE = 0.84

/** Estimates the backdrop from the edges of a photo, and then from everything that looks like it. */
export function readBackdrop({ data, width, height }: ImageData): Backdrop {
  let weights: number[][] | undefined
  const colour = new Float32Array(3)
  const at = (x: number, y: number, into: Float32Array) => {
    const values = terms(x, y)
    for (let channel = 0; channel < 3; channel += 1) {
      const own = weights?.[channel] ?? []
      let sum = 0
      for (let term = 0; term < TERMS; term += 1) sum += (own[term] ?? 0) * (values[term] ?? 0)
      into[channel] = sum
    }
  }
  const isNear = (column: number, row: number) => {
    at(column / width, row / height, colour)
    const from = 4 * (row * width + column)
    return (
      Math.hypot(
        (data[from] ?? 0) - (colour[0] ?? 0),
        (data[from + 1] ?? 0) - (colour[1] ?? 0),
        (data[from + 2] ?? 0) - (colour[2] ?? 0),
      ) < NEAR
    )
  }
  const isEdge = (column: number, row: number) =>
    Math.min(column / width, row / height, 1 - column / width, 1 - row / height) < EDGE

  for (let round = 0; round < ROUNDS; round += 1) {
    const sums = Array.from({ length: TERMS }, () => new Float64Array(TERMS + 3))
    for (let row = 0; row < height; row += STEP) {
      for (let column = 0; column < width; column += STEP) {
        const edge = isEdge(column, row)
        if (round === 0 ? !edge : !isNear(column, row)) continue
        const values = terms(column / width, row / height)
        const from = 4 * (row * width + column)
        for (let term = 0; term < TERMS; term += 1) {
          const sum = sums[term]
          const value = values[term] ?? 0
          if (!sum) continue
          for (let other = 0; other < TERMS; other += 1) {
            sum[other] = (sum[other] ?? 0) + value * (values[other] ?? 0)
          }
          for (let channel = 0; channel < 3; channel += 1) {
            sum[TERMS + channel] = (sum[TERMS + channel] ?? 0) + value * (data[from + channel] ?? 0)
          }
        }
      }
    }
    weights = solved(sums)
  }

  let edges = 0
  let plain = 0
  for (let row = 0; row < height; row += STEP) {
    for (let column = 0; column < width; column += STEP) {
      if (!isEdge(column, row)) continue
      edges += 1
      if (isNear(column, row)) plain += 1
    }
  }
  return { isPlain: plain > PLAIN_SHARE * edges, at }
}

/** Solves the equations for the weights of each colour channel, by Gaussian elimination. */
function solved(sums: Float64Array[]) {
  for (const [at, row] of sums.entries()) {
    // Keeps the weights small where the samples do not determine them.
    row[at] = (row[at] ?? 0) * 1.0001 + 1e-6
  }
  for (const [at, row] of sums.entries()) {
    const lead = row[at] ?? 1
    for (let column = 0; column < row.length; column += 1) row[column] = (row[column] ?? 0) / lead
    for (const [other, changed] of sums.entries()) {
      const factor = changed[at] ?? 0
      if (other === at || factor === 0) continue
      for (let column = 0; column < row.length; column += 1) {
        changed[column] = (changed[column] ?? 0) - factor * (row[column] ?? 0)
      }
    }
  }
  return [0, 1, 2].map((channel) => sums.map((row) => row[TERMS + channel] ?? 0))
}
