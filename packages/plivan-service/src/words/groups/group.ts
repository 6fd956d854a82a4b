import type { Media } from '@plivan/contract/records/variant.ts'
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
  /** Whether videos or pictures were told of, which "one" may mean. */
  media?: Media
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

/** All that is said in a group, and of all in it. What stands behind counts more. */
export const toldIn = (group: Group): Told[] => [...group.things, group, ...group.runs]
/** "The second one" alone */
export const saysNothing = (group: Group) => toldIn(group).every(isSilent)

/** Of several that a word may mean, nobody knows which. */
export const productOf = (slugs: readonly string[]) =>
  slugs.length === 1 ? (slugs[0] ?? null) : null
const namesIn = ({ runs }: Group) => runs.flatMap(({ names }) => names.map(productOf))
/** "The mug and the lamp in one picture", unless "one of each" follows */
export const isInOne = ({ signs }: Group) => signs.has('all') && !signs.has('each')
/** One picture can show one of them, and nobody knows which. */
export const productsIn = (group: Group) => (isInOne(group) ? [null] : namesIn(group))
export const togetherIn = ({ groups }: Spoken) => [
  ...new Set(
    groups
      .filter(isInOne)
      .flatMap((group) => namesIn(group))
      .flatMap((product) => product ?? []),
  ),
]

/** "A diffuser video, the fig one" tells which of two diffusers is meant. */
export function tellsWhich(slugs: readonly string[], { runs }: Group) {
  const names = runs.at(-1)?.names
  const open = names?.at(-1) ?? []
  if (open.length < 2 || slugs.length === 0 || !slugs.every((slug) => open.includes(slug)))
    return false
  names?.splice(-1, 1, slugs)
  return true
}

/** An "ad" may be either. */
export const mediaOf = ({ media }: Thing): Media | undefined =>
  media === 'story' ? 'video' : media === 'post' ? 'image' : media === 'ad' ? undefined : media

/** Words for what is there already: "the lamp", "the second one", "the video" */
export const isThere = ({ things: [thing] }: Group) => !thing || isChosen(thing)
export const isChosen = (thing: Thing) => thing.isThe === true || isPlace(thing)
export const isPlace = ({ nth, isOther }: Thing) => nth !== undefined || isOther === true
export const isAtPlace = ({ things: [thing] }: Group) => thing !== undefined && isPlace(thing)
/** "One brighter" and "one of the videos", of any two */
export const isSome = ({ isAmong, count, media, nth, isThe, isMore }: Thing) =>
  isAmong === true || (count !== undefined && !media && nth === undefined && !isThe && !isMore)
