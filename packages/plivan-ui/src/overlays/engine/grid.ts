import { clamp } from '../../lib/clamp.ts'
import { type Box, CH, CW } from '../entry/canvas.ts'

/** The side of a square grid cell, in canvas pixels. */
const CELL = 10
export const GX = CW / CELL
export const GY = CH / CELL

export type Grid = Float32Array | Uint8Array

export const costGrid = () => new Float32Array(GX * GY)
export const markGrid = () => new Uint8Array(GX * GY)

/** The range of cells that a box touches. */
function cellsOf({ x, y, w, h }: Box) {
  return {
    left: clamp(Math.floor(x / CELL), 0, GX),
    right: clamp(Math.ceil((x + w) / CELL), 0, GX),
    top: clamp(Math.floor(y / CELL), 0, GY),
    bottom: clamp(Math.ceil((y + h) / CELL), 0, GY),
  }
}

/** Raises the cells under a box to at least this value. */
export function paint(grid: Grid, box: Box, value: number) {
  const { left, right, top, bottom } = cellsOf(box)
  for (let y = top; y < bottom; y += 1) {
    for (let x = left; x < right; x += 1) {
      const at = y * GX + x
      grid[at] = Math.max(grid[at] ?? 0, value)
    }
  }
}

/** Prefix sums: for each corner of the grid, the sum of all cells above it and to its left. */
export type Sums = Float64Array

const WIDTH = GX + 1

export function sumsOf(grid: Grid, valueOf = (value: number) => value): Sums {
  const sums = new Float64Array(WIDTH * (GY + 1))
  for (let y = 0; y < GY; y += 1) {
    let row = 0
    for (let x = 0; x < GX; x += 1) {
      row += valueOf(grid[y * GX + x] ?? 0)
      sums[(y + 1) * WIDTH + x + 1] = (sums[y * WIDTH + x + 1] ?? 0) + row
    }
  }
  return sums
}

export const isMarked = (value: number) => (value > 0 ? 1 : 0)

/** The sum and the number of the cells under a box. */
export function rectSum(sums: Sums, box: Box) {
  const { left, right, top, bottom } = cellsOf(box)
  const n = (right - left) * (bottom - top)
  if (n <= 0) return { sum: 0, n: 0 }
  const at = (x: number, y: number) => sums[y * WIDTH + x] ?? 0
  return { sum: at(right, bottom) - at(left, bottom) - at(right, top) + at(left, top), n }
}

/** The mean of the cells under a box, or `none` if it covers no cell. */
export function meanUnder(sums: Sums, box: Box, none: number) {
  const { sum, n } = rectSum(sums, box)
  return n ? sum / n : none
}
