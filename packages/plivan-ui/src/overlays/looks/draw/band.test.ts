import { expect, test } from 'vitest'
import { bandPeriod } from './band.ts'

test.each([
  [5, 10, 3.333],
  [1, 10, 10],
  [1, 9, 15],
  [0, 10, 3.333],
  [undefined, 0, 3],
  [20, 10, 1.429],
])('a band of speed %s in %s s loops every %s s', (speed, duration, seconds) => {
  expect(bandPeriod(speed, duration)).toBeCloseTo(seconds, 3)
})
