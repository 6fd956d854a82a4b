/** Vertical space between the dots of a strand, in CSS pixels. */
const ROW = 16
/** Strands in a column. */
const PER = 3
/** How far the columns converge at the bottom. */
export const LEAN = 0.13

/** The opacity of a dot: faint at the top edge of the window, and 0 shortly above the bottom. */
const shownAt = (y: number, height: number) =>
  Math.max(0, Math.min(1, 0.3 + (0.7 * Math.max(0, y)) / 108, (0.97 - y / height) / 0.39))

/** x, y, phase and opacity of every dot at rest. */
export const FLOATS_PER_DOT = 4

/** The resting dots of a field, column by column, strand by strand, from the top down. */
export function fieldPoints(width: number, height: number) {
  const space = width < 640 ? 15 : 18
  const middle = width / 2
  // Wide enough to reach the edges at the bottom too, where the columns lean in.
  const half = Math.ceil(width / (1 - LEAN) / 2 / space) + 1
  const rows = Math.ceil(height / ROW) + 4
  const fullFrom = Math.max(300, Math.min(width, height) / 2)
  const points = new Float32Array(2 * half * PER * rows * FLOATS_PER_DOT)
  let at = 0
  for (let column = -half; column < half; column += 1) {
    const x = middle + (column + 0.5) * space
    const opacity = 0.12 + 0.88 * Math.min(1, Math.abs(x - middle) / fullFrom) ** 0.6
    for (let strand = 0; strand < PER; strand += 1) {
      for (let row = 0; row < rows; row += 1) {
        const y = (row - 2) * ROW
        points.set([x, y, phase(column, strand, row), opacity * shownAt(y, height)], at)
        at += FLOATS_PER_DOT
      }
    }
  }
  return points
}

/** A pseudo-random phase that never changes for the same dot. */
function phase(column: number, strand: number, row: number) {
  const hash = Math.sin(127.1 * column + 311.7 * strand + 74.7 * row) * 43758.5453
  return (hash - Math.floor(hash)) * 2 * Math.PI
}
