import { isDeepStrictEqual } from 'node:util'
import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, inQuotes } from '@plivan/contract/reading/sentence.ts'
import { z } from 'zod'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { withNameQuoted } from '../tickets/life/new-name.ts'
import { alikeIn } from '../tickets/life/since-unlisted-product.ts'
import { cannotDraw } from './cannot-draw.ts'
import { hasPrice, nearestShape } from './drawn-creative.ts'
import { hasOtherLetters, isOtherLanguage, limitsIn } from './limits.ts'
import { type Wishes, WishesSchema } from './order.ts'
import { callingsIn } from './product-callings.ts'
import { productsNamed } from './product-names.ts'
import { howToQuote, mayQuote, QUOTE_YOUR_WORDS, withoutQuotes } from './quotes.ts'
import { type Products, readNote } from './read-request.ts'
import {
  BAD_TAKE,
  type Before,
  OTHER_MUSIC,
  OTHER_PLACE,
  OTHER_WORDS,
  SECONDS_MIN,
} from './read-wishes.ts'
import { wishesInWords } from './wishes-in-words.ts'

const OTHERS =
  "another, again, different, something else, other, new, retry, redo, fresh, don't like, do not like, not quite, not right, not good, not this, better, 1 more, once more, start over, surprise me"
/**
 * Words that ask for something else, whatever that may be. "A New Year version" does, and neither does "Happy New
 * Year" nor "15 seconds would be better".
 */
const ANOTHER = new RegExp(
  String.raw`(?<!\b(?:happy|would be|would look) )${anyPhrase(OTHERS.split(', ')).source}`,
  'u',
)
/** A picture has no music that could be another. */
const wantsAnother = (text: string, media?: Present['media']) =>
  [ANOTHER, BAD_TAKE, OTHER_PLACE, ...(media === 'image' ? [] : [OTHER_MUSIC])].some((words) =>
    words.test(plainWords(text)),
  )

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

/** A result before somebody asks for a change, as far as it is known. */
export const PresentSchema = z.object({
  media: z.enum(['video', 'image']),
  /** What it has already of all that can be asked for. */
  wishes: WishesSchema,
  /** The shape in which a change of it is drawn. An imported one may have any. */
  nearestShape: WishesSchema.shape.shape,
  /** What a plan that waits would change. */
  planned: WishesSchema.optional(),
  /** Whether anybody knows what its product costs. */
  isPriced: z.boolean().optional(),
  /** The numbers of its other versions. */
  others: z.array(z.number()).optional(),
  /** Whether it only leads to a result. The Library has no versions of it. */
  isDraft: z.boolean().optional(),
})
export type Present = z.infer<typeof PresentSchema>

interface Seen {
  media: Present['media']
  /** Such as "9:16". */
  ratio?: string | null | undefined
  width?: number | null | undefined
  height?: number | null | undefined
  seconds?: number | null | undefined
  hasMusic?: boolean | undefined
  /** Where its file is, which tells what stands on it. */
  url?: string | null | undefined
  others?: number[]
  isPriced?: boolean
}

/** A result as its file shows it, and as somebody has wished it before. */
export function presentOf(
  { media, ratio, width, height, seconds, hasMusic, url, others, isPriced }: Seen,
  wishes?: Wishes,
): Present {
  const shape = WishesSchema.shape.shape.safeParse(ratio).data
  return {
    media,
    ...(others && { others }),
    ...(isPriced && { isPriced }),
    ...(width && height && { nearestShape: nearestShape(width, height) }),
    wishes: {
      ...(url && writtenAt(url)),
      ...wishes,
      ...(shape && { shape }),
      ...(seconds && { seconds }),
      ...(hasMusic === false && { music: null }),
    },
  }
}

function writtenAt(url: string): Wishes {
  const drawn = drawnFrom(nameInAddress(url))
  if (!drawn) return {}
  const { lines, call: ending, name, price, shop } = drawn.words
  const isBeside = drawn.shape === '16:9' || !drawn.photo
  const usual = isBeside ? 'middle' : drawn.part === 'picture' ? 'top' : undefined
  const { place = usual } = drawn.words
  return {
    ...(place && { place }),
    lines,
    ending,
    name,
    price,
    shop,
    ...(drawn.music && { music: drawn.music }),
  }
}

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
  const { wishes, newDiscount, isPriceShown, ...read } = readNote(note, products, before)
  const isMissing = newDiscount !== undefined && present !== undefined
  const unread = isMissing ? [...read.unread, newDiscount] : read.unread
  const isBack = others.length > 0 && BACK.test(plainWords(note))
  const isAsking = newDiscount !== undefined || Object.keys(wishes).length > 0
  const lacksLogo = present?.media === 'video' && !isAsking && unread.includes('logo')
  const whatHelps = isBack
    ? wayBack
    : howToQuote(note) ||
      (isMissing ? QUOTE_YOUR_WORDS : lacksLogo ? ATTACH_YOUR_LOGO : WHAT_CHANGES)
  if (unread.length > 0) {
    const sure = isMissing ? undefined : sureIn(note, products, before)
    return sure ? whyUndone(sure, products, present) : `${notFollowed(unread, note)} ${whatHelps}`
  }
  // Whoever wants to "use version 2 again" may have it in use, and wants no other take.
  if (named && others.length > 0 && !isAsking && !/\b(?:make|redo)\b/i.test(note)) return kept
  const isWordless = present?.media === 'image' && (wishes.lines ?? before.lines)?.length === 0
  if (isWordless && OTHER_WORDS.test(plainWords(withoutQuotes(note)))) return NO_WORDS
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

/** Here a note may begin to speak of something else. "The strap is too short" asks for no longer film. */
const CLAUSE =
  /(?<=[.,;:!?]\s|\n| [-–—] )|\s(?=(?:and|but|so|because|cos|cause|since|though|like)\b|(?:(?:just|please|pls|now) )?(?:make (?:it|them|this|the)|put|add)\b|(?:can|could) (?:you|u|we)\b|(?<!\b(?:name|title|headline|numbers) )(?:is|are|looks?) (?:\w+ ){0,2}too\b(?! (?:long|short)\b))/i
/**
 * Such words turn what is asked beside them, or say where it holds: "brighter, except the lid", "slower, at the end",
 * "The writing goes so quickly. A little longer please", or take it back: "Brighter. Actually, forget it"
 */
const TURNS =
  /\b(?:except|only|no|writing|text|words|letters|forget|ignore|scrap|leave|kidding)\b|^\W*(?:(?:and|but|just|so|please|maybe|then) )*(?:if|unless|until|till|when|while|either|or|no|not(?! (?:bad|sure|keen|happy|what)\b)|never|don['’]?t|do not|without|instead|rather|apart|especially|mostly|at|in|on|from|for|near|after|before|during|towards?)\b|(?:\b(?:not|never)|n['’]t)\W*$|\d/i

/**
 * What a note surely asks for, without praise, complaints and reasons that nobody can follow: "These are fire,
 * just make the light warmer". Undefined when these may turn it, or when they are all there is.
 */
function sureIn(note: string, products: Products, before: Before) {
  const clauses = note.split(CLAUSE).map((words) => ({
    words,
    ...readNote(words, products, before),
    product: productsNamed(words, products)[0],
  }))
  const left = clauses.filter(({ unread }) => unread.length > 0)
  const understood = clauses.filter((clause) => !left.includes(clause))
  const sure = understood.map(({ words }) => words).join(' ')
  const { wishes, isPriceShown } = readNote(sure, products, before)
  const about = understood.find(({ product }) => product)?.product
  const isTurned = left.some(
    (clause) =>
      TURNS.test(clause.words) ||
      // "A darker background and a lighter lid"
      !isDeepStrictEqual({ ...wishes, ...clause.wishes }, wishes) ||
      (about && clause.product && clause.product !== about),
  )
  const isWhole = isDeepStrictEqual(readNote(note, products, before).wishes, wishes)
  const isAsking = Object.keys(wishes).length > 0 || isPriceShown || wantsAnother(sure)
  return left.length > 0 && !isTurned && isWhole && isAsking ? sure : undefined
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

/** Whether a result is another one with these wishes and those that a plan has for it. */
export function changes(wishes: Wishes, { media, wishes: before, planned }: Present) {
  const seen = media === 'image' ? seenOnPicture : JSON.stringify
  return seen({ ...before, ...planned, ...wishes }) !== seen(before)
}

/** A picture has no length, no music and no pace. */
const seenOnPicture = (wishes: Wishes) =>
  JSON.stringify({ ...wishes, seconds: undefined, music: undefined, pace: undefined })
