import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useEffectEvent, useRef } from 'react'
import { toast } from '../../kit/layers/toast.tsx'
import type { TextEditorWayIn } from '../entry/text-editor-request.ts'
import { LIBRARY_COPY } from '../library-copy.ts'

/**
 * Tells when what was saved in the editor is drawn, and goes on with the upload that it was made for.
 * A failure shows on its tile.
 */
export function useSavedTextVersions(
  items: readonly LibraryItem[],
  onReadyToUpload: (item: LibraryItem) => void,
) {
  const waiting = useRef(new Map<string, TextEditorWayIn | null>())
  const upload = useEffectEvent(onReadyToUpload)
  useEffect(() => {
    for (const item of items) {
      const { id, name, textVersion } = item
      const from = waiting.current.get(id)
      if (textVersion?.status === 'rendering' || !waiting.current.delete(id)) continue
      if (textVersion?.status !== 'ready') continue
      toast.success(LIBRARY_COPY.text.ready(name))
      if (from === 'upload') upload(item)
    }
  }, [items])
  return {
    saved: ({ id }: LibraryItem, from: TextEditorWayIn | null) =>
      void waiting.current.set(id, from),
  }
}
