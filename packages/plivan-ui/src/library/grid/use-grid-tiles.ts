import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useCallback, useMemo, useState } from 'react'
import { onSignOut } from '../../core/sign-out.ts'
import { DEFAULT_TILE_RATIO } from '../../kit/tiles/tile-ratio.ts'
import { noteFileShape } from '../items/file-shape.ts'
import { libraryKindOf } from '../items/item-kind.ts'
import { loadedTileRatio, tileShape } from '../items/tile-shape.ts'
import { frameSetRatio } from '../making/frame-set-tile.tsx'
import type { MakingTile } from '../making/use-making-tiles.ts'
import type { GridTile } from './tile-grid.tsx'

export type LibraryGridTile =
  | MakingTile
  /** A placeholder while items are loading. */
  | (GridTile & { kind: 'coming' })

/** Enough placeholders to fill a large window, and one more row while the next page is loading. */
const FIRST_COMING = 21
const MORE_COMING = 7

/** The aspect ratios measured so far, kept for the next visit to the page. */
const known = new Map<string, number>()
onSignOut(() => known.clear())

/**
 * All tiles of the page. `onSize` and `onFrameSize` correct the aspect ratio of tiles whose size
 * was not recorded.
 */
export function useGridTiles(
  making: readonly MakingTile[],
  items: readonly LibraryItem[],
  loading: 'first' | 'more' | null,
) {
  /** Width divided by height, by the URL of an item's file or the id of a set's tile. */
  const [measured, setMeasured] = useState<ReadonlyMap<string, number>>(() => new Map(known))

  const measure = useCallback((key: string, ratio: number) => {
    known.set(key, ratio)
    setMeasured((before) => (before.get(key) === ratio ? before : new Map(before).set(key, ratio)))
  }, [])
  const onSize = useCallback(
    (item: LibraryItem, width: number, height: number) => {
      noteFileShape(item.url, width, height)
      const ratio = loadedTileRatio(tileShape(item), width, height)
      if (ratio !== null) measure(item.url, ratio)
    },
    [measure],
  )
  const onFrameSize = useCallback(
    (tileId: string, width: number, height: number) => {
      if (width > 0 && height > 0) measure(tileId, width / height)
    },
    [measure],
  )

  const tiles = useMemo((): LibraryGridTile[] => {
    // Key frames that wait for approval have a tile of their own, which offers the approval.
    const waiting = new Set(making.map((tile) => tile.kind === 'set' && tile.set.video?.id))
    const comingCount = { first: FIRST_COMING, more: MORE_COMING, none: 0 }[loading ?? 'none']
    return [
      ...making.map((tile) =>
        tile.kind === 'set'
          ? { ...tile, ratio: frameSetRatio(tile.set, measured.get(tile.id)) }
          : tile,
      ),
      ...items
        .filter(({ verdict }) => verdict !== 'rendering')
        .filter((item) => libraryKindOf(item) !== 'key_frames' || !waiting.has(item.variantId))
        .map((item): LibraryGridTile => {
          const ratio = measured.get(item.url) ?? tileShape(item).ratio
          return { kind: 'item', id: item.id, ratio, item }
        }),
      ...Array.from({ length: comingCount }, (_, place): LibraryGridTile => ({
        kind: 'coming',
        id: `coming:${place}`,
        ratio: DEFAULT_TILE_RATIO.video,
      })),
    ]
  }, [making, items, measured, loading])

  return { tiles, onSize, onFrameSize }
}
