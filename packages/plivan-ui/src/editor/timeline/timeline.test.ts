import { expect, test } from 'vitest'
import { TEXT_EDITOR_COPY } from '../editor-copy.ts'
import { dropOf } from './drop-of.ts'
import { rulerKey, ticksOf } from './ruler-ticks.ts'

test('a dragged part lands before the first one whose middle it has not passed', () => {
  const clips = [
    { id: 'a', in: 0, out: 2 },
    { id: 'b', in: 2, out: 4 },
    { id: 'c', in: 4, out: 6 },
    { id: 'd', in: 6, out: 8 },
  ]
  expect(dropOf(clips, 'c', 2.9)).toEqual({ to: 1, at: 2 })
  expect(dropOf(clips, 'c', 9)).toEqual({ to: 3, at: 6 })
})

test('the ruler marks the end of a film that is slightly shorter than a full second', () => {
  const ticks = ticksOf(2.9999, 60)
  expect(ticks.map(({ at }) => at)).toEqual([0, 0.5, 1, 1.5, 2, 2.5, 3])
  expect(ticks.filter(({ labelled }) => labelled).map(({ at }) => at)).toEqual([0, 2])
  expect(ticksOf(0, 60)).toEqual([])
})

test.each([
  ['ArrowRight', false, 9.95, 10],
  ['ArrowDown', true, 0.5, 0],
  ['Home', false, 5, 0],
  ['End', false, 5, 10],
  ['a', false, 5, null],
])('%s (shift %s) at %d s of 10 leads to %s', (key, shiftKey, time, to) => {
  expect(rulerKey({ key, shiftKey }, time, 10)).toBe(to)
})

test.each([
  [59.94, '00:59.9'],
  [65.25, '01:05.3'],
  [3599.96, '1:00:00.0'],
  [-3, '00:00.0'],
])('%d s are written as %s', (seconds, text) => {
  expect(TEXT_EDITOR_COPY.clock(seconds)).toBe(text)
})
