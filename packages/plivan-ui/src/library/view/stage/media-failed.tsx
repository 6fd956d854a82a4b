import { ErrorState } from '../../../kit/layout/error-state.tsx'
import { VIEW_COPY as COPY } from '../view-copy.ts'

interface MediaFailedProps {
  media: 'image' | 'video'
  onRetry: () => void
}

/** Covers the frame of a file that failed to load. */
export function MediaFailed({ media, onRetry }: MediaFailedProps) {
  const { title, message } = media === 'video' ? COPY.videoFailed : COPY.pictureFailed
  return (
    <div className="absolute inset-0 grid place-items-center bg-bg-1 p-4">
      <ErrorState title={title} message={message} onRetry={onRetry} retryLabel={COPY.retry} />
    </div>
  )
}
