import { omit } from '../../orders/order.ts'
import { productsNamed } from '../../orders/product-names.ts'
import { readRequest } from '../../orders/read-request.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { comparesOnly } from '../../words/phrases/opinion.ts'
import { refusesPrice } from '../../words/refusals.ts'
import { textBegins } from '../../words/sayings.ts'
import type { Shop } from '../shop.ts'
import type { TicketFile } from '../ticket-file.ts'
import { isNewWork } from './apply-request.ts'
import { askedIn } from './asked-in.ts'
import { photographedProduct } from './photographed-product.ts'

/** Wishes that may be meant as a first line instead, such as "Calm" and "Good night". */
const MAY_BE_LINE = ['tone', 'pace', 'isNear', 'lines'] as const

/**
 * Whether an answer ignores the question and orders something else, as "a picture instead" and
 * "make it square" do. An idea in the operator's own words is not an order, because it says more
 * than can be ordered.
 */
export function answersWithOrder(file: TicketFile, subject: string, text: string, shop: Shop) {
  if (!['name', 'idea', 'product', 'photos'].includes(subject)) return false
  const { jobs, seconds } = askedIn(file, shop)
  const read = readRequest(text, {
    products: shop.products,
    earlier: { jobs, isOpen: true },
    before: { seconds },
  })
  // "It's called Luna" names what a photo shows.
  const called = photographedProduct(file) && namesIn(text).called
  if (subject === 'idea' && called && text.startsWith(called.words)) return true
  if (read.unread.length > 0) return false
  // "A square vase" and "picture of the lamp" say what is on a photo.
  if (subject === 'photos')
    return (
      Object.keys(read.wishes).length > 0 &&
      !read.namesMedia &&
      productsNamed(text, shop.products).length === 0
    )
  const tellsHow = textBegins('tellsHow', text) || comparesOnly(text)
  const wishes = tellsHow ? read.wishes : omit(read.wishes, MAY_BE_LINE)
  const { price, saved, occasion } = read.offer
  // "Save 20% today" may be a first line, but not "With 20% off" or a picture's "There is 20% off".
  const isPicture = jobs.every(({ media }) => media === 'image')
  const isOrdered = tellsHow || (isPicture && (!saved || /^(?:it|there|we)\b/i.test(text)))
  const isOffer = subject === 'idea' && isOrdered && (saved ?? occasion) !== undefined
  const isPriced = price !== undefined || refusesPrice(text)
  if (Object.keys(wishes).length > 0 || isPriced || isOffer) return true
  // A product name alone only answers the question of which one is meant, and so does "It's a new
  // one".
  const namesProduct = read.jobs.some(({ product }) => product !== null)
  return subject === 'product'
    ? read.isSaid && ((read.isMore && namesProduct) || read.namesMedia)
    : isNewWork(read, jobs) || (jobs.length > 1 && read.isSaid)
}
