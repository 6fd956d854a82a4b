import { expect, test } from 'vitest'
import { reuseRecords } from './reuse-records.ts'

test('only a changed record becomes a new object', () => {
  const former = ['a', 'b', 'c'].map((id) => ({ id, text: `About ${id}` }))
  const [a, , c] = former
  const kept = reuseRecords(
    former,
    [
      { id: 'b', text: 'Typed' },
      { id: 'c', text: 'About c' },
      { id: 'a', text: 'About a' },
    ],
    ({ id }) => id,
  )
  expect(kept.map(({ id }) => id)).toEqual(['b', 'c', 'a'])
  expect(kept[1]).toBe(c)
  expect(kept[2]).toBe(a)
})
