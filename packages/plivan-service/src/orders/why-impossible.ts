import { isDeepStrictEqual } from 'node:util'
import { inQuotes } from '@plivan/contract/reading/sentence.ts'
import { wantsSameForUnlisted } from '../tickets/life/start-at-unlisted-product.ts'
import { limitsNamed } from '../words/limits.ts'
import { splitOffName } from '../words/naming/split-off-name.ts'
import { partsToReplace } from '../words/parts-to-replace.ts'
import { textSays, versionNamed } from '../words/sayings.ts'
import { means, sensesIn } from '../words/senses.ts'
import { wouldChange, type CurrentResult } from './current-result.ts'
import { isOtherLanguage, limitsIn } from './limits.ts'
import { hasPrice } from './offer.ts'
import { SECONDS_MIN } from './order.ts'
import { withoutProducts } from './product-names.ts'
import { howToQuote, mayQuote, QUOTE_YOUR_WORDS, withoutQuotes } from './quotes.ts'
import { type Products, readNote } from './read-request.ts'
import { wishesInWords } from './wishes-in-words.ts'

const WHICH_PRICE =
  'Tell me the new price, such as “Change the price to $39”. Nothing changes yet, and it cost nothing.'
const ALL_STAY =
  'Every version stays: open it in its chat, and press “Use” beside the one that you want.'
const NONE_STAYS = 'Earlier versions do not come back here. Tell me what to change instead.'
const WHAT_CHANGES =
  'I can change the words and their place, the price, the length, the shape, the music, the light and the pace, or make another take.'
const ATTACH_YOUR_LOGO = 'Attach your logo to these words, and the video ends with it.'
const NEW_ONE =
  'That would be a new one. Ask for it in the message box, without choosing this one. Nothing changes, and it cost nothing.'
const NO_MARKS = `${QUOTE_YOUR_WORDS} Nothing changes yet, and it cost nothing.`
const NO_WORDS = `There are no words on it that I could change, and it cost nothing. ${QUOTE_YOUR_WORDS}`
const HIDDEN =
  'In the middle, the words would hide what the video shows. They can stand at the top or at the bottom. Nothing changes yet, and it cost nothing.'

type Heard = ReturnType<typeof hear>

/** Reads a note and the result that it is about, for all the functions below. */
function hear(written: string, products: Products, present?: CurrentResult) {
  const { media, wishes: made, planned, others = [], isDraft } = present ?? {}
  // Only films end with a name. A new name may contain any words, so the note is read without it.
  const name = media === 'image' ? undefined : (planned?.name ?? made?.name)
  const before = { seconds: SECONDS_MIN, ...made, ...planned, name }
  const note = name ? splitOffName(written).note : written
  const { newDiscount, ...read } = readNote(written, products, before)
  // "Use version 2 again" wants an earlier version back, not a new take.
  const isBack = textSays('back', note) || (versionNamed(note) && !textSays('makes', note))
  return {
    ...read,
    note,
    products,
    present,
    media,
    before,
    newDiscount,
    others,
    wayBack: isDraft ? NONE_STAYS : ALL_STAY,
    isBack: others.length > 0 && Boolean(isBack),
    /** A discount that the result does not show yet. */
    missing: present && newDiscount,
    hasWishes: newDiscount !== undefined || Object.keys(read.wishes).length > 0,
    asksPrice: read.isPriceShown && !textSays('pricedOne', note),
  }
}

/**
 * Whether a note asks for another version of something without saying which. A picture has no music
 * to replace.
 */
const wantsAnother = (text: string, media?: CurrentResult['media']) =>
  [...partsToReplace(text)].some((other) => other !== 'music' || media !== 'image')

/** The reason why the service cannot follow a note, or undefined if it can. */
export const whyImpossible = (written: string, products: Products = [], present?: CurrentResult) =>
  whyNot(hear(written, products, present))

const whyNot = (heard: Heard) =>
  /\p{L}/u.test(heard.note)
    ? (whyNever(heard) ?? whyUnclear(heard) ?? whyNothing(heard))
    : undefined

/** Refuses requests that are never possible, whatever else the note says. */
function whyNever({ note, products, media, others, wayBack }: Heard) {
  const own = withoutProducts(note, products)
  if (isOtherLanguage(withoutQuotes(own))) {
    return 'I understand English only, so nothing changes, and it cost nothing.'
  }
  // A change always starts from the present version, not from one that the note names.
  if (others.includes(Number(versionNamed(note)))) return keptAs(wayBack)
  if (mayQuote(note) && textSays('tellsWhatIs', note)) return NO_MARKS
  if (wantsSameForUnlisted(note, products)) return NEW_ONE
  const thing = limitsNamed(own).seen
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(own, { isVideo: media !== 'image' })
  return limit && `${limit} It cost nothing.`
}

const keptAs = (wayBack: string) => `Nothing changes, and it cost nothing. ${wayBack}`

const notFollowed = (unread: readonly string[], note: string) =>
  `I cannot follow ${inQuotes(unread, note)}, so nothing changes, and it cost nothing.`

/** Unread words do not matter if the rest is sure: "These are fire, just make the light warmer". */
function whyUnclear(heard: Heard) {
  const { note, unread, missing, sure, hasWishes, isPriceShown } = heard
  const isSure = sure !== undefined && !missing && (hasWishes || isPriceShown || wantsAnother(sure))
  const left = [...unread, ...(missing ? [missing] : [])]
  return left.length > 0 && !isSure ? `${notFollowed(left, note)} ${whatHelps(heard)}` : undefined
}

function whatHelps({ note, unread, media, missing, hasWishes, isBack, wayBack }: Heard) {
  if (isBack) return wayBack
  const lacksLogo = media === 'video' && !hasWishes && unread.includes('logo')
  const other = lacksLogo ? ATTACH_YOUR_LOGO : WHAT_CHANGES
  return howToQuote(note) || (missing ? QUOTE_YOUR_WORDS : other)
}

/** Refuses a note that is understood but would change nothing. */
function whyNothing(heard: Heard) {
  const { note, media, before, wishes, hasWishes, asksPrice, present } = heard
  if (heard.isBack && !hasWishes) return keptAs(heard.wayBack)
  const isWordless = media === 'image' && (wishes.lines ?? before.lines)?.length === 0
  if (isWordless && partsToReplace(note).has('words')) return NO_WORDS
  const hasItsPrice = Boolean(before.price) || before.lines?.some(hasPrice)
  const isPriced = media === 'video' || hasItsPrice
  if (isPriced && !hasWishes && textSays('newPrice', note)) return WHICH_PRICE
  if (wantsAnother(note, media)) return undefined
  if (asksPrice && hasItsPrice && !hasWishes) {
    return `It shows the price already, and it cost nothing. ${WHAT_CHANGES}`
  }
  // A price can only be added to a picture, because a film always ends with it.
  if (asksPrice && (!present || (present.isPriced && !isPriced))) return undefined
  if (!hasWishes) {
    const start = wantsChange(note) ? 'I do not know what to change' : 'Nothing changes'
    return `${start}, and it cost nothing. ${whatHelps(heard)}`
  }
  if (present && !wouldChange(wishes, present)) {
    return `That changes nothing here (${wishesInWords(wishes)}), and it cost nothing. ${WHAT_CHANGES}`
  }
  const isUpright = (wishes.shape ?? before.shape) !== '16:9'
  return media === 'video' && wishes.place === 'middle' && isUpright ? HIDDEN : undefined
}

/** "It's not what I expected" asks for a change, unlike "we sold ten lamps with it". */
const wantsChange = (note: string) =>
  sensesIn(note, []).some((sense) =>
    means(sense, 'make', 'change', 'want', 'must', 'refuse', 'isNot', 'missed', 'bad', 'dislike'),
  )

/**
 * Asks for quotation marks if the operator pays immediately, without a plan that shows the words
 * first.
 */
export const whyUnquoted = (note: string) => (mayQuote(note) ? NO_MARKS : undefined)

/**
 * Like `whyImpossible`, for a change that is paid for immediately. Every word must be understood,
 * because the operator could not see beforehand what is left out.
 */
export function whyNoPaidChange(written: string, products: Products, present?: CurrentResult) {
  const heard = hear(written, products, present)
  const { note, unread } = heard
  return (
    whyUnquoted(written) ??
    whyNot(heard) ??
    (unread.length > 0 ? `${notFollowed(unread, note)} ${WHAT_CHANGES}` : undefined)
  )
}

/** Points to the free button of a finished film if a note only asks to remove the music. */
export function whyFree(note: string, products: Products, present?: CurrentResult) {
  const { unread, wishes, media } = hear(note, products, present)
  const isOnlyMusic = unread.length === 0 && isDeepStrictEqual(wishes, { music: null })
  const isPlanned = Object.keys(present?.planned ?? {}).length > 0
  return isOnlyMusic && media === 'video' && !isPlanned
    ? 'That costs nothing: open the video and press “Remove music”.'
    : undefined
}

/** Says which words of a note were left out, if any. */
export function leftOutOfNote(written: string, products: Products, present?: CurrentResult) {
  const { note, unread } = hear(written, products, present)
  return unread.length > 0
    ? `I cannot follow ${inQuotes(unread, note)}, so I left that out.`
    : undefined
}

/** "Yes", "I hate it" and "Go" do not say what to make or change. */
export function ordersNothing(text: string, products: Products, isVideo = true) {
  const { isSaid, asksPrice, hasWishes, unread } = hear(text, products)
  const isAsking = isSaid || asksPrice || hasWishes || unread.length > 0
  return !isAsking && !wantsAnother(text) && limitsIn(text, { isVideo }).length === 0
}
