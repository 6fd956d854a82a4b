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
  ['Could it say Free parking?', ['Free parking']],
  ['Change the text to German', []],
  ['A video that says so', []],
  ['It should say DKK 149, not DKK 199', []],
  ['It should say DKK 100 Off Today', ['DKK 100 Off Today']],
  ['It should say “Hello” in the Morning', ['Hello']],
  ['Lovely, could you write handmade in Galway on it?', ['Handmade in Galway']],
  ['Can it also say made by three sisters, and make it square', ['Made by three sisters']],
  [
    'Two videos, one should say good morning, one should say good night',
    ['Good morning', 'Good night'],
  ],
  ['Could you add that they’re too good to share', ['They’re too good to share']],
  ['I want to tell people we ship now. A video, please', ['We ship now']],
  ['Price is $210. And put free engraving on there', ['Free engraving']],
  ['add only 10 spots left', ['Only 10 spots left']],
  ['Write our phone number at the end: 070 123 45 67', ['070 123 45 67']],
  ['Put Books & Beans on it', ['Books & Beans']],
  ['Don’t write handmade on it', []],
  ['Write it bigger, and say what it costs', []],
  ['Write a nice text about the mug', []],
  ['We write each card by hand. I always add free samples', []],
  ['Add that it should be square', []],
  ['Can it say now 10 dollars, and write 20% off on it', []],
  ['Say we ship free, my wife wants that', []],
  ['Add free music and put flowers on it', []],
])('“%s” wants to see %j', (text, quotes) => {
  expect(quotesIn(text)).toEqual(quotes)
  expect(withoutQuotes(text).match(/“”/g) ?? []).toHaveLength(quotes.length)
})
