import type { CreditPriceList } from '@plivan/contract/records/credits.ts'
import type { LibraryItem } from '@plivan/contract/records/library.ts'
import type { Product } from '@plivan/contract/records/product.ts'
import { type CreateTicket, LIBRARY_EDIT_LABEL } from '@plivan/contract/records/ticket-create.ts'
import { videoCredits, VIDEO_PRICE_SECONDS } from '../../account/entry/credit-costs.ts'
import { libraryIsAd, libraryItemUnfinished } from '../items/item-kind.ts'
import { libraryItemProductId } from '../items/item-product.ts'
import { REUSE_COPY } from './reuse-copy.ts'

const TITLE_MAX = 200

/** Only a finished video that was made here can be recreated. */
export const canRecreate = (item: LibraryItem) =>
  item.media === 'video' &&
  item.source !== 'upload' &&
  item.url !== '' &&
  libraryIsAd(item) &&
  !libraryItemUnfinished(item)

/**
 * The price depends on the video's whole seconds. If its length is unknown, the default length
 * applies.
 */
export const videoPrice = (prices: CreditPriceList, seconds: number | null) =>
  videoCredits(prices, seconds === null ? VIDEO_PRICE_SECONDS : Math.max(Math.round(seconds), 1))

/** The products for which an item can be recreated: those that match the search, except its own. */
export function recreateChoices<One extends Pick<Product, 'slug' | 'name'>>(
  products: readonly One[],
  item: LibraryItem,
  query: string,
) {
  const own = libraryItemProductId(item)
  const words = query.toLowerCase().split(/\s+/).filter(Boolean)
  return products.filter(
    ({ slug, name }) => slug !== own && words.every((word) => name.toLowerCase().includes(word)),
  )
}

export function recreateTicketBody(
  item: LibraryItem,
  { slug, name }: Pick<Product, 'slug' | 'name'>,
  count: number,
  note = '',
): CreateTicket {
  const { ticketTitle, request } = REUSE_COPY.recreate
  return {
    ...startingFrom(item),
    title: ticketTitle(item.name, name).slice(0, TITLE_MAX),
    request: lines(request(item.name, name, count), note),
    attachmentIds: [],
    recreate: { product: slug, productName: name, count },
  }
}

/** The changes that the operator requests. */
export interface LibraryChange {
  /** Selected from a list. */
  reasons: readonly string[]
  words: string
  note: string
  attachmentIds: readonly string[]
  /** The length of the video, or null if it could not be measured. */
  seconds: number | null
}

export function editTicketBody(item: LibraryItem, change: LibraryChange): CreateTicket {
  const { reasons, words, note, attachmentIds } = change
  const { ticketTitle, note: noteLine, fromPictures } = REUSE_COPY.edit
  const asked = lines(reasons.join(', '), words)
  return {
    ...startingFrom(item),
    title: ticketTitle(item.name, asked.replaceAll('\n', ', ')).slice(0, TITLE_MAX),
    request: lines(asked || fromPictures, note.trim() && noteLine(note.trim())),
    attachmentIds: [...attachmentIds],
  }
}

const startingFrom = ({ id }: LibraryItem) => ({
  priority: 'medium' as const,
  labels: [LIBRARY_EDIT_LABEL],
  autoExecute: true,
  referenceAssetId: id,
})

const lines = (...texts: string[]) =>
  texts
    .map((text) => text.trim())
    .filter(Boolean)
    .join('\n')
