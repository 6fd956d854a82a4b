import { useEffect, useRef } from 'react'
import { lookForChatVideo, waitForReviewRow } from '../editing/find-chat-video.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { hasTextFrame } from '../editing/text-offer.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import type { AddText } from './use-review.ts'

/** Opens the text editor on a video of the review window, unless that was closed meanwhile. */
export function useAddText(isOpen: boolean): AddText {
  const openEditor = useOpenTextEditor()
  const isWanted = useRef(isOpen)
  useEffect(() => {
    isWanted.current = isOpen
    return () => {
      isWanted.current = false
    }
  }, [isOpen])

  return async ({ variantId, name, remoteId, url }, approve) => {
    const video = { id: variantId, name, saved: null }
    const look = async () => (await lookForChatVideo(video, remoteId)).row
    // Most videos are listed while they still wait.
    const listed = await look()
    const film = listed ?? (url ? { media: 'video' as const, url } : null)
    if (film && !(await hasTextFrame(film))) return 'other frame'
    await approve()
    const row = listed ?? (await waitForReviewRow(look, { isStopped: () => !isWanted.current }))
    if (!isWanted.current) return 'closed'
    if (!row) return 'not listed'
    await openEditorOn(openEditor, row, 'review')
    return 'opened'
  }
}
