import type { MetaTargeting } from '@plivan/contract/records/meta-tree.ts'
import type { AccountBooks, Span } from '../figures/account-books.ts'
import { countriesOf, peopleOf } from '../figures/audience-shares.ts'
import { type Segment, splitTally } from '../figures/split.ts'
import { addTally, emptyTally, type Tally } from '../figures/tally.ts'

const COUNTRIES_MAX = 5

/** The figures of a period by age and gender. The rows add up to the total of the period. */
export const byAgeGender = (books: AccountBooks[], span: Span) =>
  gather(books, span, peopleOf, ({ age, gender }) => `${age} ${gender}`).map(
    ({ segment, tally }) => ({
      age: segment.age,
      gender: segment.gender,
      tally,
    }),
  )

/**
 * Returns the figures of a period by country. Countries with little spend are combined under
 * "other".
 */
export function byCountry(books: AccountBooks[], span: Span) {
  const rows = gather(books, span, countriesOf, ({ country }) => country)
    .map(({ segment, tally }) => ({ key: segment.country, country: segment.country, tally }))
    .toSorted((a, b) => b.tally.spend - a.tally.spend)
  const rest = rows.slice(COUNTRIES_MAX)
  if (rest.length === 0) return rows
  const other = { key: 'other', country: null, tally: emptyTally() }
  for (const { tally } of rest) addTally(other.tally, tally)
  return [...rows.slice(0, COUNTRIES_MAX), other]
}

/** Splits the figures of each ad set by its own audience, and adds up identical segments. */
function gather<One extends Segment>(
  books: AccountBooks[],
  span: Span,
  segmentsOf: (targeting: MetaTargeting) => One[],
  keyOf: (segment: One) => string,
) {
  const rows = new Map<string, { segment: One; tally: Tally }>()
  for (const { adSets, byId } of books) {
    const tallyOf = byId(span)
    for (const { id, targeting } of adSets) {
      const segments = segmentsOf(targeting)
      for (const [at, tally] of splitTally(tallyOf(id), segments).entries()) {
        const segment = segments[at]
        if (!segment) continue
        const row = rows.get(keyOf(segment)) ?? { segment, tally: emptyTally() }
        addTally(row.tally, tally)
        rows.set(keyOf(segment), row)
      }
    }
  }
  return [...rows.values()]
}
