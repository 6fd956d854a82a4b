import { expect, test } from 'vitest'
import { FLOATS_PER_DOT, fieldPoints } from './field-points.ts'

test('the dots reach beyond the edges of the window and are the same every time', () => {
  const points = fieldPoints(1200, 800)
  expect(points).toHaveLength(80 * 3 * 54 * FLOATS_PER_DOT)
  expect(points.at(0)).toBeLessThan(0)
  expect(points.at(-FLOATS_PER_DOT)).toBeGreaterThan(1200)
  expect(fieldPoints(1200, 800)).toEqual(points)
})

test('the dots are faint at the top and fade out before the bottom', () => {
  const points = fieldPoints(1200, 800)
  const strand = Array.from({ length: 54 }, (_, row) => ({
    y: points[row * FLOATS_PER_DOT + 1] ?? 0,
    opacity: points[row * FLOATS_PER_DOT + 3] ?? 0,
  }))
  const at = (place: number) => strand.find(({ y }) => y >= place)?.opacity
  expect(at(0)).toBeCloseTo(0.3)
  expect(at(200)).toBe(1)
  expect(at(700)).toBeLessThan(0.3)
  expect(at(784)).toBe(0)
})
