import type { Media } from '@plivan/contract/records/variant.ts'
import type { Offer } from '../orders/offer.ts'
import type { Before, Wishes } from '../orders/order.ts'
import type { Sense } from './senses.ts'

/**
 * The videos or pictures that a phrase names: "two square videos", "the mug picture", "another one"
 */
export interface Thing {
  /** Undefined for "one", which refers to whatever was mentioned before */
  media?: Media | 'ad' | 'post' | 'story'
  count?: number
  /** True for "a video", unless a number follows */
  isArticle?: boolean
  /** True for "the video", which exists already */
  isThe?: boolean
  isMore?: boolean
  isSame?: boolean
  /** The position in a row, counted from 0. -1 is the last. */
  nth?: number
  isOther?: boolean
  /** True for "one of the videos", whichever it is */
  isAmong?: boolean
  slugs: readonly string[]
  /** True for "a video with three openings" */
  isVersions?: boolean
  /** True if nothing more is said about it: "mug pics, 3" */
  isBare?: boolean
}

/** A length relative to the previous one: "half as long", "5 seconds longer" */
export interface Stretch {
  times?: number
  plus?: number
}

/** A change to the words on a picture or in a film */
export interface LineWish {
  do:
    | 'clear'
    | 'only'
    | 'on'
    | 'write'
    | 'add'
    | 'add first'
    | 'remove'
    | 'replace'
    | 'place'
    | 'end'
  words?: string
  /** The words to replace or remove */
  old?: string
  nth?: number
}

/** Words that change the meaning of the words next to them */
export type Sign =
  | 'also'
  | 'each'
  | 'shared'
  | 'together'
  | 'all'
  | 'only'
  | 'refuse'
  /** "I don't like the second one" asks for another one. */
  | 'dislike'
  /** "Except the lamp" */
  | 'except'
  | 'instead'
  | 'instead of'
  | 'into'
  | 'becomes'
  | 'make'
  /** "Make it a picture" */
  | 'this'
  | 'out'
  | 'unwanted'
  | 'change'
  | 'correct'
  | 'and'
  | 'of'
  | 'with'
  | 'in'
  | 'pause'
  | 'stop'
  /** "The lamp is perfect" */
  | 'fine'

/** What a phrase in a request means */
export type PieceContent =
  | { is: 'thing'; thing: Thing }
  | { is: 'product'; slugs: readonly string[] }
  /** "We love the mug" orders nothing, but says what the next sentence is about. */
  | { is: 'mention'; slugs: readonly string[] }
  /** "For YouTube" right after a video applies to this video alone. */
  | { is: 'wish'; wishes: Wishes; stretch?: Stretch; isPurpose?: boolean }
  | { is: 'line'; line: LineWish }
  | { is: 'offer'; offer: Offer }
  | { is: 'sign'; sign: Sign }
  /** "A picture of it" */
  | { is: 'it' }
  /**
   * Nothing to act on. `media` is what "a new one" means after "my pictures are old". `not` is a
   * refused shape, which matters only if a result would have it.
   */
  | { is: 'talk'; media?: Media; not?: Wishes['shape'] }
  | { is: 'unknown' }

/** The senses that a piece covers */
interface Place {
  from: number
  to: number
}

export type Piece = PieceContent & Place

export const isSign = (piece: Piece | undefined, ...signs: Sign[]) =>
  piece?.is === 'sign' && signs.includes(piece.sign)

/** The context that the readers of phrases need */
export interface About {
  text: string
  senses: readonly Sense[]
  /** Whether the text mentions an offer or a price, which may end on a day */
  hasOffer: boolean
  /** Whether the text names a video or picture. Its other sentences may then be mere statements. */
  isOrder: boolean
  /** Whether a photo of the product was sent with the text */
  isBesidePhoto: boolean
  /** Whether the text is about prices, so that a number may be one */
  isPriced: boolean
  /** Whether nothing was requested or made before */
  isNew: boolean
  /** The number of results that are made or planned, to find "the middle one" */
  made: number
  before: Before
  /** The products of earlier requests and results */
  shown: readonly string[]
  /** All products of the shop */
  stock: readonly string[]
  /** Whether the price is known only from the chat, so that some results can leave it out */
  isPriceTold: boolean
  /** The shop's currency sign, for sums without one */
  sign: string
  /** The last price in the chat, without its currency sign */
  lastSum: string
}

/** Reads the words at an index. Returns undefined if they mean nothing to this reader. */
export type Reader = (at: number, about: About) => Read | undefined

export interface Read {
  to: number
  /** Some pieces have their own range, such as "red" in "two red videos". */
  says: (PieceContent & Partial<Place>)[]
}
