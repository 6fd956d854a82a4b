import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { ViewMedia, ViewStage } from '../../../kit/layout/view-frame.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { MediaButton } from '../../../kit/media/media-button.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { useTextRetry } from '../../editing/use-text-retry.ts'
import { LIBRARY_COPY } from '../../library-copy.ts'
import { frameRatio } from './frame-ratio.ts'

const COPY = LIBRARY_COPY.text

interface PendingStageProps {
  item: LibraryItem
  status: 'rendering' | 'failed'
  onChanged: (item: LibraryItem) => void
}

/** A video or picture whose text is being rendered or has failed to render. */
export function PendingStage({ item, status, onChanged }: PendingStageProps) {
  return (
    <ViewStage>
      <ViewMedia ratio={frameRatio(item, null)}>
        {item.posterUrl && (
          <img src={item.posterUrl} alt="" className="size-full object-cover opacity-40" />
        )}
        <LibraryTextState item={item} status={status} onChanged={onChanged} />
      </ViewMedia>
    </ViewStage>
  )
}

/** The status of the text, which covers the frame. */
function LibraryTextState({ item, status, onChanged }: PendingStageProps) {
  const { retrying, retry } = useTextRetry(item, onChanged, 'library_view_text_retry')
  return (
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
  )
}
