import type { Offer } from '../../orders/offer.ts'
import type { Wishes } from '../../orders/order.ts'
import type { LineWish, Sign, Stretch, Thing } from '../pieces.ts'

/** What is said of something. */
export interface Told {
  wishes: Wishes
  /** How much longer or shorter it shall be. */
  stretch?: Stretch | undefined
  lines: LineWish[]
  offer: Offer
}

/** Products that are named together, with what is said behind them. */
export interface Run extends Told {
  /** Of each, all that its words may mean. */
  names: (readonly string[])[]
}

/** Videos, pictures and products that are spoken of together: "a video and a picture of the mug, both square" */
export interface Group extends Told {
  things: (Thing & Told)[]
  runs: Run[]
  /** What the things take the place of: "make the second one a picture" */
  turned?: (Thing & Told)[]
  /** "Two videos, one square": what is said of some of them. */
  parts: Group[]
  signs: Set<Sign>
  sentence: number
  /** The first and the last of its pieces. */
  from: number
  to: number
}

export interface Spoken extends Told {
  groups: Group[]
  /** "In square too" wants another one. */
  isAlso?: boolean
  /** Products that somebody only told of. */
  mentioned: (readonly string[])[]
}

export const nothingTold = (): Told => ({ wishes: {}, lines: [], offer: {} })

export const isSilent = ({ wishes, stretch, lines, offer }: Told) =>
  !stretch && Object.keys({ ...wishes, ...offer }).length + lines.length === 0

/** Says of one what was said of another. */
export function tell(to: Told, { wishes, stretch, lines, offer }: Partial<Told>) {
  to.wishes = { ...to.wishes, ...wishes }
  to.stretch = stretch ?? to.stretch
  if (lines) to.lines = [...to.lines, ...lines]
  to.offer = { ...to.offer, ...offer }
}
