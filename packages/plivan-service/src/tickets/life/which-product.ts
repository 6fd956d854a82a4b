import type { Json } from '@plivan/contract/records/shared.ts'
import { withNamesAt, withAtHand } from '../../orders/product-callings.ts'
import { productsNamed, ambiguousProducts, pickProduct } from '../../orders/product-names.ts'
import { readRequest } from '../../orders/read-request.ts'
import { openWizardOrder } from '../../orders/wizard-order.ts'
import { means, sensesIn } from '../../words/senses.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn } from './asked-in.ts'
import { nameInRequests, photographedProduct } from './photographed-product.ts'

/**
 * The slug of the product that the request, an answer or the message box names, or else of the
 * default one. Null if there is none.
 */
export function productIn(file: TicketFile, shop: Shop): string | null {
  const named = askedIn(file, shop).jobs.find((job) => job.product !== null)
  return named?.product ?? productChosen(file, shop) ?? impliedProduct(file, shop) ?? null
}

/** The product that an answer or the message box names, regardless of the words of the request. */
export function productChosen(file: TicketFile, shop: Shop) {
  const { product, picture } = latestRequest(file).answers
  return (
    productTold(product, file, shop) ??
    productTold(picture, file, shop) ??
    file.photoProducts?.at(-1)?.product
  )
}

/**
 * The product if the operator names none: the shop's only one, or the first one if the question for
 * it was skipped.
 */
function impliedProduct(file: TicketFile, shop: Shop) {
  const { product } = latestRequest(file).answers
  const [first, another] = shop.products
  const { wishes, offer, unread } = askedIn(file, shop)
  const isLeft =
    product === null ||
    // Unread words that only name an occasion do not mean another product.
    (product === undefined && !another && unread.every(isDay))
  const isNew = openRequests(file).length === file.requests.length && !file.referenceAsset
  // The demo shop has ready films that show the whole shop, but none of them is wide or mentions a
  // sale.
  const isReady = shop.isStocked(null) && Object.keys({ ...wishes, ...offer }).length === 0
  const isOpen = isLeft && isNew && !shop.isPast && !isReady
  return isOpen && !nameInRequests(file) && !photographedProduct(file) ? first?.slug : undefined
}

const isDay = (words: string) => sensesIn(words, []).every((sense) => means(sense, 'occasion'))

/**
 * The products that are wanted in one ad, as in "The mug and the lamp in one picture". An ad can
 * show only one.
 */
export function productsInOne(file: TicketFile, shop: Shop) {
  const { jobs, together } = askedIn(file, shop)
  return together.length > 1 && jobs.some(({ product }) => product === null) ? together : []
}

/**
 * The products that the newest request may mean if its name fits several, or that it wants in one
 * ad.
 */
export function productsMeant(file: TicketFile, shop: Shop) {
  // The notes on an order may mention other videos.
  if (openWizardOrder(file, shop)) return []
  const inOne = productsInOne(file, shop)
  if (inOne.length > 0) return inOne
  const { photoProducts = [] } = file
  const known = [...askedIn(file, shop).jobs, ...photoProducts].map(({ product }) => product)
  const products = withAtHand(shop.products, known)
  return (
    openRequests(file)
      .map(({ text, createdAt }) => ambiguousProducts(text, withNamesAt(products, createdAt)))
      .findLast(({ length }) => length > 1) ?? []
  )
}

type About = { product: string | null }

/**
 * Whether a photo that was sent with the request shows the product of a job. If the jobs have
 * different products, the words of the request decide.
 */
export function isOnPhoto({ product }: About, jobs: About[], file: TicketFile, shop: Shop) {
  if (jobs.every((job) => job.product === product)) return true
  const { jobs: told } = readRequest(photographedProduct(file)?.request ?? '', {
    products: shop.products,
  })
  return product !== null && told.length > 0 && told.every((job) => job.product === product)
}

/**
 * The product that an answer means. If the question was skipped, the first possible one is taken.
 */
function productTold(answer: Json | undefined, file: TicketFile, shop: Shop) {
  if (answer === undefined) return undefined
  const meant = productsMeant(file, shop)
  if (typeof answer !== 'string') return meant[0]
  const offered = shop.products.filter(({ slug }) => meant.includes(slug))
  return (
    shop.product(answer)?.slug ??
    pickProduct(answer, offered) ??
    // "Not the mug, the lamp"
    readRequest(answer, shop).jobs.find((job) => job.product !== null)?.product ??
    productsNamed(answer, shop.products)[0]
  )
}
