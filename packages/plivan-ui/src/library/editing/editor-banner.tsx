import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { useLibraryView } from '../entry/library-view.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import { VideoEditorBanner } from '../entry/video-editor-banner.tsx'
import { EDITING_COPY } from './editing-copy.ts'
import { openEditorOn } from './open-editor-on.ts'
import { libraryTextOffer } from './text-offer.ts'

interface EditorBannerProps {
  item: LibraryItem
  /** The name of the original, if the item is a version with text. Null if it cannot be read. */
  madeFrom: string | null
  /** Makes the button less prominent, while a decision about the item matters more. */
  quiet?: boolean
}

/** Offers the editor, if it can edit the item. */
export function EditorBanner({ item, madeFrom, quiet = false }: EditorBannerProps) {
  const open = useOpenTextEditor()
  const stillWaits = useStillWaits()
  const offer = libraryTextOffer(item)
  // An item in `useLibraryView` was opened from a chat.
  const from = useLibraryView((view) => (view.item?.id === item.id ? 'chat' : 'item_view'))
  if (!offer || (offer === 'edit' && madeFrom === null)) return null
  return (
    <VideoEditorBanner
      {...EDITING_COPY[offer][item.media]}
      src={item.media === 'video' ? item.url : null}
      quiet={quiet || offer === 'edit'}
      onAction={() => void openEditorOn(open, item, from, stillWaits, madeFrom ?? undefined)}
    />
  )
}
