import { escaped } from '@plivan/contract/word-patterns.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { AFTER_ANY_ROUND } from '../../orders/job.ts'
import { productsNamed } from '../../orders/product-names.ts'
import { type Products, readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import { MEDIA } from '../../words/find-words.ts'
import type { Shop } from '../shop.ts'
import { openRequests, type TicketFile } from '../ticket-file.ts'
import { type Work, workOfPlan } from '../work.ts'
import { thingAtStart } from './name-at-start.ts'
import { NEW, thingOrdered } from './photographed.ts'

const MADE = `(?:${MEDIA.source}|\\b(?:ad|advert|post|story|one(?= for)))`

/**
 * "Now a video of my vase", which the shop does not list, is planned as if the chat began with it. "A picture
 * of the handle" shows what is there, and "for our opening" tells when.
 */
export function sinceUnlistedProduct(file: TicketFile, shop: Shop): TicketFile {
  const { messages, photoProducts = [] } = file
  if (shop.isPast || file.referenceAsset) return file
  const requests = file.requests.map((request) => {
    const { text, attachmentIds, createdAt } = request
    const last = file.plans.findLast((plan) => plan.createdAt < createdAt)
    const [like] = last ? workOfPlan(last) : []
    const said = spelledOut(text, like, shop.products, attachmentIds.length > 0)
    return { ...request, text: said }
  })
  const heard = { ...file, requests }
  const first = requests.findLastIndex((_, at) => at > 0 && ordersUnlistedProduct(heard, at, shop))
  const begins = requests[first]
  const isQuoted = messages.some(({ quote, revision }) => quote?.opensRound && revision >= first)
  if (!begins || isQuoted) return file
  const isOpen = openRequests(heard).includes(begins)
  return {
    ...file,
    photoProducts: photoProducts.filter(({ at }) => at >= begins.createdAt),
    // Messages count rounds from 0.
    messages: messages.filter(({ revision }) => revision >= first),
    requests: requests.map((each, at) => {
      if (at < first) return { ...each, text: '', analysisState: 'cancelled' as const }
      return isOpen ? { ...each, answers: { ...each.answers, finished: [] } } : each
    }),
  }
}

const ALIKE =
  /\b(?:(?:the )?same(?: \p{L}+){0,2}|(?:(?:another|one more) )?one|another|one more)(?: (?:just )?like (?:this|that|it)(?: one)?)? for (?=(?:my|our|the) )/iu
/** "One for my website header" names where it is shown, and "for our coffee lovers" who sees it. */
const NO_PRODUCT =
  /\b(?:headers?|banners?|channel|screens?|windows?|displays?|walls?|groups?|e-?mails?|blog|campaigns?|locations?|portfolio|lovers)$/i

/** Finds "the same for" before a thing that the shop does not list. */
export function alikeIn(text: string, products: Products, hasPhoto = false) {
  const alike = ALIKE.exec(text)
  if (!alike || productsNamed(text, products).length > 0) return undefined
  const [words] = alike
  const behind = text.slice(alike.index + words.length)
  const thing = thingAtStart(behind)
  return hasPhoto || (thing && !NO_PRODUCT.test(thing)) ? words : undefined
}

/** "The same for our Ethiopia" orders a video of it that is as long as the last one. */
export function spelledOut(
  text: string,
  like: Work | undefined,
  products: Products,
  hasPhoto = false,
) {
  const words = like && alikeIn(text, products, hasPhoto)
  if (!words) return text
  const another = like.media === 'video' ? `a ${like.seconds} second video` : 'a picture'
  return text.replace(words, `${another} of `)
}

/** Whether a request orders videos or pictures of something else, and not beside those of a plan. */
function ordersUnlistedProduct(
  { requests, labels, plans }: TicketFile,
  at: number,
  { products }: Shop,
) {
  const [before, request] = requests.slice(at - 1)
  const text = request ? besidesExample(request.text, labels) : ''
  const name = thingOrdered(text)
  if (!request || !name) return false
  // "For our coffee lovers" names no coffee.
  const isKnownThing = kindOf({ name: name.split(' ').at(-1) ?? name }) !== 'any'
  const hasPhoto = request.attachmentIds.length > 0
  // "The Bianchi" and "the vase" on a photo, but not "the handle"
  const isShownAlone = hasPhoto && (isKnownThing || text.includes(name))
  const article = isShownAlone ? '(?:(?:my|our|the|an?) )?' : '(?:my|our) '
  const of = isKnownThing || hasPhoto ? 'of|about|for' : 'of'
  const isShown = new RegExp(`${MADE},? (?:${of}) ${article}(?:${NEW})?${escaped(name)}`, 'iu')
  const listed = productsNamed(text, products)
  const planned = plans
    .filter(({ createdAt }) => createdAt < request.createdAt)
    .flatMap(workOfPlan)
    .map(({ product, shown }) => product ?? productsNamed(shown?.name ?? '', products)[0])
  /** "My vase" means the one that the chat has shown, and "my blue vase" another one. */
  const isPlanned = (slug: string) =>
    planned.includes(slug) &&
    readRequest(`A video of my ${name}`, {
      products: products.filter((product) => product.slug === slug),
    }).unread.length === 0
  // What is on a photo need not be what the shop lists, and of several nobody knows which is meant.
  const isListed = hasPhoto || listed.length > 1 ? listed.some(isPlanned) : listed.length > 0
  if (!isShown.test(text) || isListed) return false
  const { namesMedia, isMore } = readRequest(text, { products, earlier: AFTER_ANY_ROUND })
  return namesMedia && !(isMore && before?.analysisState === 'superseded')
}
