import type { Wishes } from '../../orders/order.ts'
import { type Group, isAtPlace, isIndefinite, mediaOf, productsIn } from '../groups/group.ts'
import { meantBy } from '../groups/meant-by.ts'
import type { Row } from './row.ts'

/** Whether a row matches the look in "the square one". A row without a shape is tall. */
const looks = ({ own }: Row, wishes: Wishes) =>
  Object.entries(wishes).every(
    ([key, value]) =>
      (own[key as keyof Wishes] ?? (key === 'shape' ? '9:16' : undefined)) === value,
  )

/**
 * Marks the rows that a text names, so that "the others" means the remaining ones, wherever they
 * are.
 */
export function withNamed(groups: readonly Group[], rows: readonly Row[]): Row[] {
  const isOfOthers = ({ things }: Group) =>
    things.some((thing) => thing.isOther || isIndefinite(thing))
  const named = groups.flatMap((group) => (isOfOthers(group) ? [] : rowsMeant(group, rows)))
  return rows.map((row) =>
    named.includes(row) && !rows.every((each) => named.includes(each)) ? { ...row, said: {} } : row,
  )
}

/** Returns the videos and pictures of a plan or a finished round that a group refers to. */
export function rowsMeant(group: Group, rows: readonly Row[]): Row[] {
  const [thing] = group.things
  const products = productsIn(group)
  const isRefused = group.signs.has('refuse')
  // "The second one with the mug" names a place and what to show there.
  const isPlace = isAtPlace(group)
  const ofProduct = rows.filter(
    ({ product }) => products.length === 0 || isPlace || products.includes(product),
  )
  if (!thing) return ofProduct
  const media = mediaOf(thing)
  const ofMedia = ofProduct.filter((row) => media === undefined || row.media === media)
  // "The mug video" may mean its picture, but "without the photo of the lamp" may mean one in a
  // video.
  const isSlip = thing.isThe && products.length > 0 && !(isRefused && media === 'image')
  const all = ofMedia.length === 0 && isSlip ? ofProduct : ofMedia
  const { nth, count, isOther } = thing
  // If there is only one result, any number refers to it.
  if (nth !== undefined && all.length === 1) return all
  // "Drop one of them"
  if (isRefused && nth === undefined && count !== undefined) return all.slice(-count)
  const named = all.filter(({ said }) => said !== undefined)
  // If neither of two results was mentioned, "the other one" means the last one.
  if (isOther && named.length === 0) return all.slice(-1)
  if (thing.isThe && !thing.media && !thing.isAmong && !isPlace)
    return all.filter((row) => looks(row, thing.wishes))
  // In "two are enough" and "two of the mug", "two" is the new number of all of them.
  const isCounted = thing.isBare || products.length > 0 || (count ?? 0) >= rows.length
  return isCounted && !isPlace ? all : meantBy(thing, all, named)
}
