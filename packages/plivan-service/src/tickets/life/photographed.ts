import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Message } from '@plivan/contract/records/message.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import { OCCASION } from '../../words/find-words.ts'
import { isNameInQuotes } from '../../words/name-in-quotes.ts'
import { pricesAt } from '../../words/prices-at.ts'
import { sensesIn } from '../../words/senses.ts'
import type { Described, Shop } from '../shop.ts'
import { latestRequest, openRequests, roundOf, type TicketFile } from '../ticket-file.ts'
import { calledIn } from './names-told.ts'
import { LOGO_QUESTION, namesLogo, productPhoto, withPhotoRoles } from './photo-roles.ts'
import { ownNameIn, thingIn, thingToldLater } from './thing-shown.ts'

/** Ends a film whose product nobody named. */
export const NO_NAME = 'Made for you'
/** The sign-up calls photos so that say nothing of themselves, and numbers them. */
export const UNNAMED = 'My product'
const SAYS_NOTHING = new RegExp(`^${UNNAMED}(?: \\d+)?$`)

/** "My product 2" tells the operator which photo it is, and a buyer nothing. */
export const isUnnamed = (name: string) => SAYS_NOTHING.test(name)

/** What a film calls a product. */
export const nameInFilms = (name: string) => (isUnnamed(name) ? NO_NAME : name)

/** Stands for the slug of a product that the shop does not list. */
export const UNLISTED = 'unlisted'

const ARTICLE = anyOf('my, our, the, an?')
/** These words stand for a product, or for something that is none. */
const NO_PRODUCT = anyOf(
  'my, our, the, an?, this, these, that, it, them, us, me, i, we, you, your, one, all, both, each, every, everything, any, none, nothing, no, not, yes, products?, offers?, items?, photos?, pictures?, shop, store, business, brand, company, website, page, ads?, videos?, reels?, story, stories, customers?, clients, guests, followers, subscribers, friends, prices?, costs?, credits?, instagram, facebook, tiktok, https?, www',
)
/** "Our new shop" is no product either. */
const STANDS_FOR = new RegExp(String.raw`^${NO_PRODUCT}\b(?!-)`, 'iu')
export const NEW = '(?:(?:brand[ -])?new|newest|latest) '
/** Up to four words in any alphabet. */
const NAME = String.raw`((?!${NO_PRODUCT}\b(?!-))\p{L}[\p{L}\d’'-]*(?: [\p{L}\d’'-]+){0,3}?)`
/** The name ends with the sentence, at a mark, or before one of these words. */
const END = String.raw`(?=$| ?[^\p{L}\d ’'-]| ${anyOf('with, in, on, for, and, that, as, to, from, at, by, of, which, who, before, after, so, but, please, says?, saying, too, also, now, next, again, instead, this time')}\b)`
/**
 * "Two videos of my blue mug, quiet ones" and "for my Rowan tote" name a product. "A video of this" and
 * "for people who cook" name none.
 */
const NAMED = new RegExp(
  String.raw`(?<!\b(?:made|out|full|including an? \p{L}+|smells?|tastes?) )\b(?:(?:of|about) (?:${ARTICLE} )?|for (?:my|our) )${NAME}(?: (?:called|named) ${NAME})?${END}(?: & ${NAME}${END})?`,
  'iu',
)

/** "For our summer sale" and "my mug “20% off today”" name nothing that is sold. */
const IS_OFFER = new RegExp(
  String.raw`(?:\b(?:sales?|offers?|deals?|discounts?)|${OCCASION.source})$|\d% off\b`,
  'u',
)

export const capital = (name: string) => name.charAt(0).toUpperCase() + name.slice(1)

/** What a request calls a product that the shop may not list. */
export function nameIn(request: string) {
  const [, , called] = ordered(request)
  const name = nameInQuotes(request) ?? calledIn(request)?.name ?? called ?? thingOrdered(request)
  return name && capital(name)
}

/** "For my lavender soap 9€" names no "Lavender soap 9". */
const ordered = (request: string) =>
  NAMED.exec(
    pricesAt(request).reduceRight(
      (text, { from, to }) => `${text.slice(0, from)},${text.slice(to)}`,
      request,
    ),
  ) ?? []

/** What a request orders something of, whatever that is called: the "vase" of "my new vase called Moss" */
export function thingOrdered(request: string) {
  const [, first, , more] = ordered(request)
  // "My oat & honey soap" is one thing. "My scarf & keep it short" goes on to tell how it shall look.
  const whole = more && kindOf({ name: more }) !== 'any' ? `${first} & ${more}` : first
  // "Our new candle holder" is called "Candle holder". "Our New York print" keeps its name.
  const named = whole?.replace(new RegExp(`^${NEW}`), '')
  return named && !STANDS_FOR.test(named) && !IS_OFFER.test(plainWords(named))
    ? capital(named)
    : undefined
}

/** "My course “Strong backs”" */
function nameInQuotes(request: string) {
  const senses = sensesIn(request, [])
  return senses.find(({ is }, at) => is === 'quote' && isNameInQuotes(at, senses))?.value
}

/** "It's for my new scarf", "We have a new candle" */
const BEFORE_NAME =
  /^\W*(?:(?:it|this|that)(?:['’]s| is) |(?:i|we)(?:['’]ve| have)(?: got)? )?(?:(?:for|about) )?(?=(?:my|our|the|an?) )/i

/** What a request calls the product on the photo that came with it. */
const nameBesidePhoto = (request: string) => spoken(nameInQuotes(request)) ?? thingIn(request)

/** What an answer calls a product. "Surprise me" and "Add our logo" call none. */
function nameTold(answer: Json | undefined) {
  if (typeof answer !== 'string' || namesLogo(answer)) return undefined
  const words = answer.replace(BEFORE_NAME, '')
  return readRequest(words, { products: [] }).unread.length > 0 ? nameIn(`of ${words}`) : undefined
}

/** What the operator's own words call a product, newest first. */
export function nameAsked({ requests, labels }: Pick<TicketFile, 'requests' | 'labels'>) {
  const { name, product, picture } = requests.at(-1)?.answers ?? {}
  return (
    (typeof name === 'string' && name ? name : undefined) ??
    nameTold(product) ??
    requests.map(({ text }) => nameIn(besidesExample(text, labels))).findLast(Boolean) ??
    nameTold(picture)
  )
}

/** The product on the operator's photo, with the request that it came with. */
export function photographed(file: TicketFile) {
  const { answers } = latestRequest(file)
  const { messages } = withPhotoRoles(file, answers)
  const message = messages.findLast((each) => productPhoto({ messages: [each] }))
  const photo = message && productPhoto({ messages: [message] })
  if (!photo) return undefined
  // Messages count rounds from 0.
  const request = file.requests[message.revision]?.text ?? ''
  // A later round has answers of its own.
  const answered =
    file.requests
      .slice(message.revision)
      .flatMap(({ answers: { name } }) => (typeof name === 'string' ? name : []))
      .at(-1) ?? nameTold(answers.product)
  const wordsOf = ({ text }: { text: string }) => ownWordsIn(besidesExample(text, file.labels))
  // "Here is a photo of it" follows the request that names it.
  const [own = '', ...earlier] = openRequests({
    requests: file.requests.slice(0, message.revision + 1),
  })
    .map(wordsOf)
    .toReversed()
  const later = file.requests.slice(message.revision + 1).map(wordsOf)
  const shown = nameBesidePhoto(own)
  const outright = [...earlier.toReversed(), own, ...later].flatMap(
    (words) => calledIn(words) ?? [],
  )
  const called = outright.length > 0 ? outright : [ownNameIn(own, shown) ?? []].flat()
  const told =
    called.at(-1) ??
    spoken(answered) ??
    shown ??
    spoken(nameOfFile(photo.name)) ??
    earlier.map(nameBesidePhoto).find(Boolean) ??
    later.map(thingToldLater).findLast(Boolean)
  const all = (called.length > 0 ? [shown, ...called] : [told]).filter((each) => each !== undefined)
  const product = described(told?.name ?? NO_NAME, nameInAddress(photo.url))
  // "My teapot Moss" is called "Moss", and is still a teapot.
  const kinds = [...all.map(({ words }) => kindOf({ name: words })), product.kind]
  return {
    request,
    key: photo.key,
    isNamed: told !== undefined,
    /** All that it is called, by its newest name last. */
    told: all,
    product: { ...product, kind: kinds.findLast((kind) => kind !== 'any') ?? product.kind },
  }
}

export type Photographed = NonNullable<ReturnType<typeof photographed>>

const spoken = (name: string | undefined) => (name ? { name, words: name } : undefined)

/** The name that the newest words give to what is on the photo: "It's called Winter Spice" */
export function nameGiven(file: TicketFile) {
  const { text } = latestRequest(file)
  const told = calledIn(text) ?? thingToldLater(text)
  const name = photographed(file)?.product.name
  return told && name === capital(told.name) ? name : undefined
}

/** What came with the request itself, or with an answer to the planner. */
export function sentWith(file: TicketFile) {
  const { messages } = withPhotoRoles(file, latestRequest(file).answers)
  const earlier = roundOf(file) - openRequests(file).length
  return messages.filter(({ revision }) => revision > earlier)
}

/** The product's photo that came with the request itself. It counts more than the shop's own. */
export function photoOfRequest(file: TicketFile) {
  const photo = productPhoto({ messages: sentWith(file) })
  return photo && (nameInAddress(photo.url) ?? undefined)
}

/** "I have none", "no logo please" */
export const SAYS_NO = /\b(?:no|none|not|skip|later|tomorrow|without|nope)\b|n['’]t\b/i

const wantsNoLogo = ({ answer }: Message) =>
  answer?.answers?.some(
    ({ questionId, text }) => questionId === LOGO_QUESTION && SAYS_NO.test(text ?? ''),
  ) ?? false

/** The path of the logo that came with the request, or null when somebody wants none. */
export function logoOfRequest(file: TicketFile) {
  const sent = sentWith(file)
  // Whoever wants none at first may send one later.
  const logo = sent
    .slice(sent.findLastIndex(wantsNoLogo) + 1)
    .flatMap(({ attachments }) => attachments)
    .findLast(({ role, kind }) => role === 'logo' && kind === 'image')
  if (logo) return new URL(logo.url).pathname
  const said = latestRequest(file).answers[LOGO_QUESTION]
  return typeof said === 'string' && SAYS_NO.test(said) ? null : undefined
}

/** What a chat is about that the shop does not list: a photo, or only a name. */
export function unlistedProduct(file: TicketFile, shop: Shop): Described | undefined {
  const shown = photographed(file)?.product
  if (shown) return shown
  const name = nameAsked(file)
  // The demo shop has something to show for all that nobody has named.
  return name && (!shop.isStocked(null) || 'photo' in latestRequest(file).answers)
    ? described(name, null)
    : undefined
}

const described = (name: string, photo: string | null): Described => ({
  name: capital(name),
  facts: [],
  kind: kindOf({ name }),
  price: '',
  photo,
})

/** Cameras and telephones name their photos in ways that say nothing. */
const NO_WORDS =
  /^(?:img|dsc[fn]?|pxl|photo|image|picture|pic|logo|screen ?shot|bildschirmfoto|whatsapp|signal|download|untitled|scan|file|upload|product|final|copy|new|edit(?:ed)?|crop(?:ped)?|white|transparent|background|bg)$/i

/** "rowan-tote_final2.jpg" shows a Rowan tote, "IMG_2041.jpg" tells nothing. */
export function nameOfFile(file: string) {
  const words = file
    .replace(/\.\w{2,5}$/, '')
    .split(/[^\p{L}’']+/u)
    .filter((word) => word.length > 2 && !NO_WORDS.test(word))
  return words.length > 0 && words.length <= 5 ? capital(words.join(' ').toLowerCase()) : undefined
}
