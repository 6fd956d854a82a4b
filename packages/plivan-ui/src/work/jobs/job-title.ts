import type { Ticket } from '@plivan/contract/records/ticket.ts'
import type { Media } from '@plivan/contract/records/variant.ts'
import { matchedCount, plural } from '../../lib/words.ts'
import { ticketFrames } from '../results/frames.ts'
import { gateFrames } from '../results/making-sets.ts'

const NOUNS: Record<Media, string> = { video: 'video', image: 'picture' }

/** "3 videos, Hearth candle" and "3 video ads for the Hearth candle", but not "a 15 second video". */
const COUNT_WORDS =
  /\b(\d+)\s+(?!(?:s|sec|seconds?|minutes?)\b)(?:[\w-]+\s+)?(?:videos?|pictures?|images?)(?:\s+(?:ads|clips))?\b/i
const PRODUCT_WORDS = new RegExp(
  `${COUNT_WORDS.source}\\s*(?:,|:|\\bof\\b|\\bfor\\b)\\s*(?:the\\s+)?(.+?)[.!?:]*$`,
  'i',
)

/** "2 videos, Fireside gift box" */
export const jobTitle = (count: number, kind: Media, productName: string) =>
  `${plural(count, NOUNS[kind])}, ${productName}`

/** The product that a title names, or null. */
export const jobProductName = (title: string) =>
  PRODUCT_WORDS.exec(title.trim())?.[2]?.trim() ?? null

/** How many videos or pictures a piece of work makes. */
export function jobCount(ticket: Ticket, kind: Media) {
  const told = matchedCount(COUNT_WORDS.exec(ticket.title) ?? [])
  if (told) return told
  const results = kind === 'video' ? gateFrames(ticket) : ticketFrames(ticket, kind)
  return results.length || ticket.jobs.length || 1
}

export interface ListedProduct {
  slug: string
  name: string
}

/** The first listed product that the text mentions. */
export function mentionedProduct<Product extends ListedProduct>(
  words: string,
  products: readonly Product[],
) {
  const text = words.toLowerCase()
  return products.find(({ name }) => name.trim() && text.includes(name.trim().toLowerCase()))
}

/** The listed product with that name. */
export function jobProductOf<Product extends ListedProduct>(
  productName: string | null,
  products: readonly Product[],
): Product | null {
  const name = bareName(productName ?? '')
  if (!name) return null
  return (
    products.find((product) => bareName(product.name) === name) ??
    products.find(({ slug }) => slug.toLowerCase() === name) ??
    null
  )
}

/** The mark at the end of a title is left out, although it may belong to a name like "Salt & Co." */
const bareName = (name: string) =>
  name
    .trim()
    .toLowerCase()
    .replace(/[.!?:]+$/, '')
