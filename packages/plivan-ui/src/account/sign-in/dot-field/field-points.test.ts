import { expect, test } from 'vitest'
import { FLOATS_PER_DOT, fieldPoints } from './field-points.ts'

test('a field reaches beyond its edges and is the same every time', () => {
  const points = fieldPoints(1200, 800)
  expect(points).toHaveLength(80 * 3 * 54 * FLOATS_PER_DOT)
  expect(points.at(0)).toBeLessThan(0)
  expect(points.at(-FLOATS_PER_DOT)).toBeGreaterThan(1200)
  expect(fieldPoints(1200, 800)).toEqual(points)
})
