import type { AdPreviews } from '@plivan/contract/records/meta-account.ts'
import { OutLink } from '../../../kit/buttons/out-link.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { placeName } from '../../rows/place-name.ts'
import { previewFrameOf } from '../../rows/safe-link.ts'
import { ARRANGE_COPY } from '../arrange-copy.ts'

const COPY = ARRANGE_COPY.placements

const FRAME_WIDTH = 260
const DEFAULT_SIZE = { width: 320, height: 568 }

interface PlacementCardProps {
  preview: AdPreviews['previews'][number]
  adName: string
}

/** Meta's own preview of an ad in one placement. */
export function PlacementCard({ preview, adName }: PlacementCardProps) {
  const place = placeName(preview.platform, preview.position)
  const frame = previewFrameOf(preview.url)
  const width = preview.width ?? DEFAULT_SIZE.width
  const height = preview.height ?? DEFAULT_SIZE.height
  const scale = Math.min(1, FRAME_WIDTH / width)
  return (
    <figure className="flex w-65 flex-col gap-2">
      <figcaption className="flex h-[30px] items-center gap-2">
        <span className="min-w-0 flex-1 truncate text-13 font-semibold">{place}</span>
        {frame && (
          <OutLink href={frame} variant="ghost" size="icon-sm" aria-label={COPY.open(place)}>
            <Icon name="external" />
          </OutLink>
        )}
      </figcaption>
      {frame ? (
        <div
          className="overflow-hidden rounded-md bg-white"
          // A fraction of a pixel would be visible as a line at the bottom edge.
          style={{ width: width * scale, height: Math.floor(height * scale) }}
        >
          <iframe
            src={frame}
            title={COPY.frame(adName, place)}
            loading="lazy"
            sandbox="allow-scripts allow-same-origin allow-popups allow-popups-to-escape-sandbox"
            width={width}
            height={height}
            className="block origin-top-left border-0"
            style={{ scale }}
          />
        </div>
      ) : (
        <div className="flex h-[462px] items-center justify-center rounded-md bg-glass-1 p-6 text-center text-13 text-ink-3">
          {COPY.noFrame}
        </div>
      )}
    </figure>
  )
}
