import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { MEDIA_NAMED } from '../orders/job-marks.ts'
import { placesIn } from './named-places.ts'

/** A result among those that the page shows in a row. */
interface Shown extends Pick<Variant, 'id' | 'media'> {
  /** Its place among all that were made, the first being 0. Some may have left the row since. */
  nth?: number | undefined
}

/** The results of the kind that words name, or all of them. */
export function ofKindNamed<Some extends Pick<Shown, 'media'>>(
  text: string,
  shown: readonly Some[],
) {
  const words = plainWords(text)
  const ofKind = shown.filter(({ media }) => words.search(MEDIA_NAMED[media]) >= 0)
  return ofKind.length > 0 ? ofKind : shown
}

/** The results that words name by their place or kind, or all of them, and what is said of these. */
export function meantResults(text: string, shown: readonly Shown[]) {
  const row = ofKindNamed(text, shown)
  const named = shown.length > 0 ? placesIn(text) : undefined
  if (!named) return { variantIds: row.map(({ id }) => id), note: text }
  // Of two, the second is still called so when the first has left the row.
  const meant = named.places.map((at) => row.at(at) ?? row.find(({ nth }) => nth === at))
  return { variantIds: meant.flatMap((each) => each?.id ?? []), note: named.note }
}

export const namesMedia = (text: string) =>
  Object.values(MEDIA_NAMED).some((named) => plainWords(text).search(named) >= 0)
