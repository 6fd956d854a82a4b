/** The gap between columns and between the tiles of a column, in px. */
export const WALL_GAP = 12
/** Sums of ratios that differ by less count as equal heights. */
const TIE = 0.01
const COLUMN_WIDTH = 252

export const wallColumnCount = (width: number) => Math.max(1, Math.round(width / COLUMN_WIDTH))

export interface TilePlace {
  column: number
  y: number
  height: number
}

/** Assigns each tile to the column that is shortest so far. */
export function wallColumnsOf(ratios: readonly number[], count: number) {
  const sums = Array.from({ length: Math.max(1, Math.floor(count)) }, () => 0)
  return ratios.map((ratio) => {
    const pick = sums.reduce(
      (best, sum, column) => (sum < (sums[best] ?? 0) - TIE ? column : best),
      0,
    )
    sums[pick] = (sums[pick] ?? 0) + ratio
    return pick
  })
}

/** Stretches or compresses the columns slightly, so that all of them have the same height. */
export function layWall(
  ratios: readonly number[],
  columnOf: readonly number[],
  count: number,
  width: number,
) {
  const columns = Math.max(1, Math.floor(count))
  const columnWidth = (width - WALL_GAP * (columns - 1)) / columns
  if (columnWidth <= 0) {
    const places = columnOf.map((column): TilePlace => ({ column, y: 0, height: 0 }))
    return { columns, columnWidth: 0, height: 0, places }
  }

  const filled = Array.from({ length: columns }, (_, column) => {
    const own = ratios.filter((__, tile) => columnOf[tile] === column)
    const sum = own.reduce((total, ratio) => total + ratio, 0)
    return { sum, gaps: Math.max(own.length - 1, 0) * WALL_GAP, tiles: own.length }
  })
  const heights = filled.flatMap(({ sum, gaps, tiles }) =>
    tiles > 0 ? sum * columnWidth + gaps : [],
  )
  const total = heights.reduce((sum, height) => sum + height, 0)
  const height = heights.length > 0 ? Math.round(total / heights.length) : 0
  const scales = filled.map(({ sum, gaps }) => (sum > 0 ? Math.max((height - gaps) / sum, 0) : 0))

  const reached = Array.from({ length: columns }, () => 0)
  const places = ratios.map((ratio, tile): TilePlace => {
    const column = columnOf[tile] ?? 0
    const y = reached[column] ?? 0
    const tileHeight = ratio * (scales[column] ?? 0)
    reached[column] = y + tileHeight + WALL_GAP
    return { column, y, height: tileHeight }
  })
  return { columns, columnWidth, height, places }
}
