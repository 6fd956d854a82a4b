import { expect, test } from 'vitest'
import { quotesIn, withoutQuotes } from './quotes.ts'

test.each([
  ['The video should say Your first bike', ['Your first bike']],
  ['Make the text say Back in stock!', ['Back in stock!']],
  ['A mug saying Monday, solved, with calm music', ['Monday, solved']],
  ['It says Coffee with a friend and make it square', ['Coffee with a friend']],
  ['Headline: Lights on, price 99 dollars', ['Lights on']],
  ['With the words Slow Sunday on it, square', ['Slow Sunday']],
  ['Put the words Slow Sunday on a picture of the mug', ['Slow Sunday']],
  ['With the words Put a ring on it', ['Put a ring on it']],
  ['With the words Your name on it', ['Your name on it']],
  ['It should say Dance on it', ['Dance on it']],
  ['End with the words Order by Friday. 10 seconds', ['Order by Friday']],
  ['Change the text to One for all', ['One for all']],
  ['Change the text to German', []],
  ['A video that says so', []],
  ['It should say DKK 149, not DKK 199', []],
  ['It should say DKK 100 Off Today', ['DKK 100 Off Today']],
  ['It should say “Hello” in the Morning', ['Hello']],
])('“%s” wants to see %j', (text, quotes) => {
  expect(quotesIn(text)).toEqual(quotes)
  expect(withoutQuotes(text).match(/“”/g) ?? []).toHaveLength(quotes.length)
})
