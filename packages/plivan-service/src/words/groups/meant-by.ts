import type { Media } from '@plivan/contract/records/variant.ts'
import type { Thing } from '../pieces.ts'
import { isSome } from './group.ts'

/** A video or picture, planned or made. */
interface One {
  media: Media
  /** Its place among all that were made, the first being 0. Some may have left the row since. */
  nth?: number | undefined
}

/**
 * Which of a row a thing means, in a plan, at a review and afterwards: "the last two", "one of the videos". What the
 * same words name besides is neither "one" nor "the other one".
 */
export function meantBy<Some extends One>(
  thing: Thing,
  row: readonly Some[],
  named: readonly Some[],
): Some[] {
  const { nth, count = 1 } = thing
  const others = row.filter((each) => !named.includes(each))
  if (isSome(thing)) return (others.length > 0 ? others : row).slice(0, count)
  if (thing.isOther) return others
  if (nth === undefined) return [...row]
  const places = Array.from({ length: count }, (_, at) => (nth < 0 ? nth - at : nth + at))
  // Of two, the second is still called so when the first has left the row.
  const meant = places.map((place) => row.at(place) ?? row.find((each) => each.nth === place))
  return row.filter((each) => meant.includes(each))
}
