import type { LibraryFrame, LibraryItem } from '@plivan/contract/records/library.ts'
import { type ReactNode, useState } from 'react'
import { ViewMedia, ViewStage } from '../../../kit/layout/view-frame.tsx'
import { CdnImg } from '../../../kit/media/cdn-img.tsx'
import { cn } from '../../../lib/cn.ts'
import { libraryFramesOf } from '../../items/item-kind.ts'
import type { PixelSize } from '../side/item-facts.ts'
import { VIEW_COPY as COPY } from '../view-copy.ts'
import { frameRatio } from './frame-ratio.ts'
import { MediaFailed } from './media-failed.tsx'

interface PictureStageProps {
  item: LibraryItem
  size: PixelSize | null
  onSize: (size: PixelSize) => void
  label?: ReactNode
  /** Shown on top of the first picture. */
  marks?: ReactNode
}

/** A picture, or the key frames of a video one at a time. */
export function PictureStage({ item, size, onSize, label, marks }: PictureStageProps) {
  const frames = libraryFramesOf(item)
  const [place, setPlace] = useState(0)
  const [attempt, setAttempt] = useState(0)
  const [failedUrl, setFailedUrl] = useState<string | null>(null)
  const frame = frames[Math.min(place, frames.length - 1)]
  const url = frame?.url ?? item.url
  return (
    <ViewStage
      foot={frames.length > 1 && <FrameStrip frames={frames} shown={frame} onChoose={setPlace} />}
    >
      <ViewMedia ratio={frameRatio(item, size)} className="bg-transparent">
        {failedUrl === url ? (
          <MediaFailed
            media="image"
            onRetry={() => {
              setFailedUrl(null)
              setAttempt(attempt + 1)
            }}
          />
        ) : (
          <img
            key={`${url} ${attempt}`}
            src={url}
            alt={frame ? COPY.frame(frame.index) : item.name}
            decoding="async"
            onLoad={({ currentTarget: { naturalWidth: width, naturalHeight: height } }) => {
              if (width > 0 && height > 0) onSize({ width, height })
            }}
            onError={() => setFailedUrl(url)}
            className="size-full object-contain"
          />
        )}
        {frame === frames[0] && marks}
        {label}
      </ViewMedia>
    </ViewStage>
  )
}

interface FrameStripProps {
  frames: readonly LibraryFrame[]
  shown: LibraryFrame | undefined
  onChoose: (place: number) => void
}

const FrameStrip = ({ frames, shown, onChoose }: FrameStripProps) => (
  <ul aria-label={COPY.frames} className="flex h-[54px] justify-center gap-2">
    {frames.map((frame, place) => (
      <li key={frame.index}>
        <button
          type="button"
          aria-pressed={frame === shown}
          aria-label={COPY.frame(frame.index)}
          title={COPY.frame(frame.index)}
          onClick={() => onChoose(place)}
          className={cn(
            'h-full w-10 overflow-hidden rounded-6 transition-opacity duration-micro hover:opacity-100',
            frame !== shown && 'opacity-50',
          )}
        >
          <CdnImg src={frame.url} drawn={40} alt="" className="size-full object-cover" />
        </button>
      </li>
    ))}
  </ul>
)
