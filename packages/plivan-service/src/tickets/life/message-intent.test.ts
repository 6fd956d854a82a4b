import { expect, test } from 'vitest'
import { answersWithQuestion } from './message-intent.ts'

test.each([
  ['When is it done', true],
  ['whats the difference', true],
  ['How much', true],
  ['How expensive is it', true],
  ['Who buys it most?', true],
  ['How it is made', false],
  ['Where it stands', false],
  ['Who loves plants', false],
  ['What a Monday needs', false],
  ['“Why wait?”', false],
])('asked by the planner, “%s” is a question itself: %s', (answer, isAsking) => {
  expect(answersWithQuestion(answer)).toBe(isAsking)
})
