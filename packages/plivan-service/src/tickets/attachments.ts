import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { UploadRole } from '@plivan/contract/records/upload.ts'
import { EXAMPLE_ADS } from '../content/example-ads.ts'
import { nameOf } from '../library/stored-item.ts'
import type { Service } from '../module.ts'
import type { Change } from '../store/store.ts'
import { expectUpload, readByPlanner, uploadOf } from '../uploads/stored-upload.ts'
import type { TicketFile } from './ticket-file.ts'

interface Roles {
  attachmentRoles?: Record<string, UploadRole> | undefined
  attachmentRoleTexts?: Record<string, string> | undefined
}

/** Turns uploads of the organisation into a message's attachments. */
export const attachmentsOf = (
  { store }: Service,
  organizationId: string,
  ids: string[],
  { attachmentRoles = {}, attachmentRoleTexts = {} }: Roles = {},
) =>
  ids.map((id): MessageAttachment => {
    const upload = expectUpload(store, organizationId, id, 'attachmentIds')
    const { name, kind, url, size } = uploadOf(upload)
    // Null tells the pages that the operator has not said what the file shows.
    const role = attachmentRoles[id] ?? null
    const roleText = role === 'other' ? attachmentRoleTexts[id] : undefined
    const key = upload.file && id
    return { key, name, kind, url: url ?? '', size, role, ...(roleText && { roleText }) }
  })

interface Followed {
  referenceAssetId?: string | undefined
  exampleAdId?: string | undefined
}

/** The Library item or example ad that a new chat follows. */
export function referenceAttachments(
  { store, media }: Service,
  { referenceAssetId = '', exampleAdId }: Followed,
): MessageAttachment[] {
  const given = { key: null, size: null, role: 'reference' } as const
  const item = store.get('libraryItems', referenceAssetId)
  if (item) return [{ ...given, name: nameOf(item), kind: item.media, url: item.url }]
  if (!EXAMPLE_ADS.some(({ id }) => id === exampleAdId)) return []
  const name = `${exampleAdId}.mp4`
  return [{ ...given, name, kind: 'video', url: media.addressOf(`examples/${name}`) }]
}

/** Marks the uploads as belonging to the chat and as read by its planner. */
export function handOver({ store }: Service, change: Change, file: TicketFile, ids: string[]) {
  for (const id of ids) {
    const upload = store.get('uploads', id)
    if (upload?.ticketId === null) {
      change.put('uploads', { ...upload, ticketId: file.id, ...readByPlanner(upload) })
    }
  }
}
