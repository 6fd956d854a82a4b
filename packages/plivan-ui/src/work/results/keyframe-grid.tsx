import type { VariantKeyframe } from '@plivan/contract/records/variant.ts'
import type { ReactNode } from 'react'
import { CdnImg } from '../../kit/media/cdn-img.tsx'
import type { LightboxMedia } from '../../kit/media/lightbox.ts'
import { GlassLabel } from '../../kit/player/glass-label.tsx'
import { cn } from '../../lib/cn.ts'
import { KEYFRAME_COPY } from './keyframe-copy.ts'

interface KeyframeGridProps {
  frames: readonly VariantKeyframe[]
  /** The name of the video that the frames belong to. */
  name: string
  /** Replaces the first frame. */
  first?: ReactNode
  onOpen?: ((media: LightboxMedia) => void) | undefined
  tags?: 'top' | 'bottom' | 'none'
  /** Puts all frames side by side, for places where none may be cropped. */
  inRow?: boolean
  /** Called when a frame could not be loaded. */
  onError?: (() => void) | undefined
  className?: string
}

/** The key frames of a video: two side by side, or up to four in two rows. */
export const KeyframeGrid = ({
  frames,
  name,
  first,
  onOpen,
  tags = 'bottom',
  inRow = false,
  onError,
  className,
}: KeyframeGridProps) => (
  <div
    role="group"
    aria-label={KEYFRAME_COPY.grid(name, frames.length)}
    className={cn(
      'grid size-full gap-0.5',
      inRow ? 'auto-cols-fr grid-flow-col' : 'auto-rows-fr grid-cols-2',
      className,
    )}
  >
    {frames.map((frame, place) => {
      const { index, role, url } = frame
      const label = KEYFRAME_COPY.name(name, index, role)
      const picture = (
        <>
          <CdnImg
            src={url}
            alt={onOpen ? '' : label}
            drawn="fluid"
            draggable={false}
            onError={onError}
            className="absolute inset-0 size-full object-cover"
          />
          {tags !== 'none' && (
            <GlassLabel
              className={cn(
                'pointer-events-none absolute left-2',
                tags === 'top' ? 'top-2' : 'bottom-2',
              )}
            >
              {KEYFRAME_COPY.tag(index, role)}
            </GlassLabel>
          )}
        </>
      )
      const cell = cn(
        'relative block min-h-0 min-w-0 overflow-hidden bg-glass-2',
        // The last of three frames fills the second row.
        !inRow && place === 2 && frames.length === 3 && 'col-span-2',
      )
      if (place === 0 && first) {
        return (
          <div key={index} className={cell}>
            {first}
          </div>
        )
      }
      return onOpen ? (
        <button
          key={index}
          type="button"
          aria-label={label}
          title={label}
          onClick={() => onOpen({ kind: 'image', url, name: label })}
          className={cn(cell, 'cursor-zoom-in -outline-offset-2')}
        >
          {picture}
        </button>
      ) : (
        <div key={index} className={cell}>
          {picture}
        </div>
      )
    })}
  </div>
)
