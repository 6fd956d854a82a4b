import { withoutExample } from '../../orders/example-builds.ts'
import { AFTER_ANY_ROUND } from '../../orders/job.ts'
import { productsNamed } from '../../orders/product-names.ts'
import { type Products, readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { textSays } from '../../words/sayings.ts'
import { sensesIn } from '../../words/senses.ts'
import type { Shop } from '../shop.ts'
import { openItem, openRequests, type TicketFile } from '../ticket-file.ts'
import { workOfPlan } from '../work.ts'

/**
 * Treats an order for a product that the shop does not list, such as "Now a video of my vase", as
 * the start of the chat. "A picture of the handle" and "for our opening" name no product.
 */
export function startAtUnlistedProduct(file: TicketFile, shop: Shop): TicketFile {
  const { messages, photoProducts = [] } = file
  if (shop.isPast || openItem(file)) return file
  const first = file.requests.findLastIndex(
    (_, at) => at > 0 && ordersUnlistedProduct(file, at, shop),
  )
  const begins = file.requests[first]
  const isQuoted = messages.some(({ quote, revision }) => quote?.opensRound && revision >= first)
  if (!begins || isQuoted) return file
  const isOpen = openRequests(file).includes(begins)
  const last = file.plans.findLast(({ createdAt }) => createdAt < begins.createdAt)
  const { products } = shop
  const { namesMedia } = readRequest(begins.text, { products, earlier: AFTER_ANY_ROUND })
  // After a picture, "And this" asks for another picture.
  const [like] = last && !namesMedia ? workOfPlan(last) : []
  return {
    ...file,
    ...(like && { like }),
    referenceAsset: null,
    photoProducts: photoProducts.filter(({ at }) => at >= begins.createdAt),
    // The revision of a message is the index of its request.
    messages: messages.filter(({ revision }) => revision >= first),
    requests: file.requests.map((each, at) => {
      if (at < first) return { ...each, text: '', analysisState: 'cancelled' as const }
      return isOpen ? { ...each, answers: { ...each.answers, finished: [] } } : each
    }),
  }
}

/**
 * Whether the operator wants the latest work repeated for an unlisted product, as in "The same for
 * our Ethiopia".
 */
export function wantsSameForUnlisted(text: string, products: Products) {
  const { isMore, namesMedia } = readRequest(text, { products, earlier: AFTER_ANY_ROUND })
  return (
    isMore && !namesMedia && !!namesIn(text).ordered && productsNamed(text, products).length === 0
  )
}

/**
 * Whether a request orders videos or pictures of an unlisted product, and not in addition to those
 * of a waiting plan.
 */
function ordersUnlistedProduct(
  { requests, labels, plans }: TicketFile,
  at: number,
  { products }: Shop,
) {
  const [before, request] = requests.slice(at - 1)
  if (!request) return false
  const text = withoutExample(request.text, labels)
  const { ordered, ours } = namesIn(text)
  const hasPhoto = request.attachmentIds.length > 0
  const isThis = hasPhoto && textSays('thisToo', text)
  if (!ordered && !isThis) return false
  const thing = ordered?.thing ?? ordered?.name ?? ''
  // "The Bianchi" and "the vase" on a photo, but not "the handle"
  const isShown = hasPhoto && (kindOf({ name: thing }) !== 'any' || /^\p{Lu}/u.test(thing))
  const listed = productsNamed(text, products)
  const work = plans.filter(({ createdAt }) => createdAt < request.createdAt).flatMap(workOfPlan)
  const planned = work.map(
    ({ product, shown }) => product ?? productsNamed(shown?.name ?? '', products)[0],
  )
  /**
   * Whether the request means a product that the chat has planned before. "My vase" does, "my blue
   * vase" does not.
   */
  const isPlanned = (slug: string) =>
    planned.includes(slug) &&
    sensesIn(
      thing,
      products.filter((product) => product.slug === slug),
    ).every(({ is }) => is === 'product')
  // A photo may show something that the shop does not list, and a name may fit several products.
  // Then only a product that was planned before counts.
  const isListed = hasPhoto || listed.length > 1 ? listed.some(isPlanned) : listed.length > 0
  if (!isThis && (!(ours ?? isShown) || isListed)) return false
  const { namesMedia, isMore } = readRequest(text, { products, earlier: AFTER_ANY_ROUND })
  // "Now one of my scarf" replaces a waiting plan.
  const inPlan = readRequest(text, { products, earlier: { ...AFTER_ANY_ROUND, isOpen: true } })
  const isBeside = isMore && inPlan.isMore && before?.analysisState === 'superseded'
  // "And one of my scarf" adds to it, unless that has an unlisted product already.
  if (isBeside && hasPhoto) return work.some(({ product }) => product === null)
  return isThis || wantsSameForUnlisted(text, products) || (namesMedia && !isBeside)
}
