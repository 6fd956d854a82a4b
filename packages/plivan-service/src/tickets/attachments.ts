import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { UploadRole } from '@plivan/contract/records/upload.ts'
import { refuse } from '../http/refuse.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import { uploadOf } from '../uploads/uploads.ts'
import type { TicketFile } from './ticket-file.ts'

interface Roles {
  attachmentRoles?: Record<string, UploadRole> | undefined
  attachmentRoleTexts?: Record<string, string> | undefined
}

/** Files that somebody of the organisation uploaded, as a message carries them. */
export const attachmentsOf = (
  { store }: Service,
  organizationId: string,
  ids: string[],
  { attachmentRoles = {}, attachmentRoleTexts = {} }: Roles = {},
) =>
  ids.map((id): MessageAttachment => {
    const upload = store.get('uploads', id)
    if (upload?.organizationId !== organizationId) {
      return refuse('VALIDATION', 'One of the files is not there any more.', {
        field: 'attachmentIds',
      })
    }
    const { name, kind, url, size } = uploadOf(upload)
    const role = attachmentRoles[id]
    const roleText = role === 'other' ? attachmentRoleTexts[id] : undefined
    const file = { key: id, name, kind, url: url ?? '', size }
    return { ...file, ...(role && { role }), ...(roleText && { roleText }) }
  })

/** From now on the files belong to the chat. */
export function handOver({ store }: Service, change: Change, file: TicketFile, ids: string[]) {
  for (const id of ids) {
    const upload = store.get('uploads', id)
    if (upload && upload.ticketId === null) {
      change.put('uploads', { ...upload, ticketId: file.id })
    }
  }
}
