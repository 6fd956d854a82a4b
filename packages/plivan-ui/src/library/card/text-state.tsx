import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { Icon } from '../../kit/look/icon.tsx'
import { MediaButton } from '../../kit/media/media-button.tsx'
import { useTextRetry } from '../editing/use-text-retry.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

const COPY = LIBRARY_COPY.text

interface TextFailureProps {
  item: LibraryItem
  onChanged: (item: LibraryItem) => void
}

/** Shown at the bottom of a tile whose text could not be rendered. */
export function TextFailure({ item, onChanged }: TextFailureProps) {
  const { retrying, retry } = useTextRetry(item, onChanged, 'library_card_text_retry')

  return (
    <div className="flex min-w-0 flex-1 flex-col gap-2 rounded-sm bg-[#1c1714]/90 p-2 text-13">
      <span className="flex items-center gap-1.5 pl-0.5">
        <Icon name="alert" size={14} className="shrink-0 text-[#ff9f97]" />
        {COPY.notSaved[item.media]}
      </span>
      <MediaButton
        look="white"
        disabled={retrying}
        aria-label={COPY.retryOf(item.name)}
        onClick={retry}
      >
        <Icon name="refresh" className={retrying ? 'animate-spin' : ''} />
        {COPY.retry}
      </MediaButton>
    </div>
  )
}
