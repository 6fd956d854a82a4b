import { useState } from 'react'
import { track } from '../../../core/analytics/track.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { cn } from '../../../lib/cn.ts'
import { TemplateClip } from '../../clips/template-clip.tsx'
import { HOME_COPY } from '../../home-copy.ts'
import { type TilePlace, WALL_GAP } from './lay-wall.ts'
import type { WallAd } from './wall-ads.ts'

const COPY = HOME_COPY.wall
/**
 * The share of a tile that must be in view before its clip plays. Low, because tiles are tall and
 * the first row is half hidden when the page opens.
 */
const TILE_THRESHOLD = 0.3

interface WallTileProps {
  ad: WallAd
  /** The index of the tile, starting at 0. */
  position: number
  place: TilePlace
  columnWidth: number
  autoplay: boolean
  onOpen: (ad: WallAd, button: HTMLButtonElement) => void
}

export function WallTile({ ad, position, place, columnWidth, autoplay, onOpen }: WallTileProps) {
  const [hovered, setHovered] = useState(false)
  const [focused, setFocused] = useState(false)
  const { title, category, clip, poster, templateId, categoryId, kindId, shape } = ad

  function open(button: HTMLButtonElement) {
    onOpen(ad, button)
    track('home_example_ad_opened', {
      example_ad_id: templateId,
      position,
      category: categoryId || undefined,
      ad_kind: kindId || undefined,
      shape,
    })
  }

  return (
    <li
      className="absolute top-0 left-0"
      style={{
        width: columnWidth,
        height: place.height,
        translate: `${place.column * (columnWidth + WALL_GAP)}px ${place.y}px`,
      }}
      onPointerEnter={({ pointerType }) => setHovered(pointerType !== 'touch')}
      onPointerLeave={() => setHovered(false)}
    >
      <TemplateClip
        src={clip}
        poster={poster}
        autoplay={autoplay}
        hovered={hovered || focused}
        threshold={TILE_THRESHOLD}
        className="size-full rounded-md bg-glass-2"
      />
      <button
        type="button"
        aria-label={COPY.open(title, category)}
        title={title}
        onClick={({ currentTarget }) => open(currentTarget)}
        onFocus={() => setFocused(true)}
        onBlur={() => setFocused(false)}
        className="group absolute inset-0 rounded-md text-white"
      >
        <Icon
          name="play"
          filled
          size={14}
          className={cn(
            'absolute right-3.5 bottom-3.5 drop-shadow-[0_1px_2px_rgb(0_0_0/45%)] transition-opacity duration-micro',
            'group-focus-visible:opacity-0',
            hovered && 'opacity-0',
          )}
        />
        <span
          className={cn(
            'absolute inset-x-2 bottom-2 flex h-9 items-center justify-center gap-1.5 rounded-sm bg-white text-13 font-semibold text-[#15161b] opacity-0 transition-opacity duration-micro',
            'group-focus-visible:opacity-100',
            hovered && 'opacity-100',
          )}
        >
          <Icon name="refresh" size={14} />
          {COPY.recreate}
        </span>
      </button>
    </li>
  )
}
