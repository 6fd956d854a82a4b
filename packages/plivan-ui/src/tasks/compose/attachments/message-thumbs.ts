import type { Message, MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Upload, UploadKind } from '@plivan/contract/records/upload.ts'
import { attachmentAddress, uploadAddress } from './attachment-row.ts'

/** A file below a message, or in an answer. */
export interface Thumb {
  /** Unique within its list. */
  key: string
  /** The key by which answers name the file, or null. */
  ref: string | null
  name: string
  kind: UploadKind
  /** Null if there is no address that is safe to open. */
  url: string | null
}

/** The files of an operator's message, without those that its answers already show. */
export function thumbsOf(
  { attachmentIds, attachments }: Pick<Message, 'attachmentIds' | 'attachments'>,
  uploads: readonly Upload[],
  shown: readonly string[] = [],
) {
  const own = uploads.filter(({ id }) => attachmentIds.includes(id)).map(uploadThumb)
  const stored = attachments.map(storedThumb)
  // Answers name their files by the server's keys, which uploads do not have.
  const isServers = own.length === 0 || (shown.length > 0 && stored.length > 0)
  const thumbs = isServers ? stored : own
  return thumbs.filter(({ ref }) => ref === null || !shown.includes(ref))
}

const uploadThumb = (upload: Upload): Thumb => ({
  key: upload.id,
  ref: upload.id,
  name: upload.name,
  kind: upload.kind,
  url: uploadAddress(upload),
})

const storedThumb = (attachment: MessageAttachment, place: number): Thumb => {
  const { key, name, kind } = attachment
  return {
    key: `${key ?? name}-${place}`,
    ref: key,
    name,
    kind,
    url: attachmentAddress(attachment),
  }
}

interface SentDraft {
  status: string
  upload?: Upload | null | undefined
}

/** Adds the files of a message that is still being sent, because the chat does not have them yet. */
export function withDraftUploads(
  uploads: Upload[],
  attachmentIds: readonly string[],
  drafts: readonly SentDraft[],
) {
  const fresh = drafts.flatMap(({ status, upload }) => {
    const isSent = status === 'done' && upload && attachmentIds.includes(upload.id)
    return isSent && !uploads.some(({ id }) => id === upload.id) ? upload : []
  })
  return fresh.length > 0 ? [...uploads, ...fresh] : uploads
}
