import { expect, test } from 'vitest'
import { shotsOf } from './shots.ts'

const words = { lines: ['Hello.', 'Again.'], name: 'Mug', price: '', call: '' }

test.each([5, 15, 30, 60])('the shots of %i seconds follow each other up to the end', (seconds) => {
  const shots = shotsOf({ seconds, look: 1, words, hasPhoto: true })
  expect(shots.map(({ start }) => start)).toEqual([0, ...shots.slice(0, -1).map(({ end }) => end)])
  expect(shots[0]?.text).toBe('Hello.')
  expect(shots.at(-1)).toMatchObject({ kind: 'end', end: seconds })
  expect(Math.max(...shots.map(({ start, end }) => end - start))).toBeLessThan(5.5)
})
