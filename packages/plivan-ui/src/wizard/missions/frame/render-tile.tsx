import { useState } from 'react'
import { Icon } from '../../../kit/look/icon.tsx'
import { cdnThumbUrl } from '../../../kit/media/cdn-address.ts'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { LazyVideo } from '../../../kit/media/lazy-video.tsx'
import { cn } from '../../../lib/cn.ts'
import { formatLength } from '../../../lib/format-time.ts'
import type { MissionCreative } from './mission-creatives.ts'

const SIZES = { row: 44, tile: 48 }
const PICTURE = 'size-full object-cover'

interface RenderTileProps {
  creative: MissionCreative
  size?: keyof typeof SIZES
}

/** The thumbnail of a creative. A video shows its length once that is known. */
export function RenderTile({ creative, size = 'row' }: RenderTileProps) {
  const { kind, url, posterUrl, title } = creative
  const [seconds, setSeconds] = useState<number>()
  const px = SIZES[size]
  return (
    <span
      style={{ width: px, height: px }}
      className="relative block shrink-0 overflow-hidden rounded-10 bg-glass-2 inset-shadow-edge"
    >
      {kind === 'video' ? (
        <LazyVideo
          src={url}
          poster={posterUrl && cdnThumbUrl(posterUrl, px)}
          tabIndex={-1}
          aria-label={title}
          onDuration={setSeconds}
          className={PICTURE}
        />
      ) : (
        <CdnImg src={url} alt="" drawn={px} className={PICTURE} />
      )}
      {kind === 'video' && seconds === undefined && (
        <span
          className={cn(
            'absolute inset-0 flex items-center justify-center text-white',
            !posterUrl && 'light:text-ink-3',
          )}
        >
          <Icon name="play" size={14} filled />
        </span>
      )}
      {seconds !== undefined && (
        <span className="absolute right-0.5 bottom-0.5 rounded-4 bg-black/60 px-1 text-10 text-white tabular-nums">
          {formatLength(seconds)}
        </span>
      )}
    </span>
  )
}
