import type { Message } from '@plivan/contract/records/message.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { nameInAddress } from '../../media/public-files.ts'
import { besidesExample } from '../../orders/example-builds.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { kindOf } from '../../products/product-kind.ts'
import { capital } from '../../words/naming/name-apart.ts'
import { namesIn } from '../../words/naming/names-in.ts'
import { textSays } from '../../words/sayings.ts'
import type { Described, Shop } from '../shop.ts'
import { latestRequest, openRequests, roundOf, type TicketFile } from '../ticket-file.ts'
import { LOGO_QUESTION, productPhoto, withPhotoRoles } from './photo-roles.ts'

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

/** What an answer calls a product. "Surprise me" and "Add our logo" call none. */
function nameTold(answer: Json | undefined) {
  if (typeof answer !== 'string') return undefined
  const { called, first } = namesIn(answer)
  const told = called ?? first
  return told && capital(told.name)
}

/** What a request calls the thing that it orders something of. The shop may not list it. */
function nameOrdered(request: string) {
  const { called, ordered } = namesIn(request)
  const told = called ?? ordered
  return told && capital(told.name)
}

/** What the operator's own words call a product, newest first. */
export function nameAsked({ requests, labels }: Pick<TicketFile, 'requests' | 'labels'>) {
  const { name, product, picture } = requests.at(-1)?.answers ?? {}
  return (
    (typeof name === 'string' && name ? name : undefined) ??
    nameTold(product) ??
    requests.map(({ text }) => nameOrdered(besidesExample(text, labels))).findLast(Boolean) ??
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
  const { shown } = namesIn(own)
  const outright = [...earlier.toReversed(), own, ...later].flatMap(
    (words) => namesIn(words).called ?? [],
  )
  const told =
    outright.at(-1) ??
    spoken(answered) ??
    shown ??
    spoken(nameOfFile(photo.name)) ??
    earlier.map((words) => namesIn(words).shown).find(Boolean) ??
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
  const names = namesIn(text)
  const told = names.called ?? names.told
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

const wantsNoLogo = ({ answer }: Message) =>
  answer?.answers?.some(
    ({ questionId, text }) => questionId === LOGO_QUESTION && textSays('no', text ?? ''),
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
  return typeof said === 'string' && textSays('no', said) ? null : undefined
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
