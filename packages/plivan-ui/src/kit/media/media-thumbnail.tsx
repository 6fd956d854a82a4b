import { type HTMLAttributes, useRef } from 'react'
import { cn } from '../../lib/cn.ts'
import { LIGHTBOX_COPY } from '../copy/lightbox-copy.ts'
import { Icon } from '../look/icon.tsx'
import { MediaPlayer } from '../player/media-player.tsx'
import { TilePicture } from '../tiles/tile-picture.tsx'
import { useNearViewport } from '../watch/near-viewport.ts'
import { CDN_TILE_WIDTH, cdnThumbUrl } from './cdn-address.ts'
import { LazyVideo } from './lazy-video.tsx'
import type { LightboxMedia } from './lightbox.ts'
import { MediaButton } from './media-button.tsx'

export const THUMB_RADIUS = { none: 'rounded-none', sm: 'rounded-sm', md: 'rounded-md' }

const VARIANTS = { plain: '', framed: 'bg-glass-2' }

type PictureProps = {
  media: LightboxMedia
  /** Replaces the default classes. A picture is then loaded at the size at which it is drawn. */
  mediaClassName?: string
  onError?: () => void
}

/** `children` are drawn over the media. */
export type MediaThumbnailProps = Omit<HTMLAttributes<HTMLElement>, 'onClick' | 'onError'> &
  PictureProps & {
    onOpen: (media: LightboxMedia) => void
    /** Lets a video play inside the tile. */
    controls?: boolean
    variant?: keyof typeof VARIANTS
    radius?: keyof typeof THUMB_RADIUS
  }

export function MediaThumbnail({
  media,
  mediaClassName,
  onError,
  onOpen,
  controls = false,
  variant = 'plain',
  radius = 'sm',
  className,
  children,
  ...rest
}: MediaThumbnailProps) {
  const picture = { media, mediaClassName, onError }
  const openText = LIGHTBOX_COPY.open(media.name)
  const marks = {
    'data-slot': 'media-thumbnail',
    'data-variant': variant,
    className: cn(
      'group relative block overflow-hidden',
      THUMB_RADIUS[radius],
      VARIANTS[variant],
      className,
    ),
    ...rest,
  }
  if (media.kind === 'video' && controls) {
    return (
      <div {...marks}>
        <PlayableVideo {...picture} />
        <MediaButton
          size="icon-xs"
          aria-label={openText}
          title={openText}
          onClick={() => onOpen(media)}
          className={badgePlace}
        >
          <Icon name="maximize" />
        </MediaButton>
        {children}
      </div>
    )
  }
  return (
    <button
      type="button"
      aria-label={openText}
      title={openText}
      onClick={() => onOpen(media)}
      {...marks}
      className={cn(marks.className, 'cursor-zoom-in')}
    >
      <Still {...picture} />
      <span
        aria-hidden
        className={cn(
          badgePlace,
          'inline-flex size-7 items-center justify-center rounded-sm bg-black/50 text-white',
          'opacity-0 transition-opacity group-hover:opacity-100 group-focus-visible:opacity-100',
        )}
      >
        <Icon name="maximize" size={14} />
      </span>
      {children}
    </button>
  )
}

const badgePlace = 'absolute top-2 right-2 z-1'

const fillClass = 'block size-full object-cover'

/** Unloads its file while it is far from the visible part of the page. */
function PlayableVideo({ media, mediaClassName, onError }: PictureProps) {
  const place = useRef<HTMLDivElement>(null)
  const near = useNearViewport(place)
  return (
    <div ref={place} className="size-full">
      {near && (
        <MediaPlayer
          media={media}
          mediaClassName={mediaClassName}
          onError={onError}
          className="size-full"
        />
      )}
    </div>
  )
}

function Still({ media, mediaClassName, onError }: PictureProps) {
  if (media.kind === 'video') {
    return (
      <LazyVideo
        src={media.url}
        poster={media.poster && cdnThumbUrl(media.poster, CDN_TILE_WIDTH)}
        tabIndex={-1}
        className={cn('pointer-events-none', mediaClassName ?? fillClass)}
        onError={onError}
      />
    )
  }
  return (
    <TilePicture src={media.url} alt={media.name} className={mediaClassName} onError={onError} />
  )
}
