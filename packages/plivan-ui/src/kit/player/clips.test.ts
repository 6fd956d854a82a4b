import { expect, test } from 'vitest'
import { clipStarts, clipsDuration, finishedOf, locate } from './clips.ts'

/** The end of the source, followed by its beginning. Seconds 2 to 6 were cut out. */
const clips = [
  { id: 'end', in: 6, out: 8 },
  { id: 'start', in: 0, out: 2 },
]

test('the kept clips follow one another without a gap', () => {
  expect(clipStarts(clips)).toEqual([0, 2, 4])
  expect(clipsDuration(clips)).toBe(4)
  expect([clipStarts([]), clipsDuration([])]).toEqual([[0], 0])
})

test.each([
  ['before the start', -1, 'end', 6],
  ['within the first clip', 1.5, 'end', 7.5],
  ['where two clips meet, which belongs to the later one', 2, 'start', 0],
  ['a hair before that', 1.995, 'start', 0],
  ['within the second clip', 3, 'start', 1],
  ['at the very end, which shows the last picture', 4, 'start', 1.95],
  ['past the end', 9, 'start', 1.95],
])('finds the clip and the source time of a moment %s', (_, seconds, id, source) => {
  const found = locate(clips, seconds)
  expect(found.clip).toBe(clips[found.index])
  expect(found.clip.id).toBe(id)
  expect(found.source).toBeCloseTo(source)
})

test('at the end of a very short clip, its beginning is shown', () => {
  expect(locate([{ id: 'blink', in: 3, out: 3.02 }], 1).source).toBe(3)
})

test.each([
  ['in the first clip', 7, 1],
  ['in the second clip', 1, 3],
  ['cut away, nearest to the end of the second clip', 3, 4],
  ['cut away, nearest to the start of the first clip', 5, 0],
  ['cut away, as far from either: the earlier cut', 4, 0],
  ['after all that was kept', 9, 2],
])('finds the finished time of a source moment %s', (_, source, finished) => {
  expect(finishedOf(clips, source)).toBeCloseTo(finished)
})
