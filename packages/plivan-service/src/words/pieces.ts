import type { Media } from '@plivan/contract/records/variant.ts'
import type { Offer } from '../orders/offer.ts'
import type { Before, Wishes } from '../orders/order.ts'
import type { Sense } from './senses.ts'

/** Videos or pictures that some words name: "two square videos", "the mug picture", "another one". */
export interface Thing {
  /** Undefined for "one", which is whatever was mentioned before. */
  media?: Media | 'ad' | 'post' | 'story'
  count?: number
  /** "A video" counts too, unless a number follows. */
  isArticle?: boolean
  /** "The video" exists already. */
  isThe?: boolean
  isMore?: boolean
  isSame?: boolean
  /** The place in a row. The first is 0, and the last -1. */
  nth?: number
  isOther?: boolean
  /** "One of the videos", whichever */
  isAmong?: boolean
  slugs: readonly string[]
  /** "A video with three openings" */
  isVersions?: boolean
  /** Nothing more is said about it: "mug pics, 3" */
  isBare?: boolean
}

/** A length that depends on the one before: "half as long", "5 seconds longer" */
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
  /** The words that are no longer wanted. */
  old?: string
  nth?: number
}

/** Words that change the meaning of those beside them */
export type Sign =
  | 'also'
  | 'each'
  | 'shared'
  | 'together'
  | 'all'
  | 'only'
  | 'refuse'
  /** "I don't like the second one" wants another. */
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

/** What some words of a request say. */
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
   * Nothing to follow. `media` is what "a new one" means after "my pictures are old". `not` is a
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

/** What a reader of phrases has to know. */
export interface About {
  text: string
  senses: readonly Sense[]
  /** The text mentions an offer or a price, which may end on a day. */
  hasOffer: boolean
  /** The text names a video or picture, so its other sentences may only tell something. */
  isOrder: boolean
  /** A photo of the product came with the words. */
  isBesidePhoto: boolean
  /** The text is about prices, so a number may be one. */
  isPriced: boolean
  /** Nothing was asked for or made before. */
  isNew: boolean
  /** How many results are made or planned, to find "the middle one" */
  made: number
  before: Before
  /** The products of what was asked for or made before. */
  shown: readonly string[]
  /** All products of the shop. */
  stock: readonly string[]
  /** The price is known only from the chat, so some results can do without it. */
  isPriceTold: boolean
  /** The shop's currency sign, for sums without one */
  sign: string
  /** The last price in the chat, without its currency sign */
  lastSum: string
}

/** Reads the words at a place. Undefined if they mean nothing to this reader. */
export type Reader = (at: number, about: About) => Read | undefined

export interface Read {
  to: number
  /** Some have a place of their own, such as "red" in "two red videos". */
  says: (PieceContent & Partial<Place>)[]
}
