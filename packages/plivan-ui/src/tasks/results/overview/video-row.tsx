import type { ExecutionVideo, TicketExecution } from '@plivan/contract/records/execution.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Badge } from '../../../kit/look/badge.tsx'
import { Icon, type IconName } from '../../../kit/look/icon.tsx'
import type { Tone } from '../../../kit/look/tones.ts'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import type { LightboxMedia } from '../../../kit/media/lightbox.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { videoReasonLine } from '../../../work/runs/video-failure.ts'
import { clockIn } from '../../../work/runs/video-overview.ts'
import { videoName } from '../again/make-again-button.tsx'
import { OVERVIEW_COPY as COPY } from './overview-copy.ts'

const LOOKS: Record<ExecutionVideo['state'], { icon: IconName; tone: Tone }> = {
  made: { icon: 'check', tone: 'green' },
  making: { icon: 'clock', tone: 'blue' },
  not_made: { icon: 'x', tone: 'red' },
}

interface VideoRowProps {
  video: ExecutionVideo
  run: TicketExecution
  /** The time zone of the shop, or null for that of this computer. */
  timeZone: string | null
  onOpen: (media: LightboxMedia) => void
}

/** One requested video or picture, with its state. */
export function VideoRow({ video, run, timeZone, onOpen }: VideoRowProps) {
  const { index, media, state, product, at } = video
  const name = videoName(video)
  const url = state === 'made' ? sanitizeUrl(video.url) : null
  const poster = state === 'made' ? sanitizeUrl(video.posterUrl) : null
  const { icon, tone } = LOOKS[state]
  return (
    <li className="col-span-full grid min-h-13 grid-cols-subgrid items-center py-1.5 text-13 shadow-hairline-t">
      <span className="text-ink-3 tabular-nums">{index}</span>
      {poster ? (
        <CdnImg src={poster} alt="" drawn={36} className="size-9 rounded-6 object-cover" />
      ) : (
        <span className="grid size-9 place-items-center rounded-6 bg-glass-2 text-ink-3">
          <Icon name={state === 'made' ? media : icon} size={14} />
        </span>
      )}
      <div className="min-w-0">
        <div className="truncate font-medium" title={name}>
          {name}
        </div>
        {product && (
          <div className="flex items-center gap-1 text-12 text-ink-3">
            <Icon name="package" size={12} className="shrink-0" />
            <span className="truncate">{product}</span>
          </div>
        )}
      </div>
      <div className="flex flex-col items-start gap-0.5">
        <Badge tone={tone}>
          <Icon name={icon} />
          {COPY.filters[state]}
        </Badge>
        {at && !Number.isNaN(Date.parse(at)) && (
          <time dateTime={at} className="text-11 text-ink-3 tabular-nums">
            {clockIn(timeZone).format(new Date(at))}
          </time>
        )}
      </div>
      <div className="min-w-0 text-12 text-ink-3">
        {state === 'not_made' ? (
          <>
            {videoReasonLine(video, run)}
            {video.posterUrl && media === 'video' && <div>{COPY.afterFrames}</div>}
          </>
        ) : (
          COPY[state === 'made' ? 'ready' : 'making']
        )}
      </div>
      {url ? (
        <Button
          size="sm"
          variant="ghost"
          className="-mr-3"
          aria-label={COPY.openName(name)}
          onClick={() => onOpen({ kind: media, url, name, poster })}
        >
          {COPY.open}
        </Button>
      ) : (
        <span />
      )}
    </li>
  )
}
