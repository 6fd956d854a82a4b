import type { CSSProperties, ReactNode } from 'react'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { Skeleton } from '../kit/progress/skeleton.tsx'
import { type Box, CW } from '../overlays/entry/canvas.ts'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.stage

interface StageAreaProps {
  /** The shape of the finished video. */
  shape: string
  /** The visible part of the canvas. It fills the available space. */
  shown: Box
  controls: ReactNode
  loading: boolean
  failed: boolean
  onRetry: () => void
  children: ReactNode
}

/**
 * The middle of the editor, with the video. Its size leaves room for the tallest timeline
 * (`--rows`), so that the video does not shrink when rows are added. `--stage` is the width of the
 * whole canvas, including hidden parts.
 */
export const StageArea = ({
  shape,
  shown,
  controls,
  loading,
  failed,
  onRetry,
  children,
}: StageAreaProps) => (
  <section
    aria-label={COPY.label}
    className="[container-type:size] mb-2 flex min-h-0 min-w-0 flex-col items-center overflow-hidden rounded-14 bg-bg-2 shadow-edge [--stage:round(down,min(1440px,(100cqw_-_32px)*var(--wide),(min(100cqh,max(100vh_-_116px_-_var(--rows),300px))_-_64px)*var(--high)),9px)]"
    style={sharesOf(shown)}
  >
    <div
      className="flex h-[38px] min-w-[270px] shrink-0 items-center justify-between text-12 text-ink-3 tabular-nums"
      style={{ width: onStage(shown.w) }}
    >
      {shape}
      {controls}
    </div>
    {/* Clips the hidden parts of the canvas. If the header covered them instead, every frame
        would repaint the header too. */}
    <div className="flex min-h-0 w-full flex-1 justify-center overflow-clip pt-2.5">
      <div
        className="relative shrink-0"
        style={{ width: onStage(shown.w), height: onStage(shown.h) }}
      >
        <div
          className="absolute w-(--stage)"
          style={{ left: onStage(-shown.x), top: onStage(-shown.y) }}
        >
          {children}
        </div>
        {loading && !failed && <Skeleton className="absolute inset-0 rounded-md" />}
        {failed && (
          <div className="absolute inset-0 grid place-items-center rounded-md bg-bg-1 p-4">
            <ErrorState
              title={COPY.failed}
              message={COPY.failedText}
              onRetry={onRetry}
              retryLabel={COPY.retry}
            />
          </div>
        )}
      </div>
    </div>
  </section>
)

/** The width of the canvas divided by the width and by the height of the visible part. */
const sharesOf = ({ w, h }: Box): CSSProperties & Record<'--wide' | '--high', number> => ({
  '--wide': CW / w,
  '--high': CW / h,
})

/** Converts a length in canvas px to its CSS length on screen. */
const onStage = (length: number) => `calc(var(--stage) * ${length / CW})`
