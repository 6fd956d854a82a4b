import { type Box, CH, CW } from '../entry/canvas.ts'
import { grown } from '../entry/placements.ts'
import { around, bottomOf, largest, rightOf, toBox } from './boxes.ts'
import type { Layout, LayoutSample } from './layout.ts'

const AROUND_ATTENTION = 20
const COLOURFUL = 30
const FEWEST_CELLS = 4

/**
 * The most colourful part of the area that people look at, or the whole area if nothing stands out.
 */
export function colourPatch(
  samples: readonly LayoutSample[],
  faces: readonly Box[],
  { grid: [columns, rows] }: Layout,
): Box {
  const seen = around(samples.flatMap(({ attention }) => largest(attention.map(toBox)) ?? []))
  const region = seen ?? { x: 0, y: 0, w: CW, h: CH }
  const cell = { w: CW / columns, h: CH / rows }
  const boxOf = (at: number): Box => ({
    x: (at % columns) * cell.w,
    y: Math.floor(at / columns) * cell.h,
    ...cell,
  })
  const counts = (at: number) => {
    const middle = boxOf(at)
    const x = middle.x + cell.w / 2
    const y = middle.y + cell.h / 2
    return (
      isInside(grown(region, AROUND_ATTENTION), x, y) && !faces.some((face) => isInside(face, x, y))
    )
  }
  const values = Array.from({ length: columns * rows }, (_, at) =>
    counts(at) ? meanOf(samples.map(({ chroma }) => chroma[at] ?? 0)) : 0,
  )
  const threshold = Math.max(COLOURFUL, Math.max(...values) / 2)
  const group = strongestGroup(values, threshold, columns)
  return (group.length >= FEWEST_CELLS && around(group.map(boxOf))) || region
}

const isInside = (box: Box, x: number, y: number) =>
  x > box.x && x < rightOf(box) && y > box.y && y < bottomOf(box)

const meanOf = (values: number[]) =>
  values.reduce((sum, value) => sum + value, 0) / Math.max(1, values.length)

/** The group of adjoining cells at or above the threshold with the largest sum. */
function strongestGroup(values: readonly number[], threshold: number, columns: number) {
  const seen = new Set<number>()
  let best: { cells: number[]; sum: number } = { cells: [], sum: 0 }
  for (const start of values.keys()) {
    const cells = [start].filter((at) => isOpen(at))
    for (const at of cells) seen.add(at)
    for (const at of cells) {
      const beside = [at % columns > 0 ? at - 1 : -1, (at + 1) % columns ? at + 1 : -1]
      for (const next of [...beside, at - columns, at + columns].filter(isOpen)) {
        seen.add(next)
        cells.push(next)
      }
    }
    const sum = cells.reduce((total, at) => total + (values[at] ?? 0), 0)
    if (sum > best.sum) best = { cells, sum }
  }
  return best.cells

  function isOpen(at: number) {
    return !seen.has(at) && (values[at] ?? 0) >= threshold
  }
}
