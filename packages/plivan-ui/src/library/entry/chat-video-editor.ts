import type { Variant } from '@plivan/contract/records/variant.ts'
import { useRef, useState } from 'react'
import { lockHolds } from '../../account/entry/plan-lock.ts'
import { track } from '../../core/analytics/track.ts'
import { useMountedRef } from '../../kit/watch/mounted-ref.ts'
import { useStillWaits } from '../../kit/watch/still-waits.ts'
import { showFailure } from '../../work/answers/show-result.ts'
import { allCardsNow } from '../../work/archive/archived-chats.ts'
import { EDITING_COPY } from '../editing/editing-copy.ts'
import { lookForChatVideo, waitForReviewRow } from '../editing/find-chat-video.ts'
import { openEditorOn } from '../editing/open-editor-on.ts'
import { hasTextFrame } from '../editing/text-offer.ts'
import { useOpenTextEditor } from './open-text-editor.ts'

const COPY = EDITING_COPY.chat

/** The names used in error reports, where they differ from the reason. */
const SOURCES: Partial<Record<string, string>> = {
  failed: 'open',
  saved_not_listed: 'not_listed',
}

/** Approves the video first, and returns whether that worked. */
type Approve = () => Promise<boolean>

/** Opens a chat's video in the editor, unless the operator has left the page in the meantime. */
export function useChatVideoEditor() {
  const openEditor = useOpenTextEditor()
  const [opening, setOpening] = useState<string | null>(null)
  const isRunning = useRef(false)
  const isShown = useMountedRef()
  const stillWaits = useStillWaits()

  function refuse(reason: string, failure: unknown, say?: (reason: string) => string) {
    if (!isShown.current) return
    showFailure(failure, `ticket_video_editor_${SOURCES[reason] ?? reason}`, say)
    track('editor_open_failed', { reason })
  }

  async function lead(video: Variant, ticketId: string, approve?: Approve) {
    const name = video.saved?.name ?? video.name
    const remoteId = allCardsNow()[ticketId]?.remoteId ?? null
    const look = () => lookForChatVideo(video, remoteId)
    const found = await look()
    if (!found.supported) return refuse('unsupported', COPY.unsupported)
    const film = found.row ?? (video.url ? { media: video.media, url: video.url } : null)
    if (film && !(await hasTextFrame(film))) return refuse('other_frame', COPY.otherFrame(name))
    // The approval reports its own failure.
    if (approve && !(await approve())) return
    const isStopped = () => !isShown.current
    const row =
      found.row ??
      (approve && (await waitForReviewRow(async () => (await look()).row, { isStopped })))
    if (!row) {
      return approve
        ? refuse('saved_not_listed', COPY.savedNotListed(name))
        : refuse('not_listed', COPY.notListed(name))
    }
    if (stillWaits.current) await openEditorOn(openEditor, row, 'chat', stillWaits)
  }

  async function open(video: Variant, ticketId: string, approve?: Approve) {
    if (isRunning.current || lockHolds('edit', 'open_editor')) return
    isRunning.current = true
    setOpening(video.id)
    try {
      await lead(video, ticketId, approve)
    } catch (error) {
      refuse('failed', error, COPY.failed)
    }
    isRunning.current = false
    setOpening(null)
  }

  return { opening, open }
}
