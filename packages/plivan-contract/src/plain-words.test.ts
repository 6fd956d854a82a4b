import { expect, test } from 'vitest'
import { meantWords, plainWords } from './plain-words.ts'

test.each([
  ['Thirty-eight Euros', '€38'],
  ['38 €', '€38'],
  ['$50 dollars a day', '$50 a day'],
  ['by fifteen percent, or 20 %', 'by 15%, or 20%'],
  ['Half a dozen  pictures', '6 pictures'],
  ['a couple of reels', '2 reels'],
  ['30 dollars a pair', '$30 a pair'],
  ['thre reels for fourty dollars', '3 reels for $40'],
  ['two hundred bucks', '$200'],
  ['a one-minute film', 'a 1-minute film'],
  ['Someone’s phone', "someone's phone"],
  ['$1,200.50.', '$1,200.50.'],
  ['Our sale on 6. December', 'our sale on 6 december'],
  ['Make it 3. December is near.', 'make it 3. december is near.'],
  ['Ten Papiertüten', '10 papiertüten'],
])('“%s” is compared as “%s”', (text, plain) => {
  expect(plainWords(text)).toBe(plain)
})

const THINGS = [
  /\b(?:video|picture)s?\b/g,
  /\b(?:monday|tuesday)\b/g,
  /“\d”/g,
  /\b(?:dark|bright)\b/g,
]

test.each([
  ['Would you be so kind as to raise it to $48? Thank you!', 'raise it to $48? '],
  ['I would be grateful if you could lower it', 'lower it'],
  ['Sorry to trouble you again, but how many orders?', 'how many orders?'],
  ['If it sells well, raise it', 'if it sells well, raise it'],
  ['Lower it if you can', 'lower it '],
  ['Stop it if there are no sales', 'stop it if there are no sales'],
  ['to 30, sorry, 40 a day', 'to 40 a day'],
  ['Two, no, three videos', '3 videos'],
  ['a 15, no 30 second video', 'a 30 second video'],
  ['30 seconds, or rather 20', '20 seconds'],
  ['Two videos, actually make them 10 seconds', '2 videos, actually make them 10 seconds'],
  ['Two pictures, no wait, one is enough', '1 pictures is enough'],
  ['A video, no pictures', 'a video, no pictures'],
  ['2 videos of Cologne No 5', '2 videos of cologne no 5'],
  ['2 videos of Cologne No. 7, not No. 5', '2 videos of cologne no. 7, not no. 5'],
  ['A picture of the mug, wait, a video', 'a video of the mug'],
  ['orders on Monday, sorry, on Tuesday?', 'orders on tuesday?'],
  ['saying “0” – no, make that “1”', 'saying “1”'],
  ['A dark video, make it bright', 'a bright video'],
  ['It is not dark, sorry, bright', 'it is not bright'],
  // These messages criticise a result. They do not correct an earlier word.
  ['Too dark, make it bright', 'too dark, make it bright'],
  ["I don't like the dark light. Make it bright", "i don't like the dark light. make it bright"],
])('“%s” means “%s”', (text, meant) => {
  expect(meantWords(text, () => THINGS)).toBe(meant)
})
