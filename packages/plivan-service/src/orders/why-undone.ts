import { plainWords } from '@plivan/contract/plain-words.ts'
import { anyPhrase, inQuotes } from '@plivan/contract/reading/sentence.ts'
import { z } from 'zod'
import { drawnFrom } from '../media/made/made-files.ts'
import { nameInAddress } from '../media/public-files.ts'
import { cannotDraw } from './cannot-draw.ts'
import { hasPrice } from './drawn-creative.ts'
import { hasOtherLetters, isOtherLanguage, limitsIn } from './limits.ts'
import { type Wishes, WishesSchema } from './order.ts'
import { callingsIn } from './product-callings.ts'
import { howToQuote, mayQuote, QUOTE_YOUR_WORDS, withoutQuotes } from './quotes.ts'
import { type Products, readNote } from './read-request.ts'
import { OTHER_MUSIC, OTHER_PLACE, SECONDS_MIN } from './read-wishes.ts'
import { wishesInWords } from './wishes-in-words.ts'

const OTHERS =
  "another, again, different, something else, other, new, retry, redo, fresh, don't like, do not like, not quite, not right, not good, not this, better, 1 more, once more, start over, surprise me"
/** Words that ask for something else, whatever that may be. "A New Year version" does, and "Happy New Year" does not. */
const ANOTHER = new RegExp(String.raw`(?<!\bhappy )${anyPhrase(OTHERS.split(', ')).source}`, 'u')
/** A picture has no music that could be another. */
const wantsAnother = (text: string, media?: Present['media']) =>
  [ANOTHER, OTHER_PLACE, ...(media === 'image' ? [] : [OTHER_MUSIC])].some((words) =>
    words.test(plainWords(text)),
  )

const PRAISE =
  /\b(?:perfect|great|good|love|like|nice|lovely|wonderful|amazing|awesome|super|fine|beautiful|thanks|thank you|ok|okay)\b/i

/** "I like the one with the price" picks one, and changes none. */
const HAS_PRICE = /\b(?:the (?:one|version)|looks? \w+) with the price\b/i

/** "Use version 1 again" and "v1 but brighter", but not "brighter than version 1" */
const VERSION = /(?<!\bthan )\b(?:version |v)(\d+)\b/
const BACK = anyPhrase(
  'back to, go back, undo, revert, restore, the original, old 1, first version, old version, original version, previous version, earlier version, version before'.split(
    ', ',
  ),
)
const ALL_STAY =
  'Every version stays in your Library: open it there, and press “Use” beside the one that you want.'
const KEPT = `Nothing changes, and it cost nothing. ${ALL_STAY}`

const WHAT_CHANGES =
  'I can change the words and their place, the price, the length, the shape, the music, the light and the pace, or make another take.'

/** A result before somebody asks for a change, as far as it is known. */
export const PresentSchema = z.object({
  media: z.enum(['video', 'image']),
  /** What it has already of all that can be asked for. */
  wishes: WishesSchema,
  /** What a plan that waits would change. */
  planned: WishesSchema.optional(),
  /** Whether anybody knows what its product costs. */
  isPriced: z.boolean().optional(),
  /** The numbers of its other versions. */
  others: z.array(z.number()).optional(),
})
export type Present = z.infer<typeof PresentSchema>

interface Seen {
  media: Present['media']
  /** Such as "9:16". */
  ratio?: string | null | undefined
  seconds?: number | null | undefined
  hasMusic?: boolean | undefined
  /** Where its file is, which tells what stands on it. */
  url?: string | null | undefined
  others?: number[]
  isPriced?: boolean
}

/** A result as its file shows it, and as somebody has wished it before. */
export function presentOf(
  { media, ratio, seconds, hasMusic, url, others, isPriced }: Seen,
  wishes?: Wishes,
): Present {
  const shape = WishesSchema.shape.shape.safeParse(ratio).data
  return {
    media,
    ...(others && { others }),
    ...(isPriced && { isPriced }),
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

/** Asks for quotation marks, since no plan shows what will stand on something finished. */
export const whyUnquoted = (note: string) =>
  mayQuote(note) ? `${QUOTE_YOUR_WORDS} Nothing changes yet, and it cost nothing.` : undefined

/** A product may be called in any letters. */
const withoutForeignNames = (note: string, products: Products) =>
  note.replace(new RegExp(callingsIn(products).pattern, 'giu'), (called) =>
    hasOtherLetters(called) ? 'it' : called,
  )

/** The number of the version that a note names, if it names one. */
export const versionNamed = (note: string) => VERSION.exec(plainWords(withoutQuotes(note)))?.[1]

/** Why the service cannot do what a note asks for, or undefined when it can. */
export function whyUndone(note: string, products: Products = [], present?: Present) {
  if (!/\p{L}/u.test(note)) return undefined
  const own = withoutForeignNames(note, products)
  if (isOtherLanguage(withoutQuotes(own))) {
    return 'I understand English only, so nothing changes, and it cost nothing.'
  }
  const { others = [] } = present ?? {}
  // Any change would begin with the present version.
  const named = versionNamed(note)
  if (others.includes(Number(named))) return KEPT
  const unquoted = whyUnquoted(note)
  if (unquoted) return unquoted
  const thing = cannotDraw(note)
  if (thing) {
    return `I cannot add the ${thing}, and it cost nothing. If you have a photo with the ${thing} in it, ask for a new one and attach it.`
  }
  const [limit] = limitsIn(own, { isVideo: present?.media !== 'image' })
  if (limit) return `${limit} It cost nothing.`
  const before = { seconds: SECONDS_MIN, ...present?.wishes, ...present?.planned }
  const { wishes, newDiscount, isPriceShown, ...read } = readNote(note, products, before)
  const isMissing = newDiscount !== undefined && present !== undefined
  const unread = isMissing ? [...read.unread, newDiscount] : read.unread
  const isBack = others.length > 0 && BACK.test(plainWords(note))
  const whatHelps = isBack
    ? ALL_STAY
    : howToQuote(note) || (isMissing ? QUOTE_YOUR_WORDS : WHAT_CHANGES)
  if (unread.length > 0) {
    return `I cannot follow ${inQuotes(unread, note)}, so nothing changes, and it cost nothing. ${whatHelps}`
  }
  const isAsking = newDiscount !== undefined || Object.keys(wishes).length > 0
  // Whoever wants to "use version 2 again" may have it in use, and wants no other take.
  if (named && others.length > 0 && !isAsking && !/\b(?:make|redo)\b/i.test(note)) return KEPT
  if (wantsAnother(note, present?.media)) return undefined
  const asksPrice = isPriceShown && !HAS_PRICE.test(note)
  const hasItsPrice = Boolean(before.price) || before.lines?.some(hasPrice)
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
