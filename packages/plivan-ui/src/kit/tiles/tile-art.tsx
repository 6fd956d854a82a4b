import type { RefObject } from 'react'
import { cn } from '../../lib/cn.ts'
import { MEDIA_COPY } from '../copy/media-copy.ts'
import { Icon } from '../look/icon.tsx'
import { CdnImg } from '../media/cdn-img.tsx'
import { useFailedFiles } from '../media/failed-files.ts'
import { LazyVideo } from '../media/lazy-video.tsx'
import type { LightboxMedia } from '../media/lightbox.ts'
import { useNearViewport } from '../watch/near-viewport.ts'

const COPY = MEDIA_COPY.tile

export interface TileArtEvents {
  /** The size of the picture once it has loaded. */
  onSize?: ((width: number, height: number) => void) | undefined
  /** The length of a video without a still, whose file has to be read. */
  onLength?: ((seconds: number) => void) | undefined
}

type TileArtProps = TileArtEvents & {
  /**
   * The element whose distance from the visible part of the page decides whether the picture is
   * loaded.
   */
  place: RefObject<Element | null>
  media: LightboxMedia
  blurred: boolean
  /** Shows the whole picture instead of cropping it to the shape of the tile. */
  whole?: boolean
  missing?: string
}

/** Far from the visible part of the page it renders and loads nothing. */
export function TileArt({
  place,
  media: { kind, url, poster },
  blurred,
  whole = false,
  missing,
  onSize,
  onLength,
}: TileArtProps) {
  const near = useNearViewport(place)
  const files = useFailedFiles()
  const hasPoster = poster && !files.hasFailed(poster)
  const still = kind === 'image' ? url : hasPoster ? poster : null
  const source = still ?? url
  const fail = () => files.fail(source)

  if (missing || files.hasFailed(source)) return <Missing text={missing ?? COPY.missing} />
  if (!near || !source) return null
  const className = cn(
    'block size-full',
    whole ? 'object-contain' : 'object-cover',
    blurred && 'scale-110 blur-lg brightness-60',
  )
  return still ? (
    <CdnImg
      src={still}
      drawn="fluid"
      alt=""
      draggable={false}
      className={className}
      onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
        onSize?.(naturalWidth, naturalHeight)
      }
      onError={fail}
    />
  ) : (
    // The first frame of a video replaces a still that is missing or cannot be loaded.
    <LazyVideo
      src={url}
      tabIndex={-1}
      className={className}
      onSize={onSize}
      onDuration={onLength}
      onError={fail}
    />
  )
}

const Missing = ({ text }: { text: string }) => (
  <span className="flex size-full flex-col items-center justify-center gap-2 p-3 text-13 text-ink-3">
    <Icon name="image" />
    {text}
  </span>
)
