import { ROW_GAP, ROW_TARGET } from '../library-constants.ts'

export interface TileRow {
  /** The index of the row's first tile. */
  start: number
  /** The width of each tile, in px. */
  widths: readonly number[]
  /** In px. */
  height: number
  /** Whether the row fills the width. Only the last row may be shorter. */
  justified: boolean
}

/**
 * Lays out tiles of different shapes in rows. The tiles of a row have the same height and fill the
 * width together. Each row ends where its height is closest to the target.
 */
export function justifyRows(
  ratios: readonly number[],
  fullWidth: number,
  { gap = ROW_GAP, target = ROW_TARGET } = {},
): TileRow[] {
  const width = Math.floor(fullWidth)
  if (!(width > 0)) return []
  const shapes = ratios.map((ratio) => (Number.isFinite(ratio) && ratio > 0 ? ratio : 1))
  const rows: TileRow[] = []
  let start = 0
  let sum = 0

  function closeRow(end: number, height: number, justified = true) {
    const widths = shapes.slice(start, end).map((ratio) => ratio * height)
    rows.push({ start, widths, height: Math.round(height), justified })
    start = end
    sum = 0
  }
  const heightOf = (count: number, ratioSum: number) => (width - gap * (count - 1)) / ratioSum

  for (const [place, ratio] of shapes.entries()) {
    let withTile = heightOf(place - start + 1, sum + ratio)
    if (withTile <= target && place > start) {
      const without = heightOf(place - start, sum)
      if (without - target < target - withTile) {
        closeRow(place, without)
        // A wide tile may fill the next row alone.
        withTile = heightOf(1, ratio)
      }
    }
    if (withTile > target) sum += ratio
    else closeRow(place + 1, withTile)
  }
  if (start < shapes.length) closeRow(shapes.length, target, false)
  return rows
}
