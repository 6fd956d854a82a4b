import {
  UPLOAD_ROLE_TEXT_MAX,
  type Upload,
  type UploadKind,
  type UploadRole,
} from '@plivan/contract/records/upload.ts'
import type { StepFile } from '../../model/questions/step-files.ts'
import { uploadAddress } from '../attachments/attachment-row.ts'

/** A file or link attached to a message that has not been sent yet. */
export interface AttachmentDraft extends StepFile {
  kind: UploadKind
  name: string
  /** Shown in place of the name. */
  label: string | null
  /** Null for links, and for files that the server already had. */
  file: File | null
  /** The address of a picture or film that can be shown without the upload. */
  preview: string | null
  error: string | null
  /** Null until the server has the file, and for a product of the account. */
  upload: Upload | null
  /** Where it came from; see `draft-source.ts`. */
  source: string | null
  role: UploadRole | null
  /** Says what the file is if its role is "other". */
  roleText: string
}

export type DraftOptions = Partial<Pick<AttachmentDraft, 'source' | 'label' | 'role' | 'roleText'>>

export const isUnderWay = ({ status }: Pick<AttachmentDraft, 'status'>) =>
  status === 'queued' || status === 'uploading'

export const doneUploads = (drafts: readonly AttachmentDraft[]) =>
  drafts.flatMap(({ status, upload, role, roleText }) =>
    status === 'done' && upload ? { id: upload.id, role, roleText } : [],
  )

/** The roles by upload id, as sent with a new chat. */
export const rolesOf = (drafts: readonly AttachmentDraft[]) =>
  Object.fromEntries(
    doneUploads(drafts).flatMap(({ id, role }): [string, UploadRole][] =>
      role ? [[id, role]] : [],
    ),
  )

export const roleTextsOf = (drafts: readonly AttachmentDraft[]) =>
  Object.fromEntries(
    doneUploads(drafts).flatMap(({ id, role, roleText }): [string, string][] => {
      const text = roleText.trim().slice(0, UPLOAD_ROLE_TEXT_MAX)
      return role === 'other' && text ? [[id, text]] : []
    }),
  )

export function kindOfFile({ type }: Pick<File, 'type'>): UploadKind {
  const [family] = type.split('/')
  return family === 'image' || family === 'video' || family === 'text' ? family : 'file'
}

/** The address of a draft's picture or film, or null when it has none. */
export function mediaAddress({ kind, preview, upload }: AttachmentDraft) {
  const isMedia = kind === 'image' || kind === 'video'
  return preview ?? (isMedia && upload ? uploadAddress(upload) : null)
}
