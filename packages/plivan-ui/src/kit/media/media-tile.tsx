import { type ComponentProps, type MouseEvent, type ReactNode, useRef } from 'react'
import { cn } from '../../lib/cn.ts'
import { LIGHTBOX_COPY } from '../copy/lightbox-copy.ts'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { CheckboxMark } from '../fields/checkbox.tsx'
import { Icon } from '../look/icon.tsx'
import { GlassLabel } from '../player/glass-label.tsx'
import { Skeleton } from '../progress/skeleton.tsx'
import { TileArt, type TileArtEvents } from '../tiles/tile-art.tsx'
import { DEFAULT_TILE_RATIO } from '../tiles/tile-ratio.ts'
import { useRenderSettled } from '../watch/render-settled.ts'
import type { LightboxMedia } from './lightbox.ts'
import '../tiles/tile-glow.css'

const COPY = MEDIA_COPY.tile

export interface TilePick {
  picked: boolean
  /** Whether any tile is picked. Every tile then shows its box, and a press picks the tile. */
  picking: boolean
  onPick: (event: MouseEvent) => void
}

type MediaTileProps = Omit<ComponentProps<'div'>, 'title'> &
  TileArtEvents & {
    media: LightboxMedia
    /** Width divided by height. */
    ratio?: number
    onOpen: () => void
    /** The accessible label, if a press does something other than show the file. */
    openLabel?: string
    /** A label at the top left. */
    label?: ReactNode
    /** Controls at the top right, shown only on hover or focus. */
    tools?: ReactNode
    /** A control at the bottom, always visible. */
    action?: ReactNode
    /** A control at the bottom, shown only on hover or focus. */
    offer?: ReactNode
    /** The length, such as "0:09". Shown at the bottom, unless there is an action. */
    length?: string
    /** Shown over the picture, which is then blurred. */
    cover?: ReactNode
    /** Says why there is no picture. */
    missing?: string
    pick?: TilePick
    /** Highlights a new tile once. */
    glow?: boolean
    title?: ReactNode
    line?: ReactNode
  }

const REVEALED =
  'unseen group-focus-within/tile:seen group-hover/tile:seen has-data-[state=open]:seen'

/** On a narrow tile the labels wrap while the tools are visible. */
const MAKES_WAY =
  'group-focus-within/tile:flex-wrap group-hover/tile:flex-wrap group-has-data-[state=open]/tile:flex-wrap'

const FOOT = 'absolute inset-x-2 bottom-2 flex gap-1.5'

/** One video or picture of a grid, with its name below. */
export function MediaTile({
  media,
  ratio = DEFAULT_TILE_RATIO[media.kind],
  onOpen,
  openLabel = LIGHTBOX_COPY.open(media.name),
  label,
  tools,
  action,
  offer,
  length,
  cover,
  missing,
  pick,
  glow = false,
  title = media.name,
  line,
  onSize,
  onLength,
  className,
  ...rest
}: MediaTileProps) {
  const art = useRef<HTMLDivElement>(null)
  // The parts shown on hover or focus are rendered only once scrolling has settled.
  const settled = useRenderSettled()
  const picks = pick?.picking ?? false
  return (
    <div
      data-slot="media-tile"
      data-picked={pick?.picked || undefined}
      className={cn('group/tile min-w-0', className)}
      {...rest}
    >
      <div
        ref={art}
        style={{ aspectRatio: ratio }}
        className={cn(
          'relative overflow-hidden rounded-md bg-glass-2 text-white',
          glow && 'animate-[tile-glow_2.4s]',
          pick?.picked &&
            'shadow-[0_0_0_2px_var(--surface,var(--color-bg-2)),0_0_0_4px_var(--color-blue)]',
        )}
      >
        <button
          type="button"
          aria-label={picks ? COPY.pick(media.name) : openLabel}
          aria-pressed={picks ? pick?.picked : undefined}
          onClick={picks ? pick?.onPick : onOpen}
          className={cn(
            'absolute inset-0 rounded-md -outline-offset-2',
            // The edges of a blurred picture are translucent.
            Boolean(cover) && 'bg-black',
          )}
        >
          <TileArt
            place={art}
            media={media}
            blurred={Boolean(cover)}
            missing={missing}
            onSize={onSize}
            onLength={onLength}
          />
          {settled && media.kind === 'video' && !cover && !missing && <PlayMark />}
        </button>
        {cover}
        <div className="pointer-events-none absolute inset-x-2 top-2 flex items-start gap-1.5">
          {pick && (settled || picks) && <PickBox {...pick} name={media.name} />}
          {label && (
            <div className={cn('pointer-events-auto flex min-w-0 gap-1.5', MAKES_WAY)}>{label}</div>
          )}
          {settled && tools && (
            <div className={cn('ml-auto flex shrink-0 gap-1.5', REVEALED)}>{tools}</div>
          )}
        </div>
        {length && !action && (
          <GlassLabel
            className={cn(
              'absolute right-2 bottom-2',
              Boolean(offer) && 'group-focus-within/tile:opacity-0 group-hover/tile:opacity-0',
            )}
          >
            {length}
          </GlassLabel>
        )}
        {action && <div className={FOOT}>{action}</div>}
        {settled && offer && !action && <div className={cn(FOOT, REVEALED)}>{offer}</div>}
      </div>
      {/* A name in Hebrew begins at its right end, which must not be cut off. */}
      <div dir="auto" className="mt-2 truncate text-left text-13 font-medium text-ink-1">
        {title}
      </div>
      {line && <div className="truncate text-12 text-ink-3">{line}</div>}
    </div>
  )
}

const PlayMark = () => (
  <span
    className={cn(
      'absolute inset-0 m-auto grid size-10 place-items-center rounded-pill bg-black/50',
      REVEALED,
    )}
  >
    <Icon name="play" size={16} filled />
  </span>
)

/** Takes up space next to the label only while it is visible. */
const PickBox = ({ picked, picking, onPick, name }: TilePick & { name: string }) => (
  <button
    type="button"
    role="checkbox"
    aria-checked={picked}
    aria-label={COPY.pick(name)}
    onClick={onPick}
    className={cn(
      'h-5 shrink-0 rounded-xs',
      picking
        ? 'pointer-events-auto'
        : 'unseen w-0 not-group-focus-within/tile:not-group-hover/tile:-mr-1.5 group-focus-within/tile:seen group-focus-within/tile:w-auto group-hover/tile:seen group-hover/tile:w-auto',
    )}
  >
    <CheckboxMark
      checked={picked}
      className={cn('size-5', !picked && 'bg-black/45 inset-shadow-[0_0_0_1.5px_#fff]')}
    />
  </button>
)

/** A loading placeholder of the same size as the tile. */
export const MediaTileSkeleton = ({ ratio = DEFAULT_TILE_RATIO.video }: { ratio?: number }) => (
  <div aria-hidden data-slot="media-tile-skeleton">
    <Skeleton className="rounded-md" style={{ aspectRatio: ratio }} />
    <Skeleton className="mt-3 h-2.5 w-3/4 rounded-pill" />
    <Skeleton className="mt-2 h-2.5 w-1/2 rounded-pill" />
  </div>
)
