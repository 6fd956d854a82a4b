import type { Change } from '../store/store.ts'
import type { Desk } from '../tickets/desk.ts'
import { newChat } from '../tickets/new-chat.ts'
import type { StoredProductAd } from './stored-product-ad.ts'

/**
 * How many pictures and videos are made for each product. The requests below repeat the numbers in
 * words.
 */
export const IMAGES = 4
export const VIDEOS = 2

const ASKS = {
  image: (title: string) => ({
    title: `${title}, new: pictures`,
    request: `Four pictures of the ${title}, which is new.`,
  }),
  video: (title: string) => ({
    title: `${title}, new: videos`,
    request: `Two videos of the ${title}, which is new.`,
  }),
}

/**
 * Opens the chat that makes a product's pictures or videos. The chat asks no questions and is free.
 */
export function startAds(
  desk: Desk,
  change: Change,
  { organizationId, title }: Pick<StoredProductAd, 'organizationId' | 'title'>,
  media: keyof typeof ASKS,
  userId: string | null,
) {
  const id = change.newId('ticket')
  const number = desk.lastNumber(organizationId) + 1
  const asked = { ...ASKS[media](title), labels: ['new-product'], autoExecute: true }
  const chat = newChat(asked, { id, number, organizationId, userId, at: desk.at() })
  const file = { ...chat, isGift: true as const }
  desk.keep({ file, news: [{ type: 'ticket.created', message: file.title }] })
  return id
}
