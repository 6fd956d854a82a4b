import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useState } from 'react'
import { api } from '../../../core/api/api.ts'
import { errorMessage, isPlivanApiError } from '../../../core/errors/api-error.ts'
import { Icon } from '../../../kit/icon.tsx'
import { MediaButton } from '../../../kit/media-button.tsx'
import { Spinner } from '../../../kit/spinner.tsx'
import { toast } from '../../../kit/toast.tsx'
import { ViewMedium, ViewStage } from '../../../kit/view-frame.tsx'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { frameRatio } from './frame-ratio.ts'

const COPY = LIBRARY_COPY.text

interface PendingStageProps {
  item: LibraryItem
  status: 'rendering' | 'failed'
  onChanged: (item: LibraryItem) => void
}

/** A video or picture whose text is being drawn, or could not be. */
export function PendingStage({ item, status, onChanged }: PendingStageProps) {
  const { retrying, retry } = useTextRetry(item, onChanged)
  return (
    <ViewStage>
      <ViewMedium ratio={frameRatio(item, null)}>
        {item.posterUrl && (
          <img src={item.posterUrl} alt="" className="size-full object-cover opacity-40" />
        )}
        <div className="absolute inset-0 flex flex-col items-center justify-center gap-3 p-4 text-center text-14 text-white">
          {status === 'rendering' ? (
            <>
              <Spinner size="lg" tone="current" />
              {COPY.busy[item.media]}
              <span className="absolute inset-x-0 bottom-0 h-[3px] animate-shimmer bg-shimmer" />
            </>
          ) : (
            <>
              <span className="flex items-center gap-2 text-[#ff9f97]">
                <Icon name="alert" size={16} />
                {COPY.notSaved[item.media]}
              </span>
              {item.textVersion?.error && (
                <span className="text-13 text-white/75">{item.textVersion.error}</span>
              )}
              <MediaButton look="white" disabled={retrying} onClick={retry}>
                <Icon name="refresh" className={retrying ? 'animate-spin' : ''} />
                {COPY.retry}
              </MediaButton>
            </>
          )}
        </div>
      </ViewMedium>
    </ViewStage>
  )
}

function useTextRetry(item: LibraryItem, onChanged: (item: LibraryItem) => void) {
  const [retrying, setRetrying] = useState(false)

  async function retry() {
    setRetrying(true)
    try {
      onChanged(await api.library.retryTextVersion(item.id))
    } catch (error) {
      // It has gone on without us; the row says how far it is.
      if (isPlivanApiError(error) && error.status === 409) {
        await api.library.asset(item.id).then(onChanged, () => {})
      } else {
        const source = 'library_view_text_retry'
        toast.error(COPY.retryFailed(errorMessage(error)), { source, error })
      }
    }
    setRetrying(false)
  }

  return { retrying, retry: () => void retry() }
}
