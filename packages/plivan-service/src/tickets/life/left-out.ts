import { inQuotes } from '@plivan/contract/reading/sentence.ts'
import type { Json } from '@plivan/contract/records/shared.ts'
import { withoutExample } from '../../orders/example-builds.ts'
import { COUNT_MAX, type Job } from '../../orders/job.ts'
import { KEEPS_COLOUR, limitsIn } from '../../orders/limits.ts'
import { headlineOf, priceSaidOf } from '../../orders/offer.ts'
import { SECONDS_MAX, SECONDS_MIN } from '../../orders/order.ts'
import { misnamedProducts } from '../../orders/other-product.ts'
import { withNamesAt } from '../../orders/product-callings.ts'
import { productsNamed, withoutProducts } from '../../orders/product-names.ts'
import { howToQuote, QUOTE_YOUR_WORDS, quotesIn } from '../../orders/quotes.ts'
import { ownWordsIn } from '../../orders/read-brief.ts'
import { readRequest } from '../../orders/read-request.ts'
import { openWizardOrder, wizardOrder } from '../../orders/wizard-order.ts'
import { containsWords } from '../../reading/same-words.ts'
import { limitsNamed } from '../../words/limits.ts'
import { refusesLogo } from '../../words/refusals.ts'
import { textSays } from '../../words/sayings.ts'
import { secondsIn } from '../../words/seconds-in.ts'
import type { Shop } from '../shop.ts'
import { isGift, latestRequest, openRequests, type TicketFile } from '../ticket-file.ts'
import { askedIn } from './asked-in.ts'
import { filesLeftOut } from './files-left-out.ts'
import { isDelivered } from './finished.ts'
import { ordersNew } from './notes-on-results.ts'
import { offeredOptions } from './offered-options.ts'
import { openingIn, ownWords } from './own-idea.ts'
import { LOGO_QUESTION, NO_LOGO_YET } from './photo-roles.ts'
import {
  logoOfChat,
  logoOfRequest,
  nameInRequests,
  photographedProduct,
  photoOfRequest,
} from './photographed-product.ts'
import { productInWords } from './plan-words.ts'
import { isThisUnseen, productIn } from './which-product.ts'
import { workFromItem } from './work-from-item.ts'

/**
 * The operator's words since the last waiting plan, which has already said what it leaves out.
 * Undefined without such a plan.
 */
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
 * Lists what the operator asked for and will not get, what they get instead, and which product was
 * chosen for them. With `newest`, it skips words that the last plan has already mentioned. A plan
 * that leaves something out does not start without approval.
 */
export function leftOut(file: TicketFile, shop: Shop, newest?: string[]): string[] {
  const { jobs, isTooMany } = askedIn(file, shop)
  if (shop.isPast || isGift(file) || jobs.length === 0) return []
  const texts = ownTexts(file, shop)
  const unfollowed = unfollowedIn(texts, file, shop, newest)
  // A photo may show "our new green mug". If the ad has words, "white" may describe them.
  const isOfPhoto = photoOfRequest(file) && !askedIn(file, shop).wishes.lines?.length
  const others = unfollowed.filter((words) => !isOfPhoto || !isColour(words))
  const hasColour = others.length < unfollowed.length
  // The newest request may include a photo of a person.
  const isNewest = newest && latestRequest(file).attachmentIds.length === 0
  const limits = limitsOf(isNewest ? newest : texts, file, shop)
  const { picture } = latestRequest(file).answers
  const written = [...texts, typeof picture === 'string' ? picture : ''].join('\n')
  return [
    ...pickedProduct(file, shop),
    ...otherProducts(file, shop),
    ...filesLeftOut(file, shop),
    ...(isThisUnseen(file, shop) ? ['I do not know what you mean by “this”.'] : []),
    ...(hasColour ? ['You will see the colour that is in your photo.'] : []),
    ...limits.filter((told) => !hasColour || told !== KEEPS_COLOUR),
    ...priceLeftOut(file, jobs, shop),
    ...offerLeftOut(file, shop),
    ...(others.length > 0
      ? [
          `I cannot follow ${inQuotes(others, written)}, so the plan leaves that out. ${howToQuote(written)}`.trim(),
        ]
      : []),
    ...newsLeftOut(written, file, shop),
    ...(isTooMany ? [`I make up to ${COUNT_MAX} at once. Ask for the others after these.`] : []),
    ...lengthLeftOut(texts, file, shop),
    ...logoLeftOut(written, file, shop),
  ]
}

/** "My sister opens a café, can I get a picture for that?" may expect the service to find words. */
const newsLeftOut = (written: string, file: TicketFile, shop: Shop) =>
  textSays('filmForThat', written) &&
  quotesIn(written).length === 0 &&
  !photographedProduct(file) &&
  askedIn(file, shop).jobs.every(({ product }) => product === null)
    ? [QUOTE_YOUR_WORDS]
    : []

/** Says what cannot be made, and what the operator gets instead. */
function limitsOf(texts: string[], file: TicketFile, shop: Shop) {
  const { jobs, wishes } = askedIn(file, shop)
  const slug = productIn(file, shop)
  const isUnlisted = slug === null && photographedProduct(file) !== undefined
  const showsPerson = sentRoles(file).includes('person')
  const thing =
    texts.map((text) => limitsNamed(text).seen).findLast(Boolean) ??
    (showsPerson ? 'person' : undefined)
  return [
    ...(thing
      ? [
          photoOfRequest(file) || isUnlisted
            ? `I cannot add the ${thing}. You will see what is in your photo.`
            : `I cannot add the ${thing}, so you will see the product alone. A photo with the ${thing} in it would do.`,
        ]
      : []),
    ...limitsIn(texts.join('\n'), {
      hasOwnWords: Boolean(wishes.lines?.length),
      // Videos always end with the price that the shop lists. One that was only given in the chat
      // can be removed.
      isVideo:
        jobs.some(({ media }) => media === 'video') &&
        (slug ? Boolean(shop.product(slug)?.price) : !isUnlisted),
    }),
  ]
}

/** "Green" and "sage green" may describe what is on a photo. */
const isColour = (words: string) => limitsNamed(`in ${words}`).colour !== undefined

const sentRoles = ({ messages }: TicketFile) =>
  messages.flatMap(({ attachments }) => attachments.map(({ role }) => role))

/**
 * The words that were not understood, except names of the product and limits that are mentioned
 * anyway.
 */
function unfollowedIn(texts: string[], file: TicketFile, shop: Shop, newest?: string[]) {
  const { unread } = askedIn(file, shop)
  const { picture } = latestRequest(file).answers
  // The wizard's order names its product, so its notes need not.
  const isOrder = openWizardOrder(file, shop) !== undefined
  const name = isOrder ? '' : nameSaid(file, shop)
  const isNews = (words: string) => !newest || newest.some((text) => containsWords(words, text))
  const mayBeName = !isOrder && !isNameKnown(file, shop, name)
  const [, ...notes] = openRequests(file)
  const isNoName = (words: string) =>
    !mayBeName ||
    words.split(' ').length > NAME_WORDS_MAX ||
    // "With a teddy bear" asks for something in addition to the product.
    texts.some((text) => text.toLowerCase().includes(`with a ${words}`)) ||
    notes.some(({ text }) => containsWords(words, text))
  // "Can it be funny?" is not an opening for a film, but still a wish.
  const [wished] = openingIn(file, shop) === undefined ? ownWords(file, shop, ['idea']) : []
  const told = [...texts.flatMap((text) => Object.values(limitsNamed(text))), 'logo']
  // "Write “Until Sunday”" answers a plan that could not follow "until Sunday".
  const quotedSince = texts.slice(1).flatMap(quotesIn)
  const all = new Set([
    ...unread.filter((words) => isNoName(words) && isNews(words)),
    ...unreadIn(picture, shop),
    ...unreadIn(wished, shop).filter(isNews),
  ])
  return [...all].filter(
    (words) =>
      !containsWords(words, name) &&
      !told.some((limit) => containsWords(limit, words)) &&
      !quotedSince.some((quote) => containsWords(words, quote)),
  )
}

/** The chat's name for its product. Empty if all ads show other products, which the shop lists. */
function nameSaid(file: TicketFile, shop: Shop) {
  const { jobs } = askedIn(file, shop)
  const shown = photographedProduct(file)
  // "The lamp being switched on" names the lamp, and asks for more.
  if (!shown && jobs.every(({ product }) => product !== null)) return ''
  const asked = ((shown?.isNamed ? shown.product.name : nameInRequests(file)) ?? '').toLowerCase()
  const named = productsNamed(`of ${asked}`, shop.products)
  // In "one of my scarf and one of the mug", the shop may list only the mug.
  const isReplaced =
    (jobs.length > 1 || jobs[0]?.count !== 1) &&
    jobs.every(({ product }) => product !== null && !named.includes(product))
  return isReplaced ? '' : asked
}

/** Whether the product's name is known. If not, unread words may say what a photo shows. */
function isNameKnown(file: TicketFile, shop: Shop, name: string) {
  const shown = photographedProduct(file)
  const listed = shop.product(productIn(file, shop))
  const isShown =
    shown && !nameInRequests(file) && (!listed || listed.photo === shown.product.photo)
  const isTold = name !== '' || latestRequest(file).answers.product !== undefined || listed
  return !isNewWork(file, shop) || Boolean(!isShown && isTold)
}

/** "20 seconds" may change a finished video and not the planned picture beside it. */
const isNewWork = (file: TicketFile, shop: Shop) => !isDelivered(file) || ordersNew(file, shop)

function lengthLeftOut(texts: string[], file: TicketFile, shop: Shop) {
  const { jobs, isMore, wishes } = askedIn(file, shop)
  const ordered =
    wizardOrder(file, shop) ?? (file.referenceAsset?.recreate ? workFromItem(file) : undefined)
  const isVideo = jobs.some(({ media }) => media === 'video')
  const seconds = texts.map(secondsIn).findLast(Boolean) ?? SECONDS_MIN
  const possible = Math.min(SECONDS_MAX, Math.max(SECONDS_MIN, seconds))
  // "We are five minutes from the station" asks for no length.
  const isAsked = [wishes, ...jobs.flatMap(({ each = [] }) => each)].some(
    (own) => own.seconds === possible,
  )
  const ofPictures = isVideo
    ? jobs.flatMap(({ media, each = [] }) => (media === 'image' ? each : []))
    : [wishes]
  const isOther = isMore || (isVideo && (wishes.seconds ?? ordered?.seconds) !== ordered?.seconds)
  return [
    ...(isVideo && isAsked && seconds !== possible
      ? [`A video can be ${SECONDS_MIN} to ${SECONDS_MAX} seconds long, so you get ${possible}.`]
      : []),
    ...(isNewWork(file, shop) && ofPictures.some((own) => own.seconds ?? own.music)
      ? ['A picture has no length and no music.']
      : []),
    ...(ordered && isOther ? ['What is made, and how long it is, stays as it was ordered.'] : []),
  ]
}

function logoLeftOut(written: string, file: TicketFile, shop: Shop) {
  // An operator who answers "Yes" to the question about the logo has not attached one.
  const answer = latestRequest(file).answers[LOGO_QUESTION]
  const isWanted = typeof answer === 'string' && !textSays('no', answer)
  if (!isWanted && (!containsWords('logo', written) || refusesLogo(written))) return []
  if (askedIn(file, shop).jobs.every(({ media }) => media === 'image'))
    return ['I put logos on videos only, so this comes without yours.']
  const logo = isNewWork(file, shop) ? logoOfChat(file) : logoOfRequest(file)
  return shop.house.logo || logo ? [] : [NO_LOGO_YET]
}

/** "With the price" asks for a price that the shop may not have given. */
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

/** "For Easter, without text" cannot work, because only words mention a day or a sale. */
function offerLeftOut(file: TicketFile, shop: Shop) {
  const { offer, wishes } = askedIn(file, shop)
  const told = headlineOf(offer)
  return told && wishes.lines?.length === 0 ? [`Without words, it cannot say “${told}”.`] : []
}

/** Tells an operator who said "You choose", or skipped the question, which product was chosen. */
function pickedProduct(file: TicketFile, shop: Shop) {
  const { isPicked, product } = latestRequest(file).answers
  const meant = productIn(file, shop)
  const isLeft = product === null ? shop.products.length > 1 : isPicked && meant === product
  const picked = isLeft ? shop.product(meant) : undefined
  const isNamed = !isPicked && askedIn(file, shop).jobs.some((job) => job.product !== null)
  return picked && !isNamed
    ? [`I chose ${productInWords(picked)}. Name another product if you like.`]
    : []
}

/** Tells an operator who asks for a winter course, but has one in autumn, which product is used. */
function otherProducts(file: TicketFile, shop: Shop) {
  const { jobs, unread } = askedIn(file, shop)
  const told = openRequests(file)
    .flatMap(({ text, createdAt }) =>
      misnamedProducts(wordsOf(text, file), withNamesAt(shop.products, createdAt), unread),
    )
    .filter(({ product }) => jobs.some((job) => job.product === product))
    .map(
      ({ asked, product }) =>
        `I found no “${asked}” in your shop, so I take ${productInWords(shop.product(product ?? null))}.`,
    )
  return [...new Set(told)]
}

/** More words than this are a description and not a name. */
const NAME_WORDS_MAX = 4

/** The words of an answer that do not name a product. Empty for "I have none". */
const unreadIn = (answer: Json | undefined, { products }: Shop) =>
  typeof answer === 'string' && !textSays('no', answer)
    ? readRequest(answer, { products }).unread
    : []

const wordsOf = (text: string, { labels }: TicketFile) => ownWordsIn(withoutExample(text, labels))

/** The operator's own idea. "Two minutes for yourself" was offered, and asks for no length. */
function ownIdea(file: TicketFile) {
  const { idea } = latestRequest(file).answers
  return typeof idea === 'string' && !offeredOptions(file).includes(idea) ? idea : undefined
}

/** The operator's own words, without names of products: the shop may sell a "Cat on a mat". */
function ownTexts(file: TicketFile, { products }: Shop) {
  const told = photographedProduct(file)?.told ?? []
  return [...openRequests(file).map(({ text }) => wordsOf(text, file)), ownIdea(file)]
    .filter((text) => typeof text === 'string')
    .map((text) => told.reduce((rest, { words }) => rest.replaceAll(words, 'it'), text))
    .map((text) => withoutProducts(text, products))
}
