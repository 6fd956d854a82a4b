import { isSign } from '../pieces.ts'
import { type Group, nothingTold, isSilent, narrowProduct, type Told } from './group.ts'
import {
  beginGroup,
  groupHere,
  has,
  type Hearing,
  lastGroup,
  setSigns,
  settle,
  signBefore,
} from './hearing.ts'
import { isAheadOfThing, isProductFor, leadsToThing } from './joining.ts'

/** "The mug and the lamp in one video" */
const isListed = (hearing: Hearing) =>
  has(hearing, 'and') && groupHere(hearing)?.things.length === 0

/**
 * "One picture of the mug and the lamp", "a video with the mug and the lamp", but not "a video of
 * the mug and the lamp"
 */
function areInOne({ things: [thing] }: Group, at: number, hearing: Hearing) {
  const first = hearing.pieces.findLastIndex(({ is }, place) => place < at && is === 'product')
  const isOne = thing?.count === 1 || (thing?.isArticle && signBefore(hearing, first) === 'with')
  return isOne && thing.media !== undefined
}

/** Whether a product replaces what a group names. */
function takesPlace(here: Group, at: number, hearing: Hearing) {
  const { pieces } = hearing
  // "Make the mug one for the vase", "replace the mug with the vase"
  const isFor = here.things.every(({ slugs }) => slugs.length > 0) && isProductFor(pieces, at)
  // "Make the mug one the vase"
  const isNext = pieces[at - 1]?.is === 'talk' && pieces[at - 2]?.is === 'thing'
  const isAnew = isNext && here.signs.has('make') && (here.things[0]?.slugs.length ?? 0) > 0
  // "The mug should be the vase"
  const isTurned = here.runs.length > 0 && has(hearing, 'into')
  if (isFor || isAnew || isTurned) here.signs.add('change')
  return here.signs.has('change') && (isAnew || has(hearing, 'with', 'into', 'of'))
}

/**
 * Adds a product to what was read so far, with a price that comes directly before it: "the $20 mug"
 */
export function hearProduct(slugs: readonly string[], at: number, hearing: Hearing, price?: Told) {
  const { pieces } = hearing
  const here = groupHere(hearing)
  if (here && narrowProduct(slugs, here)) return
  const last = lastGroup(hearing)
  if (has(hearing, 'correct') && last) last.runs = []
  // "The mug: two videos", but not "a video of the mug, one of them square"
  const isForward = has(hearing, 'of')
    ? isAheadOfThing(pieces, at)
    : (here?.runs.length ?? 1) > 0 && !isListed(hearing) && leadsToThing(pieces, at)
  const isInto = here !== undefined && takesPlace(here, at, hearing)
  if (isInto) hearing.signs.add('becomes')
  const isAlike =
    (has(hearing, 'of') && !has(hearing, 'refuse')) ||
    here?.signs.has('refuse') === has(hearing, 'refuse')
  // "Instead of the mug take the vase"
  const isRather = here?.signs.has('instead of') === true && !has(hearing, 'and', 'of')
  // "Swap the mug for the vase, the lamp stays"
  const isApart = isSign(pieces[at + 1], 'fine') && signBefore(hearing, at) === 'pause'
  const isOfLast =
    here && !isApart && !isForward && !isInto && !isRather && isAlike && !has(hearing, 'instead of')
  const group = isOfLast ? (here.parts.at(-1) ?? here) : beginGroup(hearing, at)
  const run = group.runs.at(-1)
  const isOwn = group.runs.length === 1 && group.things.some((thing) => thing.slugs.length > 0)
  // Words after a list apply to everything in it.
  if (run && isSilent(run) && !isOwn) {
    run.names.push(slugs)
    if (areInOne(group, at, hearing)) group.signs.add('all')
  } else group.runs.push({ ...nothingTold(), ...price, names: [slugs] })
  hearing.near = group.runs.at(-1) ?? group
  hearing.nearOffer = hearing.near
  if (group.things.length === 0) settle(hearing, hearing.near)
  // "Without the lamp and the mug"
  setSigns(hearing, has(hearing, 'refuse') ? ['refuse'] : [])
}

/** Adds the product that "it" means, as in "We love the mug. A video of it". */
export function hearIt(at: number, hearing: Hearing) {
  const { spoken } = hearing
  const here = groupHere(hearing)
  // "I want two of them" counts what was ordered before.
  if (!here || here.runs.length > 0 || here.things.every(({ media }) => !media)) return
  const before = spoken.groups.findLast(({ runs }) => runs.length > 0)
  const names =
    spoken.mentioned.length > 0
      ? spoken.mentioned
      : (before?.runs.flatMap((run) => run.names) ?? [])
  if (names.length > 0) here.runs.push({ ...nothingTold(), names: [...names] })
  here.to = at
}
