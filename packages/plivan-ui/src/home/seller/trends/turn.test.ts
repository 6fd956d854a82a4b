import { expect, test } from 'vitest'
import { FIRST_SLIDE, turnTo } from './turn.ts'

const at = (index: number) => ({ ...FIRST_SLIDE, index })

test.each([
  ['the last slide to the next', at(3), 4, 1, { index: 0, leaving: 3, direction: 1 }],
  ['the first slide to the one before', at(0), -1, -1, { index: 3, leaving: 0, direction: -1 }],
  ['a slide to itself', at(2), 2, 1, at(2)],
] as const)('turning from %s', (_, from, to, direction, turn) => {
  expect(turnTo(from, to, direction, 4)).toEqual(turn)
})
