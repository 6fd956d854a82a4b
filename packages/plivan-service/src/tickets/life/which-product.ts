import type { Json } from '@plivan/contract/records/shared.ts'
import { productsNamed, productWith } from '../../orders/product-names.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn } from './asked-in.ts'

/** The product that the words name, or an answer, or the composer. */
export function productIn(file: TicketFile, shop: Shop): string | null {
  const { product, picture } = latestRequest(file).answers
  const named = askedIn(file, shop).jobs.find((job) => job.product !== null)
  return (
    named?.product ??
    productTold(product, file, shop) ??
    productTold(picture, file, shop) ??
    file.photoProducts?.at(-1)?.product ??
    null
  )
}

/** The products of which the newest words may mean any. */
export const productsMeant = (file: TicketFile, { products }: Shop) =>
  openRequests(file)
    .map(({ text }) => productsNamed(text, products))
    .findLast(({ length }) => length > 1) ?? []

/** The product behind an answer. Whoever does not choose among several gets one of them. */
function productTold(answer: Json | undefined, file: TicketFile, shop: Shop) {
  if (answer === undefined) return undefined
  const meant = productsMeant(file, shop)
  if (typeof answer !== 'string') return meant[0]
  const offered = shop.products.filter(({ slug }) => meant.includes(slug))
  return (
    shop.product(answer)?.slug ??
    productWith(answer, offered) ??
    productsNamed(answer, shop.products)[0]
  )
}
