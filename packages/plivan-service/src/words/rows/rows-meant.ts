import type { Wishes } from '../../orders/order.ts'
import { type Group, mediaOf, productsIn } from '../groups/group.ts'
import type { Row } from './row.ts'

/** Whether a row looks as "the square one" says. What nobody has spoken of is tall. */
const looks = ({ own }: Row, wishes: Wishes) =>
  Object.entries(wishes).every(
    ([key, value]) =>
      (own[key as keyof Wishes] ?? (key === 'shape' ? '9:16' : undefined)) === value,
  )

/** The videos and pictures of a plan, or of a finished round, that some words mean. */
export function rowsMeant(group: Group, rows: readonly Row[]): Row[] {
  const [thing] = group.things
  const products = productsIn(group)
  const isRefused = group.signs.has('refuse')
  // "The second one with the mug" names the place, and what it shall show.
  const isPlace = thing?.nth !== undefined || thing?.isOther === true
  const ofProduct = rows.filter(
    ({ product }) => products.length === 0 || isPlace || products.includes(product),
  )
  if (!thing) return ofProduct
  const media = mediaOf(thing)
  const ofMedia = ofProduct.filter((row) => media === undefined || row.media === media)
  // "The mug video" may be its picture, but "without the photo of the lamp" may mean one in a video.
  const isSlip = thing.isThe && products.length > 0 && !(isRefused && media === 'image')
  const all = ofMedia.length === 0 && isSlip ? ofProduct : ofMedia
  const { nth, count } = thing
  // Of a single one nothing can be said apart.
  if (nth !== undefined)
    return all.length === 1 ? all : all.slice(nth, nth < 0 ? undefined : nth + (count ?? 1))
  const untold = all.filter(({ said }) => said === undefined)
  // "The other one" of two of which nothing was said yet is the last one.
  if (thing.isOther) return untold.length === all.length && all.length > 1 ? all.slice(-1) : untold
  if (thing.isThe) return thing.media ? all : all.filter((row) => looks(row, thing.wishes))
  if (count === undefined) return all
  // "Drop one"
  if (isRefused) return all.slice(-count)
  // "One of them square", "one with music and one without"
  const isSome = !thing.media && !thing.isBare && !thing.isMore && products.length === 0
  return isSome && count < rows.length ? untold.slice(0, count) : all
}
