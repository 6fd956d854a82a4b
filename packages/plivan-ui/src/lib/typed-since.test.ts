import { expect, test } from 'vitest'
import { isStillSentText, typedSince } from './typed-since.ts'

const SENT = 'Two vidoes of the mug'

test.each([
  ['typed on', `${SENT} with calm music`, 'with calm music'],
  ['corrected', 'Two videos of the mug', 'Two videos of the mug'],
  ['emptied', '', ''],
])('the text that stays in the field after a sent text was %s', (_, now, left) => {
  expect(typedSince(SENT, now)).toBe(left)
})

test.each([
  ['Two pictures of the mug', true],
  [`${SENT}, please`, true],
  ['Two p', false],
  ['A picture of the vase', false],
  ['', false],
])('%j continues the sent text: %s', (now, is) => {
  expect(isStillSentText(SENT, now)).toBe(is)
})
