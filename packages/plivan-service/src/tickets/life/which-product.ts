import type { Json } from '@plivan/contract/records/shared.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { withNamesAt, withAtHand } from '../../orders/product-callings.ts'
import { productsNamed, ambiguousProducts, pickProduct } from '../../orders/product-names.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { readRequest } from '../../orders/read-request.ts'
import { openWizardOrder } from '../../orders/wizard-order.ts'
import { textSays } from '../../words/sayings.ts'
import { means, sensesIn } from '../../words/senses.ts'
import { ordersPhotographed } from '../../words/shown-on-photo.ts'
import type { Shop } from '../shop.ts'
import { latestRequest, openRequests, planBefore, type TicketFile } from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'
import { askedIn, namesOfChat } from './asked-in.ts'
import { messagesOfRequest, nameInRequests, photographedProduct } from './photographed-product.ts'

/**
 * The slug of the product that the request, an answer or the message box names, or else of the
 * default one. Null if there is none.
 */
export function productIn(file: TicketFile, shop: Shop): string | null {
  const named = askedIn(file, shop).jobs.find((job) => job.product !== null)
  return named?.product ?? productChosen(file, shop) ?? impliedProduct(file, shop) ?? null
}

/** The product that an answer or the message box names, regardless of the words of the request. */
function productChosen(file: TicketFile, shop: Shop) {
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

/**
 * The product of the videos and pictures for which the words name none. Null if it is unknown, or
 * if the shop does not list it.
 */
export function productUnnamed(file: TicketFile, shop: Shop) {
  const { jobs } = askedIn(file, shop)
  const chosen = productChosen(file, shop) ?? null
  const isPhotographed = photographedProduct(file) !== undefined
  const waiting = planBefore(file)
  // After "a video of the lamp and one of this", "without the lamp" leaves the other one.
  const hadUnlisted = waiting && workOfPlan(waiting).some(({ product }) => product === null)
  if (isPhotographed && hadUnlisted) return null
  // "And one for the mug too" does not turn the chat's other video into one of the mug. In a first
  // message, "two videos of the mug, one for Stories" is about the mug alone.
  const mayBeOther = openRequests(file).length > 1 || chosen !== null || isPhotographed
  const isBeside = mayBeOther && jobs.some(({ product }) => product !== null)
  if (!isBeside && productsInOne(file, shop).length === 0) return productIn(file, shop)
  // After a video of the lamp, "and one of this" shows something else.
  return jobs.some(({ product }) => product === chosen) ? null : chosen
}

/** Whether "a video of this and one of the lamp" came without a photo. */
export const isThisUnseen = (file: TicketFile, shop: Shop) =>
  file.requests.length === 1 &&
  textSays('thisToo', latestRequest(file).text) &&
  productChosen(file, shop) === undefined &&
  photosByProduct(file, shop).size === 0

/** The products of all videos and pictures that are asked for. */
export function productsPlanned(file: TicketFile, shop: Shop) {
  const own = productUnnamed(file, shop)
  return new Set(askedIn(file, shop).jobs.map(({ product }) => product ?? own))
}

/**
 * The photos that were sent with the open requests, by the product that they show. Null stands for
 * one that the shop does not list, and undefined for any of several.
 */
export function photosByProduct(file: TicketFile, shop: Shop) {
  const own = productUnnamed(file, shop)
  const planned = productsPlanned(file, shop)
  const [single = null] = planned
  const names = photographedProduct(file)?.told ?? []
  const products = [...shop.products, ...namesOfChat(names, shop.products)]

  const namedIn = (words: string) => [
    ...new Set(readRequest(words, { products }).jobs.map(({ product }) => product)),
  ]

  /** The product on a photo, by the words that were sent with it. */
  function productBeside(words: string) {
    // "This and the lamp", "and one of this"
    if (ordersPhotographed(words, products)) return own
    const named = namedIn(words)
    if (named.length > 1 && planned.size > 1) return named.includes(null) ? own : undefined
    const [only = null] = named
    // "For the mug" may mean an unlisted one.
    if (only !== null && (planned.has(only) || !planned.has(null))) return only
    return planned.has(null) ? null : planned.size > 1 ? undefined : single
  }

  const photos = new Map<string | null | undefined, string>()
  for (const { attachments, revision } of messagesOfRequest(file)) {
    const words = ownWordsIn(file.requests[revision]?.text ?? '', products)
    // The first photo in a message counts, and a newer message replaces it.
    for (const { key, kind, url, role, roleText } of attachments.toReversed()) {
      const photo = nameInAddress(url)
      if (kind !== 'image' || photo === null) continue
      const chosen = file.photoProducts?.find((each) => key !== null && each.key === key)
      // "The mug" as the answer to what the photo shows
      const [told, another] = role === 'other' ? namedIn(roleText ?? '') : []
      const known =
        chosen?.product ??
        shop.products.find((each) => each.photo === photo)?.slug ??
        (another === undefined ? told : undefined)
      if (known) photos.set(known, photo)
      else if (role === 'product') photos.set(productBeside(words), photo)
    }
  }
  return photos
}

/**
 * Whether a photo may show any of several products. Of a listed and an unlisted one, it shows the
 * latter for certain only if the request says "this" or has a name for it.
 */
export function isPhotoUnclear(file: TicketFile, shop: Shop) {
  if (photosByProduct(file, shop).has(undefined)) return true
  const planned = productsPlanned(file, shop)
  if (planned.size < 2 || !planned.has(null)) return false
  const shown = photographedProduct(file)
  return shown?.isNamed
    ? productsNamed(shown.product.name, shop.products).some((slug) => planned.has(slug))
    : !textSays('thisToo', latestRequest(file).text)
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
