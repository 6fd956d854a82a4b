import { isDeepStrictEqual } from 'node:util'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, inQuotes } from '@plivan/contract/reading/sentence.ts'
import { withNameQuoted } from '../tickets/life/new-name.ts'
import { alikeIn } from '../tickets/life/since-unlisted-product.ts'
import { othersWanted } from '../words/others-wanted.ts'
import { cannotDraw } from './cannot-draw.ts'
import { hasPrice } from './drawn-creative.ts'
import { hasOtherLetters, isOtherLanguage, limitsIn } from './limits.ts'
import { SECONDS_MIN } from './order.ts'
import { changes, type Present } from './present.ts'
import { callingsIn } from './product-callings.ts'
import { howToQuote, mayQuote, QUOTE_YOUR_WORDS, withoutQuotes } from './quotes.ts'
import { type Products, readNote } from './read-request.ts'
import { wishesInWords } from './wishes-in-words.ts'

/** Whether somebody wants something else, whatever that may be. A picture has no music that could be another. */
function wantsAnother(text: string, media?: Present['media']) {
  return [...othersWanted(text)].some((other) => other !== 'music' || media !== 'image')
}

const PRAISE =
  /\b(?:perfect|great|good|love|like|nice|lovely|wonderful|amazing|awesome|super|fine|beautiful|thanks|thank you|ok|okay)\b/i

/** "I like the one with the price" picks one, and changes none. */
const HAS_PRICE = /\b(?:the (?:one|version)|looks? \w+) with the price\b/i

/** What has a price keeps it, whatever the shop asks by now. */
const NEW_PRICE = /\b(?:new|right|current|latest|(?:change|update) the) price\b/i
const WHICH_PRICE =
  'Tell me the new price, such as “Change the price to $39”. Nothing changes yet, and it cost nothing.'

/** "Use version 1 again" and "v1 but brighter", but not "brighter than version 1" */
const VERSION = /(?<!\bthan )\b(?:version |v)(\d+)\b/
const BACK = anyPhrase(
  'back to, go back, undo, revert, restore, the original, old 1, first version, old version, original version, previous version, earlier version, version before'.split(
    ', ',
  ),
)
const ALL_STAY =
  'Every version stays: open it in its chat, and press “Use” beside the one that you want.'
const NONE_STAYS = 'Earlier versions do not come back here. Tell me what to change instead.'

const WHAT_CHANGES =
  'I can change the words and their place, the price, the length, the shape, the music, the light and the pace, or make another take.'

const ATTACH_YOUR_LOGO = 'Attach your logo to these words, and the video ends with it.'

const NEW_ONE = 'That would be a new one. Ask for it in the message box, without choosing this one.'
const NO_MARKS = `${QUOTE_YOUR_WORDS} Nothing changes yet, and it cost nothing.`
const NO_WORDS = `There are no words on it that I could change, and it cost nothing. ${QUOTE_YOUR_WORDS}`

/** Asks for quotation marks where somebody pays at once, and sees no plan that tells the words. */
export const whyUnquoted = (note: string) => (mayQuote(note) ? NO_MARKS : undefined)

/** "The text says Closer twice" and "The client says: Make it brighter", but not "Make sure it says Free returns" */
const TELLS_WHAT_IS =
  /(?<!\b(?:sure|so|so that) )\b(?:it|he|she|(?:the|this|my|our) \p{L}+(?: that| which)?)(?: (?:still|just|only|now|also))? says\b/iu

/** A product may be called in any letters. */
const withoutForeignNames = (note: string, products: Products) =>
  note.replace(new RegExp(callingsIn(products).pattern, 'giu'), (called) =>
    hasOtherLetters(called) ? 'it' : called,
  )

/** The number of the version that a note names, if it names one. */
export const versionNamed = (note: string) => VERSION.exec(plainWords(withoutQuotes(note)))?.[1]

/** A film shows a name, which a note may change without quotation marks. */
const onFilm = (note: string, present?: Present) =>
  present?.media === 'video' ? withNameQuoted(note, present.wishes.name) : note

/** Why the service cannot do what a note asks for, or undefined when it can. */
export function whyUndone(
  written: string,
  products: Products = [],
  present?: Present,
): string | undefined {
  if (!/\p{L}/u.test(written)) return undefined
  const note = onFilm(written, present)
  const own = withoutForeignNames(note, products)
  if (isOtherLanguage(withoutQuotes(own))) {
    return 'I understand English only, so nothing changes, and it cost nothing.'
  }
  const { others = [], isDraft } = present ?? {}
  const wayBack = isDraft ? NONE_STAYS : ALL_STAY
  const kept = `Nothing changes, and it cost nothing. ${wayBack}`
  // Any change would begin with the present version.
  const named = versionNamed(note)
  if (others.includes(Number(named))) return kept
  if (TELLS_WHAT_IS.test(withoutQuotes(note)) && mayQuote(note)) return NO_MARKS
  if (alikeIn(note, products)) return `${NEW_ONE} Nothing changes, and it cost nothing.`
  const thing = cannotDraw(note)
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(own, { isVideo: present?.media !== 'image' })
  if (limit) return `${limit} It cost nothing.`
  const before = beforeOf(present)
  const { wishes, newDiscount, isPriceShown, sure, ...read } = readNote(note, products, before)
  const isMissing = newDiscount !== undefined && present !== undefined
  const unread = isMissing ? [...read.unread, newDiscount] : read.unread
  const isBack = others.length > 0 && BACK.test(plainWords(note))
  const isAsking = newDiscount !== undefined || Object.keys(wishes).length > 0
  const lacksLogo = present?.media === 'video' && !isAsking && unread.includes('logo')
  const whatHelps = isBack
    ? wayBack
    : howToQuote(note) ||
      (isMissing ? QUOTE_YOUR_WORDS : lacksLogo ? ATTACH_YOUR_LOGO : WHAT_CHANGES)
  // "These are fire, just make the light warmer" surely asks for warmer light.
  const isSure =
    !isMissing && sure !== undefined && (isAsking || isPriceShown || wantsAnother(sure))
  if (unread.length > 0 && !isSure) return `${notFollowed(unread, note)} ${whatHelps}`
  if (isBack && !isAsking) return kept
  // Whoever wants to "use version 2 again" may have it in use, and wants no other take.
  if (named && others.length > 0 && !isAsking && !/\b(?:make|redo)\b/i.test(note)) return kept
  const isWordless = present?.media === 'image' && (wishes.lines ?? before.lines)?.length === 0
  if (isWordless && othersWanted(note).has('words')) return NO_WORDS
  const hasItsPrice = Boolean(before.price) || before.lines?.some(hasPrice)
  const isOnFilm = present?.media === 'video'
  if ((isOnFilm || hasItsPrice) && !isAsking && NEW_PRICE.test(note)) return WHICH_PRICE
  if (wantsAnother(note, present?.media)) return undefined
  const asksPrice = isPriceShown && !HAS_PRICE.test(note)
  if (asksPrice && hasItsPrice && !isAsking) {
    return `It shows the price already, and it cost nothing. ${WHAT_CHANGES}`
  }
  // A film has its own place for a price.
  const takesPrice = !present || (present.media === 'image' && present.isPriced && !hasItsPrice)
  if (asksPrice && takesPrice) return undefined
  if (isAsking && present && !changes(wishes, present)) {
    return `That changes nothing here (${wishesInWords(wishes)}), and it cost nothing. ${WHAT_CHANGES}`
  }
  const isUpright = (wishes.shape ?? before.shape) !== '16:9'
  if (present?.media === 'video' && wishes.place === 'middle' && isUpright) {
    return 'In the middle, the words would hide what the video shows. They can stand at the top or at the bottom. Nothing changes yet, and it cost nothing.'
  }
  if (isAsking) return undefined
  const start = PRAISE.test(note) ? 'Nothing changes' : 'I do not know what to change'
  return `${start}, and it cost nothing. ${whatHelps}`
}

const beforeOf = (present?: Present) => ({
  seconds: SECONDS_MIN,
  ...present?.wishes,
  ...present?.planned,
})

const notFollowed = (unread: readonly string[], note: string) =>
  `I cannot follow ${inQuotes(unread, note)}, so nothing changes, and it cost nothing.`

/** The same where a change is paid for before anybody could read what it leaves out. There, every word counts. */
export function whyNotSold(written: string, products: Products, present?: Present) {
  const note = onFilm(written, present)
  const { unread } = readNote(note, products, beforeOf(present))
  const why = whyUnquoted(written) ?? whyUndone(note, products, present)
  return why ?? (unread.length > 0 ? `${notFollowed(unread, note)} ${WHAT_CHANGES}` : undefined)
}

/** Each finished film has a button that only takes its music away. */
export function whyFree(note: string, products: Products, present?: Present) {
  const { unread, wishes } = readNote(note, products, beforeOf(present))
  const isOnlyMusic = unread.length === 0 && isDeepStrictEqual(wishes, { music: null })
  const isPlanned = Object.keys(present?.planned ?? {}).length > 0
  return isOnlyMusic && present?.media === 'video' && !isPlanned
    ? 'That costs nothing: open the video and press “Remove music”.'
    : undefined
}

/** What is left out of a note that can be done, if anything. */
export function leftOutOfNote(written: string, products: Products, present?: Present) {
  const note = onFilm(written, present)
  const { unread } = readNote(note, products, beforeOf(present))
  return unread.length > 0
    ? `I cannot follow ${inQuotes(unread, note)}, so I left that out.`
    : undefined
}

/** "Yes", "I hate it" and "Go" do not say what shall be made or changed. */
export function ordersNothing(text: string, products: Products) {
  const { isSaid, isPriceShown, wishes, unread, newDiscount } = readNote(text, products)
  const isAsking =
    isSaid ||
    (isPriceShown && !HAS_PRICE.test(text)) ||
    unread.length > 0 ||
    newDiscount !== undefined ||
    Object.keys(wishes).length > 0
  return !isAsking && !wantsAnother(text) && limitsIn(text).length === 0
}
