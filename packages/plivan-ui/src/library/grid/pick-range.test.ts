import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { hiddenPicks, libraryPickRange } from './pick-range.ts'

test('selecting a range keeps the order of earlier picks and skips what cannot be picked', () => {
  const before = { anchor: 'b', ids: ['e', 'b'] }
  const order = ['a', 'b', 'c', 'd', 'e']
  const pick = (selection: typeof before, id: string) =>
    libraryPickRange(selection, order, id, (one) => one !== 'd')
  expect(pick(before, 'e')).toEqual({ anchor: 'e', ids: ['e', 'b', 'c'] })
  // If the last pick is no longer on the page, a range pick toggles only the clicked item.
  expect(pick({ ...before, anchor: 'gone' }, 'e')).toEqual({ anchor: 'e', ids: ['b'] })
})

test('a pick that a later page may still list does not count as hidden by the filters', () => {
  const [newest, middle, oldest] = ['03', '02', '01'].map((day) =>
    libraryItemOf(day, { createdAt: `2026-11-${day}T10:00:00Z` }),
  )
  if (!newest || !middle || !oldest) throw new Error('There are three items')
  const hidden = (hasNextPage: boolean) =>
    hiddenPicks([newest, middle, oldest], [middle], hasNextPage).map(({ id }) => id)
  expect(hidden(true)).toEqual(['03'])
  expect(hidden(false)).toEqual(['03', '01'])
})
