import { useState } from 'react'
import { Button } from '../kit/buttons/button.tsx'
import { focusFirstFilter } from '../kit/filters/filter-button.tsx'
import { EmptyState } from '../kit/layout/empty-state.tsx'
import { ErrorState } from '../kit/layout/error-state.tsx'
import { LoadNotice } from '../kit/progress/load-notice.tsx'
import { useSlow } from '../kit/watch/use-slow.ts'
import { LIBRARY_COPY as COPY } from './library-copy.ts'

const FREE_AREA = 'flex-1 justify-center inset-shadow-none'

interface NoMatchesProps {
  search: string
  /** Whether every status is deselected. */
  noStatus: boolean
  isFiltered: boolean
  /** Whether all matching items are archived, declined or failed. */
  isPutAway: boolean
  onClear: () => void
}

export const NoMatches = ({ search, noStatus, isFiltered, isPutAway, onClear }: NoMatchesProps) => (
  <EmptyState
    className={FREE_AREA}
    title={
      noStatus
        ? COPY.filteredStatus
        : isPutAway
          ? isFiltered
            ? COPY.fittingPutAway
            : COPY.putAway
          : search
            ? COPY.notFound(search)
            : COPY.filtered
    }
    action={
      <Button
        size="sm"
        onClick={() => {
          onClear()
          focusFirstFilter()
        }}
      >
        {isPutAway ? COPY.showPutAway : COPY.clearFilters}
      </Button>
    }
  />
)

interface ReadFailedProps {
  title: string
  reason: string
  code: string | undefined
  onRetry: () => void
}

export const ReadFailed = ({ title, reason, code, onRetry }: ReadFailedProps) => (
  <ErrorState
    title={title}
    message={COPY.failed.message(reason)}
    code={code}
    retryLabel={COPY.failed.retry}
    onRetry={onRetry}
    className="m-auto w-75 max-w-full"
  />
)

/** Appears when the first page takes long to load, and again if a retry does too. */
export function SlowNotice({ onRetry }: { onRetry: () => void }) {
  const [attempt, setAttempt] = useState(1)
  function retry() {
    setAttempt(attempt + 1)
    onRetry()
  }
  return <SlowAttempt key={attempt} onRetry={retry} />
}

const SlowAttempt = ({ onRetry }: { onRetry: () => void }) =>
  useSlow(true) && (
    <LoadNotice
      icon="clock"
      title={COPY.slow.title}
      message={COPY.slow.message}
      onRetry={onRetry}
      className="mb-4"
    />
  )
