import { LIGHTBOX_COPY } from '../../../kit/copy/lightbox-copy.ts'
import { Icon } from '../../../kit/look/icon.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { LazyVideo } from '../../../kit/media/lazy-video.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { cn } from '../../../lib/cn.ts'
import type { StoredCreative } from '../../state/campaigns-state.ts'
import { useMedia } from '../list/creative-media.ts'

interface CardPictureProps {
  creative: StoredCreative | undefined
  name: string
  onOpen: (media: LightboxMedia) => void
}

/** Shows the whole creative, never cropped. A click opens it in full size. */
export function CardPicture({ creative, name, onOpen }: CardPictureProps) {
  const media = useMedia(creative)
  const kind = media?.kind ?? creative?.kind ?? 'image'
  const url = media?.url ?? media?.src
  return (
    <button
      type="button"
      disabled={!url}
      aria-label={LIGHTBOX_COPY.open(name)}
      onClick={() => url && onOpen({ kind, url, name, poster: media?.posterUrl })}
      className={cn(
        'relative flex w-36 shrink-0 items-center justify-center self-start overflow-hidden rounded-10 bg-glass-2 text-ink-4',
        !media?.src && 'h-64',
      )}
    >
      {media?.src ? (
        <CdnImg src={media.src} alt="" drawn={144} className="max-h-64 w-full object-contain" />
      ) : kind === 'video' && url ? (
        // A video that the operator uploaded has no still image.
        <LazyVideo src={url} tabIndex={-1} className="size-full object-contain" />
      ) : (
        <Icon name={kind} size={20} />
      )}
      {kind === 'video' && (
        <span className="absolute inset-0 m-auto grid size-8 place-items-center rounded-pill bg-black/50 text-white">
          <Icon name="play" size={14} filled />
        </span>
      )}
    </button>
  )
}
