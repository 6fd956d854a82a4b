import { ErrorState } from '../../kit/layout/error-state.tsx'
import { LoadNotice } from '../../kit/progress/load-notice.tsx'
import { Skeleton } from '../../kit/progress/skeleton.tsx'
import { useSlow } from '../../kit/watch/use-slow.ts'
import { DATA_COPY } from '../data-copy.ts'

const COPY = DATA_COPY.states

/** As tall as the window, because the numbers that follow fill it too. */
export function Waiting({ text, onRetry }: { text: string; onRetry: () => void }) {
  const slow = useSlow(true)
  return (
    <div role="status" aria-label={text} className="min-h-dvh pt-7.5 print:hidden">
      {slow ? (
        <LoadNotice role="none" icon="clock" {...COPY.slow} onRetry={onRetry} />
      ) : (
        <p className="mb-4.5 text-13 text-ink-3">{text}</p>
      )}
      <Skeleton className="h-24 rounded-14" />
      <div className="mt-3 grid grid-cols-[minmax(0,2.2fr)_minmax(0,1fr)] gap-3 @max-[812px]:grid-cols-1">
        <Skeleton className="h-96 rounded-14" />
        <Skeleton className="h-96 rounded-14" />
      </div>
    </div>
  )
}

interface FailedProps {
  title: string
  message: string
  code?: string | undefined
  onRetry: () => void
}

export const Failed = (props: FailedProps) => (
  <ErrorState {...props} retryLabel={DATA_COPY.tryAgain} className="mt-7.5" />
)
