import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect } from 'react'
import { onSignOut } from '../../core/sign-out.ts'
import { toast, UNDO_MS } from '../../kit/layers/toast.tsx'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import type { TextEditorWayIn } from '../entry/text-editor-request.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'

interface Wait {
  from: TextEditorWayIn | null
  stillWaits: ReturnType<typeof useStillWaits>
}

/** The saved items that are still being rendered, by id. Kept while another page is open. */
const waiting = new Map<string, Wait>()
onSignOut(() => waiting.clear())

/**
 * Reports when an item that was saved in the editor has been rendered, and continues with the
 * upload that it was made for. A failure is shown on its tile.
 */
export function useSavedTextVersions(items: readonly LibraryItem[]) {
  const stillWaits = useStillWaits()
  useEffect(() => {
    for (const item of items) {
      const { id, name, textVersion } = item
      const wait = waiting.get(id)
      if (!wait || textVersion?.status === 'rendering') continue
      waiting.delete(id)
      if (textVersion?.status !== 'ready') continue
      const upload = () => useCampaignUpload.getState().open({ items: [item], surface: 'tile' })
      const isForUpload = wait.from === 'upload'
      const isOffered = isForUpload && !wait.stillWaits.current
      toast.success(COPY.text.ready(name), {
        ...(isOffered && { duration: UNDO_MS, action: { label: COPY.upload, onClick: upload } }),
      })
      if (isForUpload && !isOffered) upload()
    }
  }, [items])
  return {
    saved: ({ id }: LibraryItem, from: TextEditorWayIn | null) =>
      void waiting.set(id, { from, stillWaits }),
  }
}
