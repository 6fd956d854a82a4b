import type { Media } from '@plivan/contract/records/variant.ts'
import type { Offer } from '../../orders/offer.ts'
import type { Wishes } from '../../orders/order.ts'
import type { LineWish, Sign, Stretch, Thing } from '../pieces.ts'

/** What a text says about something. */
export interface Told {
  wishes: Wishes
  /** How much longer or shorter it should be. */
  stretch?: Stretch | undefined
  lines: LineWish[]
  offer: Offer
}

/** Products that are named together, with what is said after them. */
export interface Run extends Told {
  /** For each name, all products that it may mean. */
  names: (readonly string[])[]
}

/**
 * Videos, pictures and products that are mentioned together: "a video and a picture of the mug,
 * both square"
 */
export interface Group extends Told {
  things: (Thing & Told)[]
  runs: Run[]
  /** What the things replace: "make the second one a picture" */
  turned?: (Thing & Told)[]
  /** What is said about some of the things, as in "Two videos, one square". */
  parts: Group[]
  signs: Set<Sign>
  sentence: number
  /** The first and the last of its pieces. */
  from: number
  to: number
}

export interface Spoken extends Told {
  groups: Group[]
  /** "In square too" asks for another result. */
  isAlso?: boolean
  /** Products that are only mentioned. */
  mentioned: (readonly string[])[]
  /** The media that was mentioned, which "one" may mean. */
  media?: Media
}

export const nothingTold = (): Told => ({ wishes: {}, lines: [], offer: {} })

export const isSilent = ({ wishes, stretch, lines, offer }: Told) =>
  !stretch && Object.keys({ ...wishes, ...offer }).length + lines.length === 0

/**
 * Adds what was said to a thing, a group or the whole request. Later wishes replace earlier ones.
 */
export function tell(to: Told, { wishes, stretch, lines, offer }: Partial<Told>) {
  to.wishes = { ...to.wishes, ...wishes }
  to.stretch = stretch ?? to.stretch
  if (lines) to.lines = [...to.lines, ...lines]
  to.offer = { ...to.offer, ...offer }
}

/** Everything that is said in a group. Later entries count more. */
export const toldIn = (group: Group): Told[] => [...group.things, group, ...group.runs]
/** Whether a group asks for nothing, such as "The second one" alone. */
export const saysNothing = (group: Group) => toldIn(group).every(isSilent)

/** The product that a word means. Null if it may mean several. */
export const productOf = (slugs: readonly string[]) =>
  slugs.length === 1 ? (slugs[0] ?? null) : null
const namesIn = ({ runs }: Group) => runs.flatMap(({ names }) => names.map(productOf))
/** "The mug and the lamp in one picture", unless "one of each" follows */
export const isInOne = (group: Group) =>
  group.signs.has('all') && !group.signs.has('each') && namesIn(group).length > 1
/**
 * The products of a group. Null stands for the one that is still to be chosen if all were wanted in
 * one picture.
 */
export const productsIn = (group: Group) => (isInOne(group) ? [null] : namesIn(group))
export const togetherIn = ({ groups }: Spoken) => [
  ...new Set(
    groups
      .filter(isInOne)
      .flatMap((group) => namesIn(group))
      .flatMap((product) => product ?? []),
  ),
]

/** Narrows down which of several products is meant, as in "A diffuser video, the fig one". */
export function narrowProduct(slugs: readonly string[], { runs }: Group) {
  const names = runs.at(-1)?.names
  const open = names?.at(-1) ?? []
  if (open.length < 2 || slugs.length === 0 || !slugs.every((slug) => open.includes(slug)))
    return false
  names?.splice(-1, 1, slugs)
  return true
}

/** The media of a thing. Undefined for an "ad", which may be either. */
export const mediaOf = ({ media }: Thing): Media | undefined =>
  media === 'story' ? 'video' : media === 'post' ? 'image' : media === 'ad' ? undefined : media

/**
 * Whether a group means something that exists already: "the lamp", "the second one", "the video"
 */
export const meansExisting = ({ things: [thing] }: Group) => !thing || isChosen(thing)
export const isChosen = (thing: Thing) => thing.isThe === true || isPlace(thing)
export const isPlace = ({ nth, isOther }: Thing) => nth !== undefined || isOther === true
export const isAtPlace = ({ things: [thing] }: Group) => thing !== undefined && isPlace(thing)
/** Whether a thing means any of several: "One brighter", "one of the videos" */
export const isIndefinite = ({ isAmong, count, media, nth, isThe, isMore }: Thing) =>
  isAmong === true || (count !== undefined && !media && nth === undefined && !isThe && !isMore)
