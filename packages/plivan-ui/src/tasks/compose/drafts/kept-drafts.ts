import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { onUserLeft } from '../../../core/sign-out.ts'
import { createUserStorage } from '../../../core/storage/user-storage.ts'
import { type AttachmentDrafts, createAttachmentDrafts } from './attachment-drafts.ts'

/** Keeps unsent files by ticket while the operator looks at other pages. */
function createKeptDrafts(onOpen?: (ticketId: string, files: AttachmentDrafts) => void) {
  const held = new Map<string, AttachmentDrafts>()
  onUserLeft(() => {
    for (const files of held.values()) files.reset()
    held.clear()
  })
  return (ticketId: string) => {
    const known = held.get(ticketId)
    if (known) return known
    const files = createAttachmentDrafts()
    held.set(ticketId, files)
    onOpen?.(ticketId, files)
    return files
  }
}

const unsentFiles = createUserStorage('message-files', z.record(z.string(), z.array(UploadSchema)))

/**
 * Unsent text is restored at the next start and may refer to its files, so the files are kept as
 * well.
 */
function keepForNextStart(ticketId: string, files: AttachmentDrafts) {
  files.adopt(unsentFiles.read()?.[ticketId] ?? [])
  files.store.subscribe(({ drafts }) => {
    const { [ticketId]: _, ...others } = unsentFiles.read() ?? {}
    const uploads = drafts.flatMap(({ upload }) => upload ?? [])
    unsentFiles.write(uploads.length > 0 ? { ...others, [ticketId]: uploads } : others)
  })
}

/** The files for the next message of a chat. */
export const messageFiles = createKeptDrafts(keepForNextStart)
/** The files for the answer to a question. */
export const answerFiles = createKeptDrafts()
