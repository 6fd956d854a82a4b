import { isSameMoney, sumsIn } from '@plivan/contract/money.ts'
import { inQuotes } from '@plivan/contract/reading/sentence.ts'
import type { MessageAttachment } from '@plivan/contract/records/message.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { cannotDraw, withoutThing } from '../../orders/cannot-draw.ts'
import { isColour } from '../../orders/colours.ts'
import { besidesExample, followsExample } from '../../orders/example-builds.ts'
import { COUNT_MAX, type Job } from '../../orders/job.ts'
import { KEEPS_COLOUR, limitsIn } from '../../orders/limits.ts'
import { ADVERTISES, priceSaidOf } from '../../orders/offer.ts'
import { SECONDS_MAX, SECONDS_MIN } from '../../orders/order.ts'
import { orderedWork } from '../../orders/ordered-work.ts'
import { calledOtherwise } from '../../orders/other-product.ts'
import { calledAt } from '../../orders/product-callings.ts'
import { productsNamed } from '../../orders/product-names.ts'
import { howToQuote, quotesIn } from '../../orders/quotes.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { readRequest } from '../../orders/read-request.ts'
import { kindOf } from '../../products/product-kind.ts'
import { stands } from '../../reading/same-words.ts'
import { DAY_NAMES } from '../../reading/take-days.ts'
import { secondsIn } from '../../words/seconds-in.ts'
import type { Shop } from '../shop.ts'
import { isGift, latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn, withoutNames } from './asked-in.ts'
import { isDelivered } from './finished.ts'
import { ordersNew } from './notes-on-results.ts'
import { offeredIn } from './offered-in.ts'
import { openingIn, ownWords } from './own-idea.ts'
import { LOGO_QUESTION, NO_LOGO_YET } from './photo-roles.ts'
import {
  logoOfRequest,
  nameAsked,
  photographed,
  photoOfRequest,
  SAYS_NO,
  sentWith,
} from './photographed.ts'
import { isOnPhoto, productIn } from './which-product.ts'
import { workFromItem } from './work-from-item.ts'

/** The words since the last plan that waited. Somebody has read what that one leaves out. */
export function wordsSincePlan(file: TicketFile) {
  const open = openRequests(file)
  const planned = open
    .slice(0, -1)
    .findLastIndex(({ id }) => file.plans.some(({ requestId }) => requestId === id))
  const before = open[planned]
  if (!before) return undefined
  const idea = ownIdea(file)
  return [
    ...open.slice(planned + 1).map(({ text }) => wordsOf(text, file)),
    ...(idea !== undefined && idea !== before.answers.idea ? [idea] : []),
  ]
}

/**
 * What somebody has asked for and will not get, with what comes instead, and the product that nobody has
 * named. The plan says it of the `newest` words, and does not start without a yes.
 */
export function leftOut(file: TicketFile, shop: Shop, newest?: string[]): string[] {
  const { jobs, isMore, isTooMany, wishes, prices, unread } = askedIn(file, shop)
  if (shop.isPast || isGift(file) || jobs.length === 0) return []
  const texts = ownTexts(file, shop)
  const all = texts.join('\n')
  const ordered = orderedWork(file, shop) ?? (file.referenceAsset?.recreate && workFromItem(file))
  const thing =
    texts.map(cannotDraw).findLast(Boolean) ?? (showsPerson(file) ? 'person' : undefined)
  const seconds = texts.map(secondsIn).findLast(Boolean) ?? SECONDS_MIN
  const possible = Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, seconds))
  // "We are five minutes from the station" asks for no length.
  const isAsked = [wishes, ...jobs.flatMap(({ each = [] }) => each)].some(
    (own) => own.seconds === possible,
  )
  const isVideo = jobs.some(({ media }) => media === 'video')
  const ofPictures = isVideo
    ? jobs.flatMap(({ media, each = [] }) => (media === 'image' ? each : []))
    : [wishes]
  // "20 seconds" may change a finished video beside a picture that was planned.
  const isNew = !isDelivered(file) || ordersNew(file, shop)
  const slug = productIn(file, shop)
  const isUnlisted = slug === null && photographed(file) !== undefined
  const hasPhoto = photoOfRequest(file) !== undefined || isUnlisted
  const toldOf = (some: string[], without = some.map(cannotDraw).findLast(Boolean)) => [
    ...(without ? [withoutThing(without, hasPhoto)] : []),
    ...limitsIn(some.join('\n'), {
      hasOwnWords: Boolean(wishes.lines?.length),
      // A price that only the chat has told can go.
      isVideo: isVideo && (slug ? Boolean(shop.product(slug)?.price) : !isUnlisted),
    }),
  ]
  const told = toldOf(texts, thing)
  // A photo of somebody may have come along.
  const toldNow = newest && latestRequest(file).attachmentIds.length === 0 ? toldOf(newest) : told
  const shown = photographed(file)
  const asked = ((shown?.isNamed ? shown.product.name : nameAsked(file)) ?? '').toLowerCase()
  const named = productsNamed(`of ${asked}`, shop.products)
  // Of "one of my scarf and one of the mug", the shop may list the mug alone.
  const isReplaced =
    (jobs.length > 1 || jobs[0]?.count !== 1) &&
    jobs.every(({ product }) => product !== null && !named.includes(product))
  const name = isReplaced ? '' : asked
  const { product, picture, idea } = latestRequest(file).answers
  const listed = shop.product(productIn(file, shop))
  // Beside a photo, these words may tell what is on it. Those of a later note do not.
  const isShown = shown && !nameAsked(file) && (!listed || listed.photo === shown.product.photo)
  const isTold =
    !isNew || (!isShown && (name !== '' || product !== undefined || listed !== undefined))
  const [, ...notes] = openRequests(file)
  const isNoName = (words: string) =>
    isTold ||
    // "With a teddy bear" asks for something beside it.
    new RegExp(String.raw`\bwith (?:an?|some) ${escaped(words)}`, 'i').test(all) ||
    notes.some(({ text }) => stands(words, text)) ||
    words.split(' ').length > NAME_WORDS_MAX ||
    words.search(DAY_NAMES) >= 0 ||
    /^\d for \d/.test(words) ||
    sumsIn(words).length > 0
  // "20% off" answers which offer an ad "with an offer" has.
  const isOffered = typeof idea === 'string' && ADVERTISES.test(idea)
  const isPriced = (sum: string) =>
    prices.some(({ price, oldPrice }) => isSameMoney(price, sum) || isSameMoney(oldPrice, sum))
  const others = otherProducts(file, shop)
  // "Write “Until Sunday”" answers a plan that could not follow "until Sunday".
  const quotedSince = quotesIn(texts.slice(1).join('\n'))
  const isNews = (words: string) => !newest || newest.some((text) => stands(words, text))
  const unheard = new Set(unread.filter((words) => isNoName(words) && isNews(words)))
  // "Can it be funny?" opens no film, and asks for something all the same.
  const [wished] = openingIn(file, shop) === undefined ? ownWords(file, shop, ['idea']) : []
  const unseen = [...unheard, ...unreadIn(picture, shop), ...unreadIn(wished, shop).filter(isNews)]
    .map((words) => besideName(words, name, all))
    .filter(
      (words) =>
        words &&
        !(thing && stands(thing, words)) &&
        !/\blogo\b/.test(words) &&
        !isNamedIn(told, words),
    )
    .filter((words) => !isOffered || words.includes(' ') || !ADVERTISES.test(words))
    .filter((words) => others.every((each) => !each.toLowerCase().includes(words)))
    .filter((words) => !quotedSince.some((quote) => stands(words, quote)))
    .filter((words) => !words.split(/ instead of | to /).every((sum) => isPriced(sum)))
  // A photo that came along shows "our new green mug". Beside written words, "white" may be theirs.
  const colours = photoOfRequest(file) && !wishes.lines?.length ? unseen.filter(isColour) : []
  const unfollowed = unseen.filter((words) => !colours.includes(words))
  const written = typeof picture === 'string' ? `${all}\n${picture}` : all
  return [
    ...pickedProduct(file, shop),
    ...others,
    ...(photoOfRequest(file) ? photosLeftOut(file, jobs, shop) : []),
    ...(hasOwnFilm(file) ? ['I cannot cut films together, so the plan leaves yours out.'] : []),
    ...(hasUnseen(file) ? ['I cannot go by links or videos, so the plan leaves yours out.'] : []),
    ...filesLeftOut(file),
    ...(colours.length > 0
      ? [ON_YOUR_PHOTO, ...toldNow.filter((each) => each !== KEEPS_COLOUR)]
      : toldNow),
    ...priceLeftOut(file, jobs, shop),
    ...(unfollowed.length > 0
      ? [`${withoutWords(unfollowed, written)} ${howToQuote(all)}`.trim()]
      : []),
    ...(isTooMany ? [`I make up to ${COUNT_MAX} at once. Ask for the others after these.`] : []),
    ...(isVideo && isAsked && seconds !== possible
      ? [`A video has ${SECONDS_MIN} to ${SECONDS_MAX} seconds, so you get ${possible}.`]
      : []),
    ...(isNew && ofPictures.some(({ seconds: length, music }) => length ?? music)
      ? ['A picture has no length and no music.']
      : []),
    ...(ordered && (isMore || (isVideo && (wishes.seconds ?? ordered.seconds) !== ordered.seconds))
      ? ['What is made, and how long it is, stays as it was ordered.']
      : []),
    ...(/\blogo\b/i.test(all) || wantsLogo(file) ? withoutLogo(file, shop, isVideo) : []),
  ]
}

/** "Yes", said when the logo is asked for, brings none along. */
function wantsLogo(file: TicketFile) {
  const answer = latestRequest(file).answers[LOGO_QUESTION]
  return typeof answer === 'string' && !SAYS_NO.test(answer)
}

const ON_YOUR_PHOTO = 'You will see the colour that is on your photo.'

/** "With the price" asks for one that the shop may not have told. */
function priceLeftOut(file: TicketFile, jobs: Job[], shop: Shop) {
  const { offer, prices } = askedIn(file, shop)
  const isKnown = ({ product }: Job) => {
    const slug = product ?? productIn(file, shop)
    return Boolean(priceSaidOf(prices, slug)?.price ?? shop.product(slug)?.price)
  }
  return offer.isPriceShown && !jobs.every(isKnown)
    ? ['I do not know the price. Write it here, such as “It costs $28”.']
    : []
}

/** Whoever says "You choose", or skips the question, learns what was chosen. */
function pickedProduct(file: TicketFile, shop: Shop) {
  const { isPicked, product } = latestRequest(file).answers
  const meant = productIn(file, shop)
  const isLeft = product === null ? shop.products.length > 1 : isPicked && meant === product
  const picked = isLeft ? shop.product(meant) : undefined
  const isNamed = !isPicked && askedIn(file, shop).jobs.some((job) => job.product !== null)
  return picked && !isNamed ? [`I chose the ${picked.name}. Name another product if you like.`] : []
}

/** Whoever asks for a winter course, and has one in autumn, learns which of them is taken. */
function otherProducts(file: TicketFile, shop: Shop) {
  const { jobs, unread } = askedIn(file, shop)
  const told = openRequests(file)
    .flatMap(({ text, createdAt }) =>
      calledOtherwise(wordsOf(text, file), calledAt(shop.products, createdAt), unread),
    )
    .filter(({ product }) => jobs.some((job) => job.product === product))
    .map(
      ({ asked, product }) =>
        `I found no “${asked}” in your shop, so I take the ${shop.product(product ?? null)?.name}.`,
    )
  return [...new Set(told)]
}

/** "Candle called winter spice" and "My candle. It's called winter spice" say no more than the name does. */
function besideName(words: string, name: string, text: string) {
  if (stands(words, name)) return ''
  const rest = words.replace(name, '').trim()
  const isCalled = rest !== words || /\bit(?:['’]?s| is) called\b/i.test(text)
  const isThing = isCalled && !rest.includes(' ') && kindOf({ name: rest }) !== 'any'
  return isThing ? '' : rest.replace(/(?:\S+ ){0,2}(?:called|named)$/, '').trim()
}

/** More words than these describe something, and are no name. */
const NAME_WORDS_MAX = 4

/** What an answer to the question for a photo says beside a product's name. "I have none" says nothing. */
const unreadIn = (answer: Json | undefined, { products }: Shop) =>
  typeof answer === 'string' && !SAYS_NO.test(answer)
    ? readRequest(answer, { products }).unread
    : []

/** Whether a sentence already speaks of it. Short words stand in any sentence. */
const isNamedIn = (told: string[], words: string) =>
  (words.match(/\p{L}{4,}/gu) ?? []).some((word) => told.join(' ').toLowerCase().includes(word))

const withoutWords = (unseen: string[], text: string) =>
  `I cannot follow ${inQuotes(unseen, text)}, so the plan leaves that out.`

function withoutLogo(file: TicketFile, { house }: Shop, isVideo: boolean) {
  if (!isVideo) return ['I put logos on videos only, so this comes without yours.']
  return house.logo || logoOfRequest(file) ? [] : [NO_LOGO_YET]
}

const wordsOf = (text: string, { labels }: TicketFile) => ownWordsIn(besidesExample(text, labels))

/** "Two minutes for yourself" was offered, and asks for no length. */
function ownIdea(file: TicketFile) {
  const { idea } = latestRequest(file).answers
  return typeof idea === 'string' && !offeredIn(file).includes(idea) ? idea : undefined
}

/** The operator's own words about what is made. A "Cat on a mat" may be what the shop sells. */
function ownTexts(file: TicketFile, { products }: Shop) {
  const called = photographed(file)?.told ?? []
  return [...openRequests(file).map(({ text }) => wordsOf(text, file)), ownIdea(file)]
    .filter((text) => typeof text === 'string')
    .map((text) => withoutNames(text, called))
    .map((text) => products.reduce((rest, { name }) => rest.replaceAll(name, 'it'), text))
}

/** One that the new film shall only follow is a reference. */
const hasOwnFilm = (file: TicketFile) =>
  sentWith(file).some(({ attachments }) =>
    attachments.some(({ kind, role }) => kind === 'video' && role !== 'reference'),
  )

/** The clip of an example came with it, and its story is known. */
const hasUnseen = (file: TicketFile) =>
  sentWith(file).some(({ attachments }) =>
    attachments.some(
      ({ kind, key, role }) =>
        kind === 'url' ||
        (kind === 'video' && key !== null && role === 'reference' && !followsExample(file.labels)),
    ),
  )

/** Songs and documents can come along, but nobody here opens them. */
function filesLeftOut(file: TicketFile) {
  const names = sentWith(file)
    .flatMap(({ attachments }) => attachments)
    .flatMap(({ kind, name }) => (kind === 'file' || kind === 'text' ? [`“${name}”`] : []))
  return names.length > 0
    ? [`I cannot use ${names.join(' and ')}, so the plan leaves that out.`]
    : []
}

function photosLeftOut(file: TicketFile, jobs: Job[], shop: Shop) {
  if (!jobs.some((job) => isOnPhoto(job, jobs, file, shop))) {
    return ['I cannot tell which product your photo shows, so the plan leaves it out.']
  }
  const counts = sentWith(file).map(({ attachments }) => attachments.filter(isToShow).length)
  // A newer photo takes the place of those before it.
  return (counts.findLast((count) => count > 0) ?? 0) > 1
    ? ['I can show one of your photos, so the plan leaves the others out.']
    : []
}

const isToShow = ({ kind, key, role }: MessageAttachment) =>
  kind === 'image' && key !== null && role !== 'logo' && role !== 'person'

const showsPerson = ({ messages }: TicketFile) =>
  messages.some(({ attachments }) => attachments.some(({ role }) => role === 'person'))
