import { expect, test } from 'vitest'
import { limitsIn } from './limits.ts'
import { ownWordsIn } from './read-brief.ts'

test.each([
  ['A video with a voice-over', [/^Nobody speaks/]],
  ['A video of my bag in Spanish', [/Spanish words in quotation marks/]],
  ['A video with German subtitles, and a GIF', [/GIF/, /German words/]],
  ['סרטון של התיק', [/^I understand English only/]],
  ['Ein Video für mein Café mit Musik', [/^I understand English only/]],
  ['A picture of my bag in dark blue', [/keeps the colour/]],
  ['A picture that says “תיק”, in red letters', []],
  ['A picture of my bag in Italian leather, for the café', []],
  ['Two videos with a crème brûlée', []],
  ['With a deep male voice', [/^Nobody speaks/]],
  ['Without a voiceover, and no narration please', []],
  ['Make the captions Danish', [/^I write in English only\. Danish words/]],
  ['A French press and a Danish design lamp', []],
  ['Two posters and a video', [/no posters/]],
  ['A video of my posters, brighter than on the poster', []],
  ['Design a logo for my bakery', [/no logos/]],
  ['A logo mug video', []],
  ['Can you do one for free?', [/nothing for free/]],
  ['We wrap it for free, and kids eat for free', []],
  ['A carousel with 5 pictures', [/carousel/]],
  ['A picture of the wooden carousel toy', []],
])('“%s” is answered with the limits %j', (request, told) => {
  expect(limitsIn(request)).toEqual(told.map((words) => expect.stringMatching(words)))
})

test.each(['סדנה.jpg (in the attached photo)', 'שרשרת (slug שרשרת)'])(
  'a product called “%s” does not turn an English request into a foreign one',
  (product) => {
    const request = ownWordsIn(`A video for my workshop\n\nProduct: ${product}`)
    expect(limitsIn(request)).toEqual([])
  },
)
