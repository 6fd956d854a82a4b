import { useShownPath } from '../../frame/shown-path.ts'
import { lookForChatVideo, waitForReviewRow } from '../editing/find-chat-video.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { hasTextFrame } from '../editing/text-offer.ts'
import { useOpenTextEditor } from '../entry/open-text-editor.ts'
import type { AddText } from './use-review.ts'

/** Opens the text editor for a video of the review window, unless the operator has left that video. */
export function useAddText(): AddText {
  const openEditor = useOpenTextEditor()
  const shown = useShownPath()

  return async ({ variantId, name, remoteId, url }, approve) => {
    const from = shown.current
    const isLeft = () => shown.current !== from
    const video = { id: variantId, name, saved: null }
    const look = async () => (await lookForChatVideo(video, remoteId)).row
    // Most videos are listed in the Library before they are approved.
    const listed = await look()
    const film = listed ?? (url ? { media: 'video' as const, url } : null)
    if (film && !(await hasTextFrame(film))) return 'other frame'
    await approve()
    const row = listed ?? (await waitForReviewRow(look, { isStopped: isLeft }))
    if (isLeft()) return 'closed'
    if (!row) return 'not listed'
    await openEditorOn(openEditor, row, 'review')
    return 'opened'
  }
}
