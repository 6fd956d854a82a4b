import { usePlivan } from '../../../core/store/plivan-store.ts'
import { Button } from '../../../kit/buttons/button.tsx'
import { Icon } from '../../../kit/look/icon.tsx'
import { Spinner } from '../../../kit/progress/spinner.tsx'
import { useOpenChatMedia } from '../../../library/entry/open-chat-media.ts'
import type { PanelCard } from '../panel/panel-model.ts'
import { mediaOf } from '../panel/result-media.ts'
import { useResultFile } from '../panel/use-result-file.ts'
import { REVIEW_COPY as COPY } from '../review-copy.ts'

interface LibraryActionsProps {
  card: PanelCard
  /** Closes this view for the Library's own. */
  onLeave: () => void
}

/** Uploads or saves a finished result, and leads to its versions, its name and its facts in the Library. */
export function LibraryActions({ card, onLeave }: LibraryActionsProps) {
  const file = useResultFile(card)
  // The Library finds the results of chats that are on the board.
  const isListed = usePlivan(({ tickets }) => tickets[card.ticket.id]?.remoteId != null)
  const openInLibrary = useOpenChatMedia(() => {})
  if (!file) return null
  return (
    <div className="grid grid-cols-2 gap-2 [&>button]:px-2">
      {card.variant.saved && (
        <Button
          variant="primary"
          className="col-span-2"
          aria-disabled={file.isUploading}
          onClick={() => {
            onLeave()
            file.upload()
          }}
        >
          <Icon name="megaphone" />
          {COPY.upload.title}
        </Button>
      )}
      <Button size="sm" aria-disabled={file.isSaving} onClick={file.save}>
        {file.isSaving ? <Spinner size="sm" tone="current" /> : <Icon name="download" />}
        {COPY.download}
      </Button>
      {isListed && (
        <Button
          size="sm"
          onClick={() => {
            onLeave()
            openInLibrary(mediaOf(card.variant))
          }}
        >
          <Icon name="layers" />
          {COPY.full_view.library}
        </Button>
      )}
    </div>
  )
}
