import { rewriteMoney } from '@plivan/contract/money.ts'
import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Message } from '@plivan/contract/records/message.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { anyOf } from '@plivan/contract/word-patterns.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { withSigns } from '../../orders/bare-prices.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { openRequest } from '../../orders/quotes.ts'
import { isForPicture } from '../../orders/read-lines.ts'
import { OCCASION } from '../../orders/read-offer.ts'
import { readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import type { Described, Shop } from '../shop.ts'
import { latestRequest, openRequests, roundOf, type TicketFile } from '../ticket-file.ts'
import { LOGO_QUESTION, namesLogo, productPhoto, withPhotoRoles } from './photo-roles.ts'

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
  String.raw`\b(?:(?:of|about) (?:${ARTICLE} )?|for (?:my|our) )${NAME}${END}(?: & ${NAME}${END})?`,
  'iu',
)

const calledBehind = (words: string) =>
  new RegExp(String.raw`\b${words} (?:called|named) ${NAME}${END}`, 'iu')
/** "A video of my new candle called Winter Spice", but not "of our shop called Fern & Ember" */
const CALLED = calledBehind(
  String.raw`(?:of|about|for) ${ARTICLE}(?: (?!${anyOf('shop, store, business, brand, company')}\b)[\p{L}\d’'-]+){1,4}`,
)
const IT_IS_CALLED = calledBehind("it(?:['’]?s| is)")

/** "My course “Strong backs”" */
const NAMED_IN_QUOTES = new RegExp(
  String.raw`\b(?:(?:of|about) (?:${ARTICLE} )?|for (?:my|our) )(?:(?!${anyOf('like, as, from')}\b)[\p{L}\d’'-]+ ){0,4}[“„«"]([^“”„«»"]{1,60})[”“»"]`,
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
  const quoted = NAMED_IN_QUOTES.exec(request)
  const isName =
    quoted && !isForPicture(openRequest(request.slice(0, quoted.index + quoted[0].length)).said)
  // "For my lavender soap 9€" names no "Lavender soap 9".
  const asked = rewriteMoney(withSigns(request), () => ',')
  const [, first, more] = CALLED.exec(asked) ?? IT_IS_CALLED.exec(asked) ?? NAMED.exec(asked) ?? []
  // "My oat & honey soap" is one thing. "My scarf & keep it short" goes on to tell how it shall look.
  const whole = more && kindOf({ name: more }) !== 'any' ? `${first} & ${more}` : first
  // "Our new candle holder" is called "Candle holder". "Our New York print" keeps its name.
  const named = whole?.replace(new RegExp(`^${NEW}`), '')
  const own = named && !STANDS_FOR.test(named) ? named : undefined
  const name = [isName ? quoted[1] : undefined, own].find(
    (words) => words && !IS_OFFER.test(plainWords(words)),
  )
  return name && capital(name)
}

/** "It's for my new scarf", "We have a new candle" */
const BEFORE_NAME =
  /^\W*(?:(?:it|this|that)(?:['’]s| is) |(?:i|we)(?:['’]ve| have)(?: got)? )?(?:(?:for|about) )?(?=(?:my|our|the|an?) )/i

/** "It's our House blend". "Our best seller" and "our birthday" name nothing. */
const SHOWN = new RegExp(
  String.raw`\b(?:it|this|that)(?:['’]?s| is) ((?:my|our) (?!${anyOf('logo, best, bestsellers?, most, top, favou?rite, first, last, only, own, birthday, anniversary, opening')}\b).+)`,
  'isu',
)

/** What a request calls the product on the photo that came with it. */
function nameBesidePhoto(request: string) {
  const [, shown] = SHOWN.exec(request) ?? []
  return nameIn(request) ?? (shown && nameIn(`of ${shown}`))
}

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
  const told = typeof answers.name === 'string' ? answers.name : nameTold(answers.product)
  // "Here is a photo of it" follows the request that names it.
  const [own, ...earlier] = openRequests({ requests: file.requests.slice(0, message.revision + 1) })
    .map(({ text }) => nameBesidePhoto(besidesExample(text, file.labels)))
    .toReversed()
  const [later] = file.requests
    .slice(message.revision + 1)
    .flatMap(({ text }) => IT_IS_CALLED.exec(text)?.[1] ?? [])
    .toReversed()
  const name = told ?? own ?? nameOfFile(photo.name) ?? earlier.find(Boolean) ?? later ?? NO_NAME
  return {
    request,
    key: photo.key,
    isNamed: name !== NO_NAME,
    product: described(name, nameInAddress(photo.url)),
  }
}

/** "It's called Winter Spice", of a photo that had no name yet */
export function namesPhoto(file: TicketFile) {
  const [, name] = IT_IS_CALLED.exec(latestRequest(file).text) ?? []
  return name !== undefined && photographed(file)?.product.name === capital(name)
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
