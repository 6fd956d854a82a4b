import { expect, test } from 'vitest'
import { rest } from '../texts.ts'
import { derive } from './derive.ts'

test.each([
  ['up to 50% off', 'up to', '50%', 'off', '50%'],
  ['$19.99 today', '', '$19.99', 'today', '$19.99'],
  ['Free shipping', '', 'Free', 'shipping', ''],
  ['50%off', '', '50%off', '', ''],
  ['Only $5', 'Only', '$5', '', '$5'],
  ['Newest mugs', '', 'Newest mugs', '', ''],
  ['', '', '', '', ''],
])('the offer "%s" is split into its parts', (offer, pre, big, post, number) => {
  const words = derive({ offer })
  expect([words.pre, words.big, words.post]).toEqual([pre, big, post])
  expect(words.numCur + words.numVal + words.numPct).toBe(number)
})

test('the short name of an event has no article', () => {
  expect(derive({ event: 'The spring sale' }).eventShort).toBe('spring sale')
})

test.each([
  ['Get 50% OFF today, at the shop!', '50% off', 'Get today at the shop'],
  ['A mug for $19.99 until 10:30.', '50% off', 'A mug for $19.99 until 10:30'],
  ['50% off.', '50% off', 'Stone mug'],
])('the rest of "%s" leaves out its offer', (sentence, offer, left) => {
  expect(rest(derive({ sentence, offer, line: 'Stone mug' }))).toBe(left)
})
