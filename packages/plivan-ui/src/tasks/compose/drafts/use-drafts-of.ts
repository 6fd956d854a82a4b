import { useMemo } from 'react'
import { useStore } from 'zustand'
import { isUnderWay } from './attachment-draft.ts'
import type { AttachmentDrafts } from './attachment-drafts.ts'

export type DraftsHandle = ReturnType<typeof useDraftsOf>

/** The files of a message box or a card, and whether any are still being uploaded or attached. */
export function useDraftsOf(files: AttachmentDrafts) {
  const { drafts } = useStore(files.store)
  return useMemo(() => {
    const running = drafts.filter(isUnderWay)
    return {
      ...files,
      drafts,
      /** Whether a file is being uploaded. */
      uploading: running.some(({ file }) => file !== null),
      /** Whether a link is being attached. */
      attaching: running.some(({ file }) => file === null),
    }
  }, [files, drafts])
}
