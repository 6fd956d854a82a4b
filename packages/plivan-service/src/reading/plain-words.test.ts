import { expect, test } from 'vitest'
import { plainWords } from './plain-words.ts'

test.each([
  ['Thirty-eight Euros', '€38'],
  ['38 €', '€38'],
  ['$50 dollars a day', '$50 dollars a day'],
  ['by fifteen percent, or 20 %', 'by 15%, or 20%'],
  ['Half a dozen  pictures', '6 pictures'],
  ['a couple of reels', '2 reels'],
  ['two hundred bucks', '$200'],
  ['a one-minute film', 'a 1-minute film'],
  ['Someone’s phone', "someone's phone"],
  ['$1,200.50.', '$1,200.50.'],
])('“%s” is compared as “%s”', (text, plain) => {
  expect(plainWords(text)).toBe(plain)
})
