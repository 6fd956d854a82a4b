import { UploadSchema } from '@plivan/contract/records/upload.ts'
import { z } from 'zod'
import { onUserLeft } from '../../../core/sign-out.ts'
import { createUserStorage } from '../../../core/storage/user-storage.ts'
import { isExtraFile } from '../../model/questions/step-files.ts'
import { type AttachmentDrafts, createAttachmentDrafts } from './attachment-drafts.ts'

/**
 * Keeps unsent files by ticket. Unsent text is restored at the next start and may refer to its
 * files, so the files are kept as well.
 */
function createKeptDrafts(name: string) {
  const stored = createUserStorage(name, z.record(z.string(), z.array(UploadSchema)))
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
    files.adopt(stored.read()?.[ticketId] ?? [])
    files.store.subscribe(({ drafts }) => {
      const { [ticketId]: _, ...others } = stored.read() ?? {}
      // The files for the single steps of an answer are kept with those steps.
      const uploads = drafts.filter(isExtraFile).flatMap(({ upload }) => upload ?? [])
      stored.write(uploads.length > 0 ? { ...others, [ticketId]: uploads } : others)
    })
    return files
  }
}

/** The files for the next message of a chat. */
export const messageFiles = createKeptDrafts('message-files')
/** The files for the answer to a question. */
export const answerFiles = createKeptDrafts('answer-files')
