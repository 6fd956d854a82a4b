import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Upload, UploadKind, UploadRole } from '@plivan/contract/records/upload.ts'
import { mediaUrl } from '../../../core/transport/transport.ts'
import { sanitizeUrl } from '../../../kit/media/sanitize-url.ts'
import { ATTACHMENT_COPY as COPY } from './attachment-copy.ts'

/** A file or link of a chat, as its lists show it. */
export interface AttachmentRow {
  /** Unique within its list. */
  key: string
  name: string
  kind: UploadKind
  size: number | null
  /** Null if there is no address that is safe to open. */
  url: string | null
  /** What the file is. Absent for uploads, and if the server does not support roles. */
  said?: FileSaid
  /** Says whether the planner has read the file, if it has tried. */
  receipt?: string | null
}

interface FileSaid {
  /** Null while the role is unknown. */
  role: UploadRole | null
  /** The operator's own words for a file of the role "other". */
  text: string | null
  /** Whether the service guessed the role. */
  guessed: boolean
  /** Whether the service may ask what the file is. */
  askable: boolean
}

/** `place` distinguishes files that have no key and share a name. */
export function fromWebsite(attachment: MessageAttachment, place: number): AttachmentRow {
  const { key, name, kind, size } = attachment
  const said = saidOf(attachment)
  return {
    key: `${key ?? name}-${place}`,
    name,
    kind,
    size,
    url: attachmentAddress(attachment),
    ...(said && { said }),
  }
}

export const attachmentAddress = ({ url, downloadUrl }: MessageAttachment) =>
  sanitizeUrl(downloadUrl) ?? sanitizeUrl(url)

function saidOf({ key, kind, role, roleText, roleGuessed }: MessageAttachment): FileSaid | null {
  if (role === undefined) return null
  return {
    role,
    text: (role === 'other' && roleText?.trim()) || null,
    guessed: role !== null && roleGuessed === true,
    askable: key !== null && (kind === 'image' || kind === 'video'),
  }
}

export function fromUpload(upload: Upload): AttachmentRow {
  const { id, name, kind, size } = upload
  return {
    key: id,
    name,
    kind,
    size,
    url: uploadAddress(upload),
    receipt: attachmentReceipt(upload),
  }
}

/** The server stores the content of every upload except links. */
export const uploadAddress = ({ id, kind, url }: Pick<Upload, 'id' | 'kind' | 'url'>) =>
  sanitizeUrl(url) ?? (kind === 'url' ? null : mediaUrl(`/api/uploads/${encodeURIComponent(id)}`))

function attachmentReceipt({ readState, readError }: Upload) {
  switch (readState) {
    case 'read':
      return COPY.readByPlanner
    case 'failed':
      return COPY.notRead(readError ?? COPY.unknownError)
    case 'skipped':
      return COPY.referenceOnly
    case 'unread':
      return null
  }
}
