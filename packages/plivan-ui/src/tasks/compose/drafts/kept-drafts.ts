import { onUserLeft } from '../../../core/sign-out.ts'
import { type AttachmentDrafts, createAttachmentDrafts } from './attachment-drafts.ts'

/** The files of a place in the chats, by ticket. Looking at another page keeps them. */
function createKeptDrafts() {
  const held = new Map<string, AttachmentDrafts>()
  onUserLeft(() => {
    for (const files of held.values()) files.reset()
    held.clear()
  })
  return (ticketId: string) => {
    const files = held.get(ticketId) ?? createAttachmentDrafts()
    held.set(ticketId, files)
    return files
  }
}

/** What goes with the next message of a chat. */
export const messageFiles = createKeptDrafts()
/** What goes with the answer to a question. */
export const answerFiles = createKeptDrafts()
