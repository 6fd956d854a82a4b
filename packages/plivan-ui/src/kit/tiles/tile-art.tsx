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
  /** Called with the size of the picture once it has loaded. */
  onSize?: ((width: number, height: number) => void) | undefined
  /** Called with the length of a video that has no still image, since its file is loaded anyway. */
  onLength?: ((seconds: number) => void) | undefined
}

type TileArtProps = TileArtEvents & {
  /** The picture is loaded when this element is near the visible part of the page. */
  place: RefObject<Element | null>
  media: LightboxMedia
  blurred: boolean
  /** Shows the whole picture instead of cropping it to the shape of the tile. */
  whole?: boolean
  missing?: string
}

/** Renders and loads nothing while it is far from the visible part of the page. */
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

  if (missing || files.hasFailed(source)) {
    // A blurred tile already has a text over it, such as “Being made”.
    return blurred ? null : <Missing text={missing ?? COPY.missing} />
  }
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
    // The first frame of a video replaces a still image that is missing or cannot be loaded.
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
