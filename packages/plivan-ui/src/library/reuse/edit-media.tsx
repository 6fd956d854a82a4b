import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useRef, useState } from 'react'
import { Icon } from '../../kit/look/icon.tsx'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { cn } from '../../lib/cn.ts'
import { cardLength } from '../items/item-words.ts'
import { libraryItemRatio } from '../items/tile-shape.ts'
import { REUSE_COPY as COPY } from './reuse-copy.ts'

const USUAL_RATIO = { video: 9 / 16, image: 4 / 5 }

interface EditMediaProps {
  item: LibraryItem
  /** The length of the video, or null if unknown. */
  seconds: number | null
  onMeasured: (seconds: number) => void
}

/** The video or picture to change. */
export function EditMedia({ item, seconds, onMeasured }: EditMediaProps) {
  const { name, media, url, posterUrl } = item
  const video = useRef<HTMLVideoElement>(null)
  const [playing, setPlaying] = useState(false)

  function toggle() {
    // The browser may refuse to play; the button then keeps its state.
    if (playing) video.current?.pause()
    else video.current?.play().catch(() => {})
  }

  return (
    <div
      style={{ aspectRatio: libraryItemRatio(item) ?? USUAL_RATIO[media] }}
      className="group relative grid max-h-90 w-49 shrink-0 place-items-center self-start overflow-hidden rounded-md bg-glass-2 text-ink-4"
    >
      {!url && <Icon name={media} size={24} />}
      {url && media === 'image' && (
        <CdnImg
          src={url}
          alt={name}
          drawn={196}
          loading="eager"
          className="size-full object-cover"
        />
      )}
      {url && media === 'video' && (
        <>
          {/* oxlint-disable-next-line jsx-a11y/media-has-caption */}
          <video
            ref={video}
            src={url}
            poster={posterUrl ?? undefined}
            preload="metadata"
            playsInline
            aria-label={name}
            className="size-full object-cover"
            onLoadedMetadata={({ currentTarget: { duration } }) => {
              if (Number.isFinite(duration) && duration > 0) onMeasured(duration)
            }}
            onPlay={() => setPlaying(true)}
            onPause={() => setPlaying(false)}
            onEnded={() => setPlaying(false)}
          />
          <MediaButton
            size="icon-round"
            aria-label={playing ? COPY.pause : COPY.play}
            onClick={toggle}
            className={cn(
              'absolute inset-0 m-auto transition-opacity',
              playing && 'opacity-0 group-hover:opacity-100 focus-visible:opacity-100',
            )}
          >
            <Icon name={playing ? 'pause' : 'play'} filled />
          </MediaButton>
          {seconds !== null && (
            <GlassLabel className="absolute top-2 right-2">{cardLength(seconds)}</GlassLabel>
          )}
        </>
      )}
    </div>
  )
}
