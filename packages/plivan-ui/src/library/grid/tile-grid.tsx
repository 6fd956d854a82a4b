import { type ReactNode, useMemo, useRef, useState } from 'react'
import { drawnLines, useLinesInSight } from '../../kit/tables/data-table-sight.ts'
import { useBoxSize } from '../../kit/watch/box-size.ts'
import { ROW_GAP, TILE_LINES } from '../library-constants.ts'
import { justifyRows, type TileRow } from './justify-rows.ts'
import { useScrollAnchor } from './scroll-anchor.ts'
import { walkTiles } from './walk-tiles.ts'

export interface GridTile {
  id: string
  /** Width divided by height. */
  ratio: number
}

interface TileGridProps<Tile extends GridTile> {
  label: string
  tiles: readonly Tile[]
  /** `ratio` is the aspect ratio of the tile's space; `index` is the tile's position in the list. */
  draw: (tile: Tile, ratio: number, index: number) => ReactNode
  busy?: boolean
}

/** Rows of tiles that fill the width. Only the rows in or near the visible area are rendered. */
export function TileGrid<Tile extends GridTile>({
  label,
  tiles,
  draw,
  busy = false,
}: TileGridProps<Tile>) {
  const list = useRef<HTMLUListElement>(null)
  const { width } = useBoxSize(list)
  const rows = useMemo(
    () =>
      justifyRows(
        tiles.map(({ ratio }) => ratio),
        width,
      ),
    [tiles, width],
  )
  const tops = useMemo(() => topsOf(rows), [rows])
  useScrollAnchor(list, tiles, rows, tops)
  const starts = useMemo(
    () => [...rows.map(({ start }) => start), tiles.length],
    [rows, tiles.length],
  )
  const span = useLinesInSight(list, tops, starts)
  /** The tile that was focused last. */
  const [focused, setFocused] = useState<string>()
  const focusedPlace = focused ? tiles.findIndex(({ id }) => id === focused) : -1
  const focusedRow =
    focusedPlace < 0 ? -1 : rows.findLastIndex(({ start }) => start <= focusedPlace)

  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
    <ul
      ref={list}
      aria-label={label}
      aria-busy={busy}
      onKeyDown={walkTiles}
      className="relative [&_:focus]:scroll-my-22"
      style={{ height: tops.at(-1) }}
    >
      {drawnLines(span, rows.length, focusedRow).flatMap((place) => {
        const row = rows[place]
        return row
          ? placesOf(row).map(({ index, left, tileWidth }) => {
              const tile = tiles[index]
              return (
                tile && (
                  // Records the focused tile, also when the focus is inside a dialog that it has
                  // opened, so that both stay mounted when the tile is scrolled out of view.
                  // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions
                  <li
                    key={tile.id}
                    onFocus={() => setFocused(tile.id)}
                    data-tile={tile.id}
                    aria-setsize={busy ? -1 : tiles.length}
                    aria-posinset={index + 1}
                    className="absolute"
                    style={{ top: tops[place], left, width: tileWidth }}
                  >
                    {draw(tile, tileWidth / row.height, index)}
                  </li>
                )
              )
            })
          : []
      })}
    </ul>
  )
}

/** The top of each row, followed by the end of the last one, in px. */
function topsOf(rows: readonly TileRow[]) {
  const tops = [0]
  for (const { height } of rows) tops.push((tops.at(-1) ?? 0) + height + TILE_LINES + ROW_GAP)
  return tops
}

function placesOf({ start, widths }: TileRow) {
  let left = 0
  return widths.map((tileWidth, place) => {
    const own = left
    left += tileWidth + ROW_GAP
    return { index: start + place, left: own, tileWidth }
  })
}
