import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import { followsExample } from '../../orders/example-builds.ts'
import type { Shop } from '../shop.ts'
import type { TicketFile } from '../ticket-file.ts'
import { photoOfRequest, messagesOfRequest } from './photographed-product.ts'
import { photosByProduct } from './which-product.ts'

const LIST = new Intl.ListFormat('en-GB')

/** Says which of the attached files are not used. */
export function filesLeftOut(file: TicketFile, shop: Shop) {
  const sent = messagesOfRequest(file).flatMap(({ attachments }) => attachments)
  // A video to follow is marked as a reference. Only the story of an example ad is known.
  const hasFilm = sent.some(({ kind, role }) => kind === 'video' && role !== 'reference')
  const hasUnseen = sent.some(
    ({ kind, key, role }) =>
      kind === 'url' ||
      (kind === 'video' && key !== null && role === 'reference' && !followsExample(file.labels)),
  )
  // Songs and documents can be attached, but not used.
  const names = sent.flatMap(({ kind, name }) =>
    kind === 'file' || kind === 'text' ? [`“${name}”`] : [],
  )
  return [
    ...(photoOfRequest(file) ? photosLeftOut(file, shop) : []),
    ...(hasFilm ? ['I cannot cut films together, so the plan leaves yours out.'] : []),
    ...(hasUnseen ? ['I cannot go by links or videos, so the plan leaves yours out.'] : []),
    ...(names.length > 0
      ? [
          `I cannot use ${LIST.format(names)}, so the plan leaves ${names.length > 1 ? 'them' : 'it'} out.`,
        ]
      : []),
  ]
}

function photosLeftOut(file: TicketFile, shop: Shop) {
  const shown = photosByProduct(file, shop)
  if (shown.has(undefined)) {
    return ['I cannot tell which product your photo shows, so the plan leaves it out.']
  }
  const counts = messagesOfRequest(file).map(
    ({ attachments }) => attachments.filter(isToShow).length,
  )
  // A newer photo replaces the earlier ones.
  return (counts.findLast((count) => count > 0) ?? 0) > shown.size
    ? ['I can show one of your photos, so the plan leaves the others out.']
    : []
}

const isToShow = ({ kind, key, role }: MessageAttachment) =>
  kind === 'image' && key !== null && role !== 'logo' && role !== 'person'
