import {
  type Group,
  isAtPlace,
  mediaOf,
  meansExisting,
  productsIn,
  saysNothing,
  type Spoken,
  toldIn,
} from '../groups/group.ts'
import { newRows, type PresentState, usualThing } from './new-rows.ts'
import { changedPlan, isRefused } from './plan-change.ts'
import { replacementRows, asksMoreOfEach, moreOfEach } from './plan-rows.ts'
import type { Row } from './row.ts'
import { rowsMeant } from './rows-meant.ts'
import { wishesOf } from './wishes-of.ts'

/** Returns what to make after a finished round: new results, or some of the old ones again. */
export function nextRound(
  spoken: Spoken,
  groups: readonly Group[],
  before: readonly Row[],
  present: PresentState,
) {
  // "The second one" is made again, and wishes for it do not apply to the others. A single result
  // has no others.
  const isPlace = (group: Group) => before.length > 1 && isAtPlace(group)
  // "One of each is enough" does not order more.
  const isEnough = (group: Group) =>
    asksMoreOfEach(group) &&
    saysNothing(group) &&
    group.things.some(({ count, isMore }) => count === 1 && !isMore)
  const wanted = groups.filter((group) => !isRefused(group) && !isEnough(group))
  if (isCorrection(groups, before)) {
    const { rows, ...change } = changedPlan(groups, before, present)
    return { ...change, rows: rows.filter((row) => !before.includes(row)) }
  }
  const named = wanted.filter(
    (group) => !meansExisting(group) || group.runs.length > 0 || isPlace(group),
  )
  // "The first one is great. The second one slower"
  const isPraised = (group: Group) =>
    group.signs.has('fine') ||
    (meansExisting(group) &&
      (isPlace(group) || rowsMeant(group, before).length > 0) &&
      saysNothing(group))
  const praised = named.filter(isPraised)
  // "The second one" alone asks for it once more.
  const isAgain = praised.length === named.length
  const ordered = named.filter((group) =>
    isAgain ? !group.signs.has('fine') : !praised.includes(group),
  )
  if (ordered.length === 0) {
    // "In square too" asks for one more, but "brighter too" does not.
    const isOther = spoken.isAlso === true && spoken.wishes.shape !== undefined
    const said = wishesOf(wanted, present.before)
    return { rows: before.map((row) => ({ ...row, said })), isSaid: isOther, isMore: isOther }
  }
  // "The lamp is perfect, the other one too dark"
  const used = new Set(isAgain ? [] : praised.flatMap((group) => rowsMeant(group, before)))
  // "The picture is brilliant. Two more like it"
  const [liked] = wanted
    .filter(({ signs }) => signs.has('fine'))
    .flatMap((group) => rowsMeant(group, before))
  let { products } = present
  const rows = ordered.flatMap((group, at) => {
    const isOther = group.things[0]?.isOther === true
    const meant = rowsMeant(group, isOther ? before.filter((row) => !used.has(row)) : before)
    if (isPlace(group)) for (const row of meant) used.add(row)
    const [{ isSame, media, count } = usualThing] = group.things
    const isAsMuch = isSame && !media
    // "The same again, but square"
    const isAll = isAsMuch && count === undefined && group.runs.length === 0
    // "The same again, but one square" repeats the others as they are.
    const changed = ordered.flatMap((each, place) => {
      if (place <= at || !isOneOfThem(each)) return []
      return isPlace(each) ? rowsMeant(each, before) : (before[place] ?? before.slice(-1))
    })
    const all = before.filter((row) => !changed.includes(row))
    const again = meansExisting(group) && !group.signs.has('also') ? meant : isAll ? all : []
    if (again.length > 0) {
      const said = wishesOf(toldIn(group), present.before)
      return again.map((row) => ({ ...row, said }))
    }
    if (asksMoreOfEach(group)) return moreOfEach(group, before, present)
    // "Now the same for the lamp" orders as many results as there were.
    const isOfOne = present.products.length === 1 && productsIn(group).length === 1
    if (isAsMuch && isOfOne) return replacementRows(before, group, present)
    // "One square and one tall" makes each result again.
    const last = group.things[0]?.isMore && liked ? liked : (before[at] ?? before.at(-1))
    // "A video of the lamp and another one" orders two videos of the lamp.
    const named = ordered
      .slice(0, at)
      .findLast(({ things, runs }) => runs.length > 0 && things.some((thing) => thing.media))
    const like = isUnnamed(group) && !named ? last : undefined
    if (like) used.add(like)
    // "Do the teapot, a video and a picture"
    if (group.runs.length > 0) products = productsIn(group)
    else if (!group.signs.has('and') && !named) ({ products } = present)
    return newRows([group], {
      ...present,
      products,
      one: named?.things.map(mediaOf).find(Boolean) ?? present.one,
      ...(like && { media: like.media, products: [like.product] }),
    })
  })
  const isMore = ordered.some(
    (group) =>
      isPlace(group) ||
      group.signs.has('also') ||
      group.things.some((thing) => thing.isMore || (!thing.media && !thing.isThe)),
  )
  // "Make it wide. Also for the mug"
  const isBoth =
    isMore &&
    Object.keys(spoken.wishes).length > 0 &&
    ordered.some(({ runs }) => runs.length > 0) &&
    ordered.every(({ things }) => things.every(({ media }) => !media))
  return {
    rows: isBoth ? [...before, ...rows] : rows,
    isSaid: true,
    isMore,
    isApart: ordered.some(isPlace),
  }
}

const isUnnamed = ({ things, runs }: Group) =>
  runs.length === 0 && things.every(({ media }) => !media)

/** "The same again, but one square", unlike "the same again, and one square" */
const isOneOfThem = (group: Group) =>
  isUnnamed(group) &&
  !group.signs.has('and') &&
  !group.signs.has('also') &&
  !group.things.some(({ isMore }) => isMore)

/**
 * "I meant the teapot, not the mug" orders as many results of the teapot as there were of the mug.
 */
const isCorrection = (groups: readonly Group[], before: readonly Row[]) =>
  groups.every(({ things, runs }) => things.length === 0 && runs.length > 0) &&
  groups.some((group) => !isRefused(group)) &&
  groups.some((group) => isRefused(group) && rowsMeant(group, before).length > 0)
