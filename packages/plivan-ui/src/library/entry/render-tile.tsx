import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { LazyVideo } from '../../kit/media/lazy-video.tsx'
import { loadedTileRatio, tileShape } from '../items/tile-shape.ts'

/** An item's picture in a picker, in its own aspect ratio. The caller sets the height. */
export function RenderTile({ item }: { item: LibraryItem }) {
  const { media, url, posterUrl } = item
  const picture = media === 'image' ? url : posterUrl
  const shape = tileShape(item)
  const [loaded, setLoaded] = useState<number | null>(null)
  const correct = (width: number, height: number) =>
    setLoaded(loadedTileRatio(shape, width, height))
  return (
    <span
      style={{ aspectRatio: loaded ?? shape.ratio }}
      className="relative block h-full overflow-hidden rounded-md bg-glass-2"
    >
      {picture ? (
        <CdnImg
          src={picture}
          alt=""
          drawn="fluid"
          onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
            correct(naturalWidth, naturalHeight)
          }
          className="size-full object-cover"
        />
      ) : (
        url && (
          // An uploaded video may have no poster.
          <LazyVideo src={url} tabIndex={-1} onSize={correct} className="size-full object-cover" />
        )
      )}
      {media === 'video' && (
        <span className="absolute bottom-2 left-2 grid size-6 place-items-center rounded-pill bg-black/50 text-white">
          <Icon name="play" size={10} filled />
        </span>
      )}
    </span>
  )
}
