import { expect, test } from 'vitest'
import { locate } from './locate.ts'

const clips = [
  { id: 'a', in: 4, out: 6 },
  { id: 'b', in: 1, out: 4 },
]

test.each([
  [0, 'a', 4],
  [2, 'b', 1],
  [2.5, 'b', 1.5],
  [7, 'b', 3.999],
])('second %s of a film shows part %s at %s s', (seconds, id, source) => {
  const found = locate(clips, seconds)
  expect([found?.clip.id, found?.source]).toEqual([id, source])
})
