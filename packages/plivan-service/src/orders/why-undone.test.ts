import { expect, test } from 'vitest'
import { whyUndone } from './why-undone.ts'

test.each([
  ['Make it square', true],
  ['I don’t like it, try something else', true],
  ['Let a horse jump over it', false],
  ['Another one, in a hand', false],
])('whether “%s” can be done: %s', (text, can) => {
  expect(whyUndone(text) === undefined).toBe(can)
})
