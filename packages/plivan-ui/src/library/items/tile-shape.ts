import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { DEFAULT_TILE_RATIO } from '../../kit/tiles/tile-ratio.ts'

export interface TileShape {
  /** Width divided by height. */
  ratio: number
  /** Whether the ratio comes from the file's recorded size or is the default for its kind. */
  from: 'size' | 'kind'
}

export const libraryItemRatio = ({ width, height }: Pick<LibraryItem, 'width' | 'height'>) =>
  width && height ? width / height : null

export function tileShape(item: LibraryItem): TileShape {
  const ratio = libraryItemRatio(item)
  return ratio ? { ratio, from: 'size' } : { ratio: DEFAULT_TILE_RATIO[item.media], from: 'kind' }
}

/**
 * The actual ratio, once a file without a recorded size has loaded. Null if there is nothing to
 * correct.
 */
export const loadedTileRatio = ({ from }: TileShape, width: number, height: number) =>
  from === 'kind' && width > 0 && height > 0 ? width / height : null
