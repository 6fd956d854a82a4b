import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Ticket, TicketSnapshot } from '@plivan/contract/records/ticket.ts'
import { isStateObject } from '../../core/slots/state-object.ts'
import { fromUpload, fromWebsite } from '../compose/attachments/attachment-row.ts'
import { initialMessage } from '../model/messages/message-kinds.ts'

type IsSkipped = (attachment: MessageAttachment) => boolean

/** The files that a chat was opened with. */
export function descriptionAttachments(
  { messages, requests, uploads }: Pick<TicketSnapshot, 'messages' | 'requests' | 'uploads'>,
  isSkipped: IsSkipped = () => false,
) {
  const attached = initialMessage(messages)?.attachments ?? []
  if (attached.length > 0) {
    return attached.filter((attachment) => !isSkipped(attachment)).map(fromWebsite)
  }
  const ids = initialRequest(requests)?.attachmentIds ?? []
  return ids.flatMap((id) => {
    const upload = uploads.find((held) => held.id === id)
    return upload ? fromUpload(upload) : []
  })
}

export function initialRequest(requests: TicketSnapshot['requests']) {
  const byRevision = requests.toSorted((a, b) => a.revision - b.revision)
  return byRevision.find(({ kind }) => kind === 'initial') ?? byRevision[0] ?? null
}

/** Finds the copies of the Library item that a chat changes. The item itself is shown instead. */
export function referenceCopies({
  referenceAsset,
  params,
}: Pick<Ticket, 'referenceAsset' | 'params'>): IsSkipped {
  const stored = isStateObject(params.reference_asset) ? params.reference_asset : {}
  const keys = [stored.attachment_key, stored.poster_key].filter(Boolean)
  const addresses = [referenceAsset?.url, referenceAsset?.posterUrl].filter(Boolean)
  return ({ key, url, downloadUrl }) =>
    (key !== null && keys.includes(key)) ||
    addresses.includes(downloadUrl ?? url) ||
    addresses.includes(url)
}
