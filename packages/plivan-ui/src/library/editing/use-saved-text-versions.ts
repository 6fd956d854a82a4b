import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
import { toast, UNDO_MS } from '../../kit/layers/toast.tsx'
import { useWindowOpenThen } from '../../kit/layers/window-open.tsx'
import { takesText } from '../../kit/watch/key-targets.ts'
import { useCampaignUpload } from '../entry/campaign-upload.ts'
import type { TextEditorWayIn } from '../entry/text-editor-request.ts'
import { LIBRARY_COPY as COPY } from '../library-copy.ts'

/**
 * Tells when what was saved in the editor is drawn, and goes on with the upload that it was made for.
 * A failure shows on its tile.
 */
export function useSavedTextVersions(items: readonly LibraryItem[]) {
  const waiting = useRef(new Map<string, TextEditorWayIn | null>())
  const isCovered = useEffectEvent(useWindowOpenThen())
  useEffect(() => {
    for (const item of items) {
      const { id, name, textVersion } = item
      const from = waiting.current.get(id)
      if (textVersion?.status === 'rendering' || !waiting.current.delete(id)) continue
      if (textVersion?.status !== 'ready') continue
      const upload = () => useCampaignUpload.getState().open({ items: [item], surface: 'tile' })
      // Whoever is in a dialog or writes by now stays there.
      const isBusy = isCovered() || takesText(document.activeElement)
      const isOffered = from === 'upload' && isBusy
      toast.success(COPY.text.ready(name), {
        ...(isOffered && { duration: UNDO_MS, action: { label: COPY.upload, onClick: upload } }),
      })
      if (from === 'upload' && !isOffered) upload()
    }
  }, [items])
  return {
    saved: ({ id }: LibraryItem, from: TextEditorWayIn | null) =>
      void waiting.current.set(id, from),
  }
}
