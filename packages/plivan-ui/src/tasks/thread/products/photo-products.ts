import {
  isJobTicket,
  type PhotoProduct,
  photoProductsOf,
  type TicketSnapshot,
} from '@plivan/contract/records/ticket.ts'
import { isProductChange } from '../../../work/questions/pending-question.ts'
import { timeOf } from '../../model/time-of.ts'

/** A photo that the operator sent in the chat. */
interface ChatPhoto {
  key: string
  name: string
  /** Counted from 1, in the order in which the photos were first sent. */
  number: number
  url: string
}

/** What is known about the product of one photo, or of the whole chat. */
export interface ProductRow {
  /** Null for the whole chat. */
  key: string | null
  number: number | null
  url: string | null
  entry: PhotoProduct | null
}

type Chat = Pick<TicketSnapshot, 'ticket' | 'messages'>

/** A photo that was sent twice counts once. */
function chatPhotos({ messages }: Pick<Chat, 'messages'>): ChatPhoto[] {
  const photos = new Map<string, ChatPhoto>()
  for (const message of messages.toSorted((a, b) => a.revision - b.revision)) {
    if (message.role !== 'user' || message.click || isProductChange(message)) continue
    for (const { kind, key, name, url, downloadUrl } of message.attachments) {
      if (kind !== 'image' || !key || photos.has(key)) continue
      photos.set(key, { key, name, number: photos.size + 1, url: downloadUrl ?? url })
    }
  }
  return [...photos.values()]
}

/** The newest entry. If several have the same time, the one of the last photo. */
const currentPhotoProduct = (entries: readonly PhotoProduct[]) =>
  entries.toSorted((a, b) => timeOf(b.at) - timeOf(a.at) || (b.number ?? 0) - (a.number ?? 0))[0] ??
  null

/**
 * The rows for the photos of the chat, for photos that are no longer in it, and for the chat
 * itself.
 */
function chatProductRows(chat: Chat): ProductRow[] {
  const entries = photoProductsOf(chat.ticket)
  const photos = chatPhotos(chat).map(({ key, number, url }): ProductRow => {
    const entry = entries.find((held) => held.key === key) ?? null
    return { key, number: entry?.number ?? number, url, entry }
  })
  const gone = entries
    .filter(({ key }) => key !== null && !photos.some((photo) => photo.key === key))
    .toSorted((a, b) => (a.number ?? Infinity) - (b.number ?? Infinity) || 0)
    .map((entry): ProductRow => ({ key: entry.key, number: entry.number, url: null, entry }))
  const whole = entries.find(({ key }) => key === null)
  return [
    ...photos,
    ...gone,
    ...(whole ? [{ key: null, number: null, url: null, entry: whole }] : []),
  ]
}

/** The product that the chat is currently about, and what is known about the others. */
export function chatProducts(chat: Chat) {
  const current = currentPhotoProduct(photoProductsOf(chat.ticket))
  if (!current || isJobTicket(chat.ticket)) return null
  const rows = chatProductRows(chat)
  const number = rows.find(({ key }) => key === current.key)?.number ?? null
  return { current, number, rows, others: rows.filter(({ key }) => key !== current.key) }
}
