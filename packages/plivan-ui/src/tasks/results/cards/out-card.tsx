import { use } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { MediaThumbnail } from '../../../kit/media/media-thumbnail.tsx'
import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { cn } from '../../../lib/cn.ts'
import { RESULTS_COPY } from '../results-copy.ts'
import { SmallTiles } from './small-tiles.ts'

const COPY = RESULTS_COPY.card

export interface OutTile {
  kind: 'image' | 'video'
  name: string
  /** Null if the picture or video could not be made. */
  media: LightboxMedia | null
  version: number
  durationSec: number | null
  /** The state in words, such as "ready". */
  state: string
}

interface OutCardProps {
  tile: OutTile
  onOpen: (media: LightboxMedia) => void
}

/** A picture or a video that a run delivered. */
function OutCard({ tile, onOpen }: OutCardProps) {
  const { kind, name, media, version, durationSec, state } = tile
  const isSmall = use(SmallTiles)
  const isVideo = media?.kind === 'video'
  const line = COPY.line(kind === 'video' ? COPY.kindVideo : COPY.kindImage, version, state)
  return (
    <li className="min-w-0 overflow-hidden rounded-md bg-bg-3 shadow-card">
      {media && (
        <MediaThumbnail
          media={media}
          onOpen={onOpen}
          variant="framed"
          radius="none"
          className={cn('w-full text-white', isVideo ? 'aspect-9/16' : 'aspect-square')}
        >
          {!isSmall && <GlassLabel className="absolute top-2 left-2">{`v${version}`}</GlassLabel>}
          {isVideo && (
            <span
              className={cn(
                'absolute inset-0 m-auto grid place-items-center rounded-pill bg-black/50',
                isSmall ? 'size-7' : 'size-10',
              )}
            >
              <Icon name="play" size={isSmall ? 12 : 16} filled />
            </span>
          )}
          {isVideo && !isSmall && durationSec !== null && (
            <GlassLabel className="absolute right-2 bottom-2">
              {COPY.duration(durationSec)}
            </GlassLabel>
          )}
        </MediaThumbnail>
      )}
      <div className="px-3 py-2">
        <div className="truncate text-13 font-medium text-ink-1" title={name}>
          {name}
        </div>
        <div className="truncate text-12 text-ink-3">{isSmall ? state : line}</div>
      </div>
    </li>
  )
}

/** Renders nothing for an empty list. */
export function OutGrid({
  tiles,
  onOpen,
}: {
  tiles: readonly OutTile[]
  onOpen: (media: LightboxMedia) => void
}) {
  const isSmall = use(SmallTiles)
  if (tiles.length === 0) return null
  return (
    <ul
      className={cn(
        'grid gap-3',
        isSmall
          ? 'grid-cols-[repeat(auto-fill,minmax(100px,1fr))]'
          : 'grid-cols-[repeat(auto-fill,minmax(150px,1fr))]',
      )}
    >
      {tiles.map((tile, place) => (
        <OutCard key={`${place}-${tile.media?.url}`} tile={tile} onOpen={onOpen} />
      ))}
    </ul>
  )
}
