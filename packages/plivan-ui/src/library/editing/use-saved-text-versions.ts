import type { LibraryItem } from '@plivan/contract/records/library.ts'
import { useEffect, useRef } from 'react'
import { toast } from '../../kit/layers/toast.tsx'
import { LIBRARY_COPY } from '../library-copy.ts'

/** Tells when what was saved in the editor is drawn. A failure shows on its tile. */
export function useSavedTextVersions(items: readonly LibraryItem[]) {
  const waiting = useRef(new Set<string>())
  useEffect(() => {
    for (const { id, name, textVersion } of items) {
      if (textVersion?.status === 'rendering' || !waiting.current.delete(id)) continue
      if (textVersion?.status === 'ready') toast.success(LIBRARY_COPY.text.ready(name))
    }
  }, [items])
  return { saved: ({ id }: LibraryItem) => void waiting.current.add(id) }
}
