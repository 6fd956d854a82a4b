import { expect, test } from 'vitest'
import { nextSort, sortedBy } from './data-table-sort.ts'

const ROWS = [
  { name: 'ad 10', spend: 5 },
  { name: 'Ad 9', spend: null },
  { name: 'ad 1', spend: 80 },
  { name: 'candles', spend: 5 },
]
type Row = (typeof ROWS)[number]

test.each([
  ['figures', ({ spend }: Row) => spend, false, ['ad 10', 'candles', 'ad 1', 'Ad 9']],
  ['the largest first', ({ spend }: Row) => spend, true, ['ad 1', 'ad 10', 'candles', 'Ad 9']],
  ['words', ({ name }: Row) => name, false, ['ad 1', 'Ad 9', 'ad 10', 'candles']],
  ['nothing', undefined, true, ['ad 10', 'Ad 9', 'ad 1', 'candles']],
])('rows are sorted by %s', (_, valueOf, down, expected) => {
  expect(sortedBy(valueOf, down)(ROWS).map(({ name }) => name)).toEqual(expected)
})

test('a second press reverses the order, a press on another column starts afresh', () => {
  const spend = { id: 'spend', num: true }
  const first = nextSort(spend)
  expect(first).toEqual({ column: 'spend', down: true })
  expect(nextSort(spend, first)).toEqual({ column: 'spend', down: false })
  expect(nextSort({ id: 'name' }, first)).toEqual({ column: 'name', down: false })
})
