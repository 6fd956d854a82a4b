import type { TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { useEffect } from 'react'
import { messageFiles } from '../compose/drafts/kept-drafts.ts'
import {
  followupWordsNow,
  messageBefore,
  wasInterrupted,
  writeFollowup,
} from '../compose/followup/followup-words.ts'
import { latestSaid } from '../model/messages/message-kinds.ts'
import { isSaid } from './keep-answer.ts'

/**
 * Removes a message from the message box that the chat already shows: the last window sent it, but
 * closed before the server had answered.
 */
export function useForgetSent({ ticket: { id }, messages }: TicketSnapshot) {
  useEffect(() => {
    const latest = latestSaid(messages)
    // The latest message may be an older one with the same text.
    if (!latest || !wasInterrupted(id) || latest.id === messageBefore()) return
    if (!isSaid([latest], followupWordsNow(id).trim())) return
    writeFollowup(id, '')
    const files = messageFiles(id)
    const sent = files.store
      .getState()
      .drafts.filter(({ upload }) => upload && latest.attachmentIds.includes(upload.id))
    files.remove(...sent.map(({ key }) => key))
  }, [id, messages])
}
