import type { Message } from '@plivan/contract/records/message.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { withoutExample } from '../../orders/example-builds.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { kindOf } from '../../products/product-kind.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { capital } from '../../words/naming/split-off-name.ts'
import { pictureSent } from '../../words/picture-sent.ts'
import { refusesLogo } from '../../words/refusals.ts'
import { textSays } from '../../words/sayings.ts'
import type { DescribedProduct, Shop } from '../shop.ts'
import { latestRequest, openRequests, roundOf, type TicketFile } from '../ticket-file.ts'
import { LOGO_QUESTION, productPhoto, withPhotoRoles } from './photo-roles.ts'

/** The last words of a film whose product has no name. */
export const NO_NAME = 'Made for you'
/**
 * The name that the sign-up gives to a product if its photo suggests none. Further products are
 * numbered.
 */
export const UNNAMED = 'My product'
const SAYS_NOTHING = new RegExp(`^${UNNAMED}(?: \\d+)?$`)

/**
 * Whether a product has only the sign-up's name. "My product 2" helps the operator to tell photos
 * apart, but means nothing to a buyer.
 */
export const isUnnamed = (name: string) => SAYS_NOTHING.test(name)

/** What a film calls a product. */
export const nameInFilms = (name: string) => (isUnnamed(name) ? NO_NAME : name)

/** Used as the slug of products that the shop does not list. */
export const UNLISTED = 'unlisted'

/** The name of a product in an answer. "Surprise me" and "Add our logo" contain none. */
function nameTold(answer: Json | undefined) {
  if (typeof answer !== 'string') return undefined
  const { called, first } = namesIn(answer)
  const told = called ?? first
  return told && capital(told.name)
}

/**
 * The name of the product that a request orders a video or picture of. The shop may not list it.
 */
function nameOrdered(request: string) {
  const { called, ordered } = namesIn(request)
  // "The lamp and one of this" names only the lamp.
  const told = called ?? (textSays('thisToo', request) ? undefined : ordered)
  return told && capital(told.name)
}

/** The name of the product in the operator's own words. Newer words come first. */
export function nameInRequests({ requests, labels }: Pick<TicketFile, 'requests' | 'labels'>) {
  const { name, product, picture } = requests.at(-1)?.answers ?? {}
  return (
    (typeof name === 'string' && name ? name : undefined) ??
    nameTold(product) ??
    requests.map(({ text }) => nameOrdered(withoutExample(text, labels))).findLast(Boolean) ??
    nameTold(picture)
  )
}

/** The name that a request gives to the thing on its photo. */
function nameShown(request: string) {
  const { ours, shown } = namesIn(request)
  // "The lamp and one of this" names only the lamp, and "the lamp and one of my scarf" both.
  if (textSays('thisToo', request)) return undefined
  return textSays('andOneOf', request) ? ours : shown
}

/** The product on the operator's photo, and the request that the photo was sent with. */
export function photographedProduct(file: TicketFile) {
  const { answers } = latestRequest(file)
  const { messages } = withPhotoRoles(file, answers)
  const message = messages.findLast((each) => productPhoto({ messages: [each] }))
  const photo = message && productPhoto({ messages: [message] })
  if (!photo) return undefined
  // The revision of a message is the index of its request.
  const request = file.requests[message.revision]?.text ?? ''
  // The name may have been given in a later round.
  const answered =
    file.requests
      .slice(message.revision)
      .map(({ answers: { name } }) => name)
      .findLast((name) => typeof name === 'string') ?? nameTold(answers.product)
  const wordsOf = ({ text }: { text: string }) => ownWordsIn(withoutExample(text, file.labels))
  // An earlier request may name the product, followed by "Here is a photo of it".
  const [own = '', ...before] = openRequests({
    requests: file.requests.slice(0, message.revision + 1),
  })
    .map(wordsOf)
    .toReversed()
  // After a video of the lamp, "and one of this" shows something else, and so may "a video of it and
  // one of the mug".
  const earlier = textSays('thisToo', own) || textSays('andOneOf', own) ? [] : before
  const later = file.requests.slice(message.revision + 1).map(wordsOf)
  const shown = nameShown(own)
  const outright = [...earlier.toReversed(), own, ...later].flatMap(
    (words) => namesIn(words).called ?? [],
  )
  const told =
    outright.at(-1) ??
    spoken(answered) ??
    shown ??
    spoken(nameOfFile(photo.name)) ??
    earlier.map(nameShown).find(Boolean) ??
    later.map((words) => namesIn(words).told).findLast(Boolean)
  const all = (outright.length > 0 ? [shown, ...outright] : [told]).filter(
    (each) => each !== undefined,
  )
  const product = described(told?.name ?? NO_NAME, nameInAddress(photo.url))
  // "My teapot Moss" is called "Moss", and is still a teapot.
  const kinds = [...all.map(({ words }) => kindOf({ name: words })), product.kind]
  return {
    request,
    key: photo.key,
    isNamed: told !== undefined,
    /** All names of the product, the newest last. */
    told: all,
    product: { ...product, kind: kinds.findLast((kind) => kind !== 'any') ?? product.kind },
  }
}

const spoken = (name: string | undefined) => (name ? { name, words: name } : undefined)

/**
 * The name that the newest request gives to the product on the photo: "It's called Winter Spice"
 */
export function nameForPhoto(file: TicketFile) {
  const { text } = latestRequest(file)
  const names = namesIn(text)
  const told = names.called ?? names.told
  const name = photographedProduct(file)?.product.name
  return told && name === capital(told.name) ? name : undefined
}

/** The messages of the open requests, including answers to the planner. */
export function messagesOfRequest(file: TicketFile) {
  const { messages } = withPhotoRoles(file, latestRequest(file).answers)
  const earlier = roundOf(file) - openRequests(file).length
  return messages.filter(({ revision }) => revision > earlier)
}

/** The product's photo that was sent with the request. It takes precedence over the shop's own. */
export function photoOfRequest(file: TicketFile) {
  const photo = productPhoto({ messages: messagesOfRequest(file) })
  return photo && (nameInAddress(photo.url) ?? undefined)
}

const logoAnswerIn = ({ answer }: Message) =>
  answer?.answers?.find(({ questionId }) => questionId === LOGO_QUESTION)

const wantsNoLogo = (message: Message) =>
  textSays('no', logoAnswerIn(message)?.text ?? '') || refusesLogo(message.text ?? '')

const asksForLogo = (message: Message) =>
  logoAnswerIn(message) !== undefined || pictureSent(message.text ?? '') === 'logo'

/** The path of the logo that was sent with the request. Null if the operator wants none. */
export function logoOfRequest(file: TicketFile, messages = messagesOfRequest(file)) {
  const refused = messages.findLastIndex(wantsNoLogo)
  // A logo that is sent after a refusal still counts.
  const since = messages.slice(refused + 1)
  const logo = since
    .flatMap(({ attachments }) => attachments)
    .findLast(({ role, kind }) => role === 'logo' && kind === 'image')
  if (logo) return new URL(logo.url).pathname
  const said = latestRequest(file).answers[LOGO_QUESTION]
  const isRefused =
    typeof said === 'string' ? textSays('no', said) : refused >= 0 && !since.some(asksForLogo)
  return isRefused ? null : undefined
}

/** The logo for new ads. One that was sent, or refused, earlier in the chat still counts. */
export const logoOfChat = (file: TicketFile) => logoOfRequest(file, file.messages)

/** The chat's product if the shop does not list it. There may be a photo of it, or only a name. */
export function unlistedProduct(file: TicketFile, shop: Shop): DescribedProduct | undefined {
  const shown = photographedProduct(file)?.product
  if (shown) return shown
  const name = nameInRequests(file)
  // The demo shop uses its ready material for an unknown product, unless the question for a photo
  // was answered.
  return name && (!shop.isStocked(null) || 'photo' in latestRequest(file).answers)
    ? described(name, null)
    : undefined
}

const described = (name: string, photo: string | null): DescribedProduct => ({
  name: capital(name),
  facts: [],
  kind: kindOf({ name }),
  price: '',
  photo,
})

/**
 * Words that say nothing about the product, such as those in the file names of cameras and phones.
 */
const NO_WORDS =
  /^(?:img|dsc[fn]?|pxl|photo|image|picture|pic|logo|screen ?shot|bildschirmfoto|whatsapp|signal|download|untitled|scan|file|upload|product|final|copy|new|edit(?:ed)?|crop(?:ped)?|white|transparent|background|bg|removebg|preview)$/i

/**
 * The product's name in the name of a file: "rowan-tote_final2.jpg" shows a Rowan tote, but
 * "IMG_2041.jpg" has none.
 */
export function nameOfFile(file: string) {
  const words = file
    .replace(/\.\w{2,5}$/, '')
    .split(/[^\p{L}’']+/u)
    .filter((word) => word.length > 2 && !NO_WORDS.test(word))
  return words.length > 0 && words.length <= 5 ? capital(words.join(' ').toLowerCase()) : undefined
}
