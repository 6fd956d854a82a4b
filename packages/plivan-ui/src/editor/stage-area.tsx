import type { ReactNode } from 'react'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { Skeleton } from '../kit/progress/skeleton.tsx'
import { TEXT_EDITOR_COPY } from './editor-copy.ts'

const COPY = TEXT_EDITOR_COPY.stage

interface StageAreaProps {
  /** The shape of the finished video. */
  shape: string
  controls: ReactNode
  loading: boolean
  failed: boolean
  onRetry: () => void
  children: ReactNode
}

/**
 * The sheet in the middle, with the video as large as it fits beside the tallest timeline: it keeps its
 * size when rows are added.
 */
export const StageArea = ({
  shape,
  controls,
  loading,
  failed,
  onRetry,
  children,
}: StageAreaProps) => (
  <section
    aria-label={COPY.label}
    className="[container-type:size] mb-2 flex min-h-0 min-w-0 flex-col items-center overflow-hidden rounded-14 bg-bg-2 shadow-edge [--stage:round(down,min(100cqw_-_32px,(min(100cqh,max(100vh_-_292px,300px))_-_64px)*9/16),9px)]"
  >
    <div className="flex h-[38px] w-[max(var(--stage),270px)] shrink-0 items-center justify-between text-12 text-ink-3 tabular-nums">
      {shape}
      {controls}
    </div>
    <div className="relative mt-2.5 w-(--stage)">
      {children}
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
  </section>
)
