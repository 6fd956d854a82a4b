import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { ViewMedia } from '../../../kit/layout/view-frame.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { GlassLabel } from '../../../kit/player/glass-label.tsx'
import { useLivePlayer } from '../../../kit/player/live-playback.ts'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { VIEW_COPY as COPY } from '../view-copy.ts'
import { syncVideos } from './sync-videos.ts'
import type { OriginalState } from './use-original.ts'

interface OriginalFigureProps {
  original: Exclude<OriginalState, { state: 'gone' }>
  ratio: number
  /** The text version, whose playback the original follows. */
  leader: HTMLVideoElement | null
}

/** The original next to its text version, muted and in sync with it. */
export function OriginalFigure({ original, ratio, leader }: OriginalFigureProps) {
  const row = original.state === 'ready' ? original.row : null
  return (
    <figure className="contents">
      <ViewMedia ratio={ratio} className="animate-fade-in overflow-visible">
        <div className="relative size-full overflow-hidden rounded-md">
          {row?.media === 'image' ? (
            // A picture with animated layers is saved as a video.
            <img src={row.url} alt={row.name} className="size-full object-contain" />
          ) : row ? (
            <OriginalVideo key={row.url} row={row} leader={leader} />
          ) : original.state === 'failed' ? (
            <OriginalMissing />
          ) : (
            <FrameLoading />
          )}
          <GlassLabel size="md" className="absolute top-3 left-3">
            {row?.media !== 'image' && <Icon name="volume-off" />}
            {COPY.original}
          </GlassLabel>
        </div>
        <figcaption className="absolute inset-x-0 top-full truncate pt-2 text-center text-12 text-ink-3">
          {row ? COPY.madeFrom(row.name) : COPY.madeFromOne}
        </figcaption>
      </ViewMedia>
    </figure>
  )
}

function OriginalVideo({ row, leader }: { row: LibraryItem; leader: HTMLVideoElement | null }) {
  const { attach, video, duration, failed } = useLivePlayer({ src: row.url })
  useEffect(() => (leader && video ? syncVideos(leader, video) : undefined), [leader, video])
  return (
    <>
      <video
        ref={attach}
        muted
        playsInline
        preload="auto"
        poster={row.posterUrl ?? undefined}
        aria-label={row.name}
        className="size-full object-cover"
      />
      {failed ? <OriginalMissing /> : duration === 0 && <FrameLoading />}
    </>
  )
}

const FrameLoading = () => (
  <div className="absolute inset-0 grid place-items-center text-white">
    <Spinner size="lg" tone="current" />
  </div>
)

const OriginalMissing = () => (
  <p className="absolute inset-0 grid place-items-center bg-black p-6 text-center text-13 text-white/75">
    {COPY.originalMissing}
  </p>
)
