import { expect, test } from 'vitest'
import { withoutTakenBack } from './without-taken-back.ts'

test.each([
  ['Make it brighter. No, leave it', 'Fine'],
  ['Make it wide. No wait, leave it as it is', 'Fine'],
  ['Too dark. Ah no, on my phone it looks good. Leave it.', 'Leave it.'],
  ['Make the background green. Actually no, the white is better', 'Fine'],
  ['Make it shorter. Hmm no, forget it', 'Fine'],
  ['Make it shorter. Actually it is fine like this', 'Fine'],
  ['Make it slower, no never mind, make it brighter', 'make it brighter'],
  ['My husband thinks it should be square, but I like it tall', 'Fine'],
  ['My mother finds it too fast. I don’t.', 'Fine'],
  ['A video of the mug. My husband thinks it is silly but I like it', 'A video of the mug'],
])('of “%s”, “%s” is still wanted', (text, left) => {
  expect(withoutTakenBack(text).replace(/^[,.\s]+/, '')).toBe(left)
})

test.each([
  'The first one brighter. The second is great, leave it',
  'The first one brighter. The second one is perfect. Leave it as it is.',
  'Make it brighter. Actually, it’s too slow',
  'The first one brighter. Actually, the second one is perfect',
  'Make it warmer. Actually, it looks better in square',
  'Make it brighter. No, warmer',
  'My wife finds it too dark',
  'Never mind, thanks',
])('nothing is taken back in “%s”', (text) => {
  expect(withoutTakenBack(text)).toBe(text)
})
