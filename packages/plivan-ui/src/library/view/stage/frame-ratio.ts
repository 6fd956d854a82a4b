import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { DEFAULT_TILE_RATIO } from '../../../kit/tiles/tile-ratio.ts'
import { libraryItemRatio } from '../../items/tile-shape.ts'
import type { PixelSize } from '../side/item-facts.ts'

/**
 * Width divided by height: the measured ratio, else the recorded one, else the default for the kind
 * of file.
 */
export function frameRatio(
  item: Pick<LibraryItem, 'media' | 'aspect' | 'width' | 'height'>,
  measured: PixelSize | null,
) {
  if (measured) return measured.width / measured.height
  const [width, height] = (item.aspect ?? '').split(':').map(Number)
  return (
    libraryItemRatio(item) ?? (width && height ? width / height : DEFAULT_TILE_RATIO[item.media])
  )
}
