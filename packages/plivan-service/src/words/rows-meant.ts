import type { Wishes } from '../orders/order.ts'
import type { Group } from './groups/group.ts'
import { mediaNamed, productOf } from './new-rows.ts'
import type { Row } from './rows.ts'

/** Words for what is there already: "the lamp", "the second one", "the video" */
export const isThere = ({ things: [thing] }: Group) =>
  !thing || thing.isThe === true || thing.nth !== undefined || thing.isOther === true

/** Whether a row looks as "the square one" says. What nobody has spoken of is tall. */
const looks = ({ own }: Row, wishes: Wishes) =>
  Object.entries(wishes).every(
    ([key, value]) =>
      (own[key as keyof Wishes] ?? (key === 'shape' ? '9:16' : undefined)) === value,
  )

/** The videos and pictures of a plan, or of a finished round, that some words mean. */
export function rowsMeant(group: Group, rows: readonly Row[]): Row[] {
  const [thing] = group.things
  const products = group.runs.flatMap(({ names }) => names.map(productOf))
  // "The second one with the mug" names the place, and what it shall show.
  const isPlace = thing?.nth !== undefined || thing?.isOther === true
  const ofProduct =
    products.length > 0 && !isPlace
      ? rows.filter(({ product }) => products.includes(product))
      : [...rows]
  if (!thing) return ofProduct
  const media = mediaNamed(thing)
  const ofMedia = media ? ofProduct.filter((row) => row.media === media) : ofProduct
  // "The mug video" may be its picture, but "without the photo of the lamp" may mean one in a video.
  const isSlip =
    ofMedia.length === 0 &&
    thing.isThe &&
    products.length > 0 &&
    !(group.signs.has('refuse') && media === 'image')
  const all = isSlip ? ofProduct : ofMedia
  // Of a single one nothing can be said apart.
  const { nth, count = 1 } = thing
  if (nth !== undefined)
    return all.length === 1 ? all : nth < 0 ? all.slice(-count) : all.slice(nth, nth + count)
  if (thing.isOther) {
    const left = all.filter(({ said }) => said === undefined)
    // "The other one" of two of which nothing was said yet is the last one.
    return left.length === all.length && all.length > 1 ? all.slice(-1) : left
  }
  // "One of them square", "one with music and one without"
  const isSome =
    !thing.media && !thing.isThe && !thing.isBare && !thing.isMore && products.length === 0
  if (
    isSome &&
    thing.count !== undefined &&
    thing.count < rows.length &&
    !group.signs.has('refuse')
  )
    return all.filter(({ said }) => said === undefined).slice(0, thing.count)
  // "Drop one"
  if (group.signs.has('refuse') && thing.count !== undefined && !thing.isThe)
    return all.slice(-thing.count)
  const isLook = thing.isThe && !thing.media && Object.keys(thing.wishes).length > 0
  return isLook ? all.filter((row) => looks(row, thing.wishes)) : all
}
