import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useMemo, useState } from 'react'
import { DEFAULT_TILE_RATIO } from '../../kit/tile-ratio.ts'
import { loadedTileRatio, tileShape } from '../items/tile-shape.ts'
import type { MakingTile } from '../making/use-making-tiles.ts'
import type { GridTile } from './tile-grid.tsx'

export type LibraryGridTile =
  | MakingTile
  /** Stands where an item is being read. */
  | (GridTile & { kind: 'coming' })

/** Enough to fill a large window, and a row more while a page is added. */
const FIRST_COMING = 21
const MORE_COMING = 7

/** All tiles of the page. `onSize` corrects the shape of a file whose size nobody had recorded. */
export function useGridTiles(
  making: readonly MakingTile[],
  items: readonly LibraryItem[],
  loading: 'first' | 'more' | null,
) {
  const [ratios, setRatios] = useState<ReadonlyMap<string, number>>(new Map())

  const onSize = useCallback((item: LibraryItem, width: number, height: number) => {
    const ratio = loadedTileRatio(tileShape(item), width, height)
    if (ratio === null) return
    setRatios((before) =>
      before.get(item.url) === ratio ? before : new Map([...before, [item.url, ratio]]),
    )
  }, [])

  const tiles = useMemo((): LibraryGridTile[] => {
    const comingCount = { first: FIRST_COMING, more: MORE_COMING, none: 0 }[loading ?? 'none']
    return [
      ...making,
      ...items
        .filter(({ verdict }) => verdict !== 'rendering')
        .map((item): LibraryGridTile => {
          const ratio = ratios.get(item.url) ?? tileShape(item).ratio
          return { kind: 'item', id: item.id, ratio, item }
        }),
      ...Array.from({ length: comingCount }, (_, place): LibraryGridTile => ({
        kind: 'coming',
        id: `coming:${place}`,
        ratio: DEFAULT_TILE_RATIO.video,
      })),
    ]
  }, [making, items, ratios, loading])

  return { tiles, onSize }
}
