import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { PhotoProduct } from '@plivan/contract/records/ticket.ts'
import { refuse } from '../http/refuse.ts'
import { priceAt, type Shop } from '../tickets/shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../tickets/ticket-file.ts'
import type { Work } from '../tickets/work.ts'
import { asShownNow, wordsNow } from './drawn-creative.ts'
import type { Job } from './job.ts'
import { withNamesAt } from './product-callings.ts'
import { type Brief, readBrief } from './read-brief.ts'

/** The label of chats that the wizard started. */
const WIZARD_LABEL = 'plivan'

type Products = readonly { slug: string; name: string }[]

const productOf = ({ product }: Brief, products: Products) =>
  products.find(({ slug, name }) =>
    product.slug ? slug === product.slug : name.toLowerCase() === product.name.toLowerCase(),
  )

/**
 * The wizard's order in the chat's first request. Undefined in any other chat, and after a later
 * request.
 */
export const wizardOrder = (file: TicketFile, shop: Shop) =>
  latestRequest(file).revision > 1 ? undefined : openWizardOrder(file, shop)

/**
 * The wizard's order while the chat's plan awaits approval, even after later requests. If the order
 * names an unknown product, the operator's answer decides.
 */
export function openWizardOrder(file: TicketFile, shop: Shop): Work | undefined {
  const { answers } = latestRequest(file)
  const [first] = openRequests(file)
  const brief = first?.revision === 1 ? readBrief(first.text) : undefined
  const answered = shop.products.find(({ slug }) => slug === answers.product)
  const at = first?.createdAt ?? ''
  // Orders refer to new products only by name, and it may have changed since.
  const products = withNamesAt(shop.products, at)
  const product = brief && (productOf(brief, products) ?? answered)
  const now = product && shop.product(product.slug)
  if (!brief || !now) return undefined
  const { media, count, seconds, order } = brief
  // The order was written with the name and price that the product had then.
  const then = { name: product.name, price: priceAt(now, at) }
  const words = wordsNow(order.words, then, now)
  const takes = order.takes.map((take) => asShownNow(take, then, now))
  return {
    media,
    count,
    seconds,
    product: now.slug,
    idea: null,
    order: { ...order, words, takes },
  }
}

/** Whether a later request, such as "Darker, please", leaves the rest of the order as it is. */
export const keepsOrder = (order: Work, { media, product }: Pick<Job, 'media' | 'product'>) =>
  order.media === media && order.product === product

interface Asked {
  labels: readonly string[]
  request: string
}

/** The product that a new chat orders ads for. Refuses the order if the shop no longer has it. */
export function orderedProduct({ labels, request }: Asked, products: Products) {
  const brief = labels.includes(WIZARD_LABEL) ? readBrief(request) : undefined
  if (!brief) return undefined
  return (
    productOf(brief, products) ??
    refuse('NOT_FOUND', 'This product is not in your shop any more. Choose another one.')
  )
}

/** Records that a chat's photos show the product or, without photos, that the chat is about it. */
export function photosOfProduct(
  { slug, name }: Products[number],
  photos: readonly MessageAttachment[],
  at: string,
): PhotoProduct[] {
  const known = { product: slug, productName: name, at }
  return photos.length > 0
    ? photos.map(({ key }, place) => ({ key, number: place + 1, ...known }))
    : [{ key: null, number: null, ...known }]
}
