import { expect, test, vi } from 'vitest'
import { memoizeEach } from './memoize-each.ts'

test('the result for a record is computed again only if another argument changes', () => {
  const make = vi.fn<(record: object, more?: string) => object>(() => ({}))
  const remembered = memoizeEach(make)
  const record = {}
  const first = remembered(record)
  expect(remembered(record, undefined)).toBe(first)
  expect(remembered(record, 'more')).not.toBe(first)
  expect(make).toHaveBeenCalledTimes(2)
})
