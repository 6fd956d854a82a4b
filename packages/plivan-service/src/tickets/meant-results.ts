import { plainWords } from '@plivan/contract/plain-words.ts'
import type { Variant } from '@plivan/contract/records/variant.ts'
import { escaped } from '@plivan/contract/word-patterns.ts'
import { MEDIA_NAMED } from '../words/find-words.ts'
import { placesIn } from './named-places.ts'

/** A result among those that the page shows in a row. */
interface Shown extends Pick<Variant, 'id' | 'media'> {
  name?: string
  /** What it was called later. */
  title?: string | undefined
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

/** The results that words name by their place, kind or title, or all of them, and what is said of these. */
export function meantResults(text: string, shown: readonly Shown[]) {
  const row = ofKindNamed(text, shown)
  const named = shown.length > 0 ? placesIn(text) : undefined
  if (!named) return titledIn(text, shown) ?? { variantIds: row.map(({ id }) => id), note: text }
  // Of two, the second is still called so when the first has left the row.
  const meant = named.places.map((at) => row.at(at) ?? row.find(({ nth }) => nth === at))
  return { variantIds: meant.flatMap((each) => each?.id ?? []), note: named.note }
}

export const namesMedia = (text: string) =>
  Object.values(MEDIA_NAMED).some((named) => plainWords(text).search(named) >= 0)

/** "Make Look closer brighter" and "the price of “Look closer”" name a result by its title. */
export function titledIn(text: string, shown: readonly Shown[]) {
  const found = shown.flatMap(({ id, name = '', title = name }) => {
    const note = withoutTitle(withoutTitle(text, title), name)
    return note === text ? [] : { variantIds: [id], note }
  })
  // "The sun, without words" begins as "The sun" does.
  const [named, another] = found.toSorted((a, b) => a.note.length - b.note.length)
  return named?.note.length !== another?.note.length ? named : undefined
}

/**
 * What is said of a result that words name by its title. "Make “Book now” the headline" and "“Book now” instead of
 * “Free returns”" name words, and "new music" no result that is called "New".
 */
export function withoutTitle(text: string, title: string) {
  const name = escaped(title || '¦')
  const named = title.includes(' ') ? `(?:“${name}”|"${name}"|${name})` : `(?:“${name}”|"${name}")`
  return text.replace(
    new RegExp(
      String.raw`(?<=\b(?:[Mm]ake|(?<!(?:[Ii]nstead|place|rid) )of|in|on|for) )${named}(?!\p{L}| the\b)`,
      'u',
    ),
    'it',
  )
}
