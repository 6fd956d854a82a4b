import { useVirtualizer } from '@tanstack/react-virtual'
import { memo, useRef, useState } from 'react'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../src/kit/layers/menu.tsx'
import { Icon } from '../src/kit/look/icon.tsx'
import { MediaButton } from '../src/kit/media/media-button.tsx'
import { MediaTile } from '../src/kit/media/media-tile.tsx'
import { GlassLabel } from '../src/kit/player/glass-label.tsx'
import { ALL_MEDIA } from './media.ts'

const COLUMNS = 7
const ROW_PX = 376

/** A Library with any number of videos, of which only the visible rows are rendered. */
export function ManyTiles({ count }: { count: number }) {
  const grid = useRef<HTMLDivElement>(null)
  const rows = useVirtualizer({
    count: Math.ceil(count / COLUMNS),
    getScrollElement: () => grid.current?.closest('main') ?? null,
    estimateSize: () => ROW_PX,
    overscan: 1,
  })
  return (
    <div ref={grid} className="relative" style={{ height: rows.getTotalSize() }}>
      {rows.getVirtualItems().map((row) => (
        <TileRow key={row.key} index={row.index} top={row.start} />
      ))}
    </div>
  )
}

/** Renders only once, although the grid renders again whenever it scrolls. */
const TileRow = memo(({ index, top }: { index: number; top: number }) => (
  <div
    className="absolute inset-x-0 grid gap-3"
    style={{ top, gridTemplateColumns: `repeat(${COLUMNS}, 1fr)` }}
  >
    {Array.from({ length: COLUMNS }, (_, at) => (
      <Tile key={at} index={index * COLUMNS + at} />
    ))}
  </div>
))

function Tile({ index }: { index: number }) {
  const [picked, setPicked] = useState(false)
  const media = ALL_MEDIA[index % ALL_MEDIA.length]
  return (
    media && (
      <MediaTile
        media={media}
        ratio={9 / 16}
        onOpen={() => {}}
        label={index % 5 === 0 && <GlassLabel look="white">New</GlassLabel>}
        tools={<More />}
        pick={{ picked, picking: false, onPick: () => setPicked(!picked) }}
        offer={
          <MediaButton look="white" className="flex-1">
            <Icon name="type" />
            Add text
          </MediaButton>
        }
        length="0:09"
        line={`Video ${index + 1}`}
      />
    )
  )
}

const More = () => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <MediaButton size="icon-sm" aria-label="More">
        <Icon name="more-vertical" />
      </MediaButton>
    </DropdownMenuTrigger>
    <DropdownMenuContent>
      <DropdownMenuItem>Rename</DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)
