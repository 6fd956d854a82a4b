import type { Media } from '@plivan/contract/records/variant.ts'
import type { Thing } from '../pieces.ts'
import { isIndefinite } from './group.ts'

/** A video or picture, planned or made. */
interface One {
  media: Media
  /** The index among all results that were made, some of which may no longer be shown. */
  nth?: number | undefined
}

/**
 * The results of a row that words such as "the last two" and "one of the videos" mean. "One" and
 * "the other one" mean results that the same text does not name.
 */
export function meantBy<Some extends One>(
  thing: Thing,
  row: readonly Some[],
  named: readonly Some[],
): Some[] {
  const { nth, count = 1 } = thing
  const others = row.filter((each) => !named.includes(each))
  if (isIndefinite(thing)) return (others.length > 0 ? others : row).slice(0, count)
  if (thing.isOther) return others
  if (nth === undefined) return [...row]
  const places = Array.from({ length: count }, (_, at) => (nth < 0 ? nth - at : nth + at))
  // The second of two results is still "the second one" after the first has left the row.
  const meant = places.map((place) => row.at(place) ?? row.find((each) => each.nth === place))
  return row.filter((each) => meant.includes(each))
}
