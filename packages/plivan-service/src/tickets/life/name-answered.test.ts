import { expect, test } from 'vitest'
import { nameAnswered } from './name-answered.ts'

test.each([
  ['Luna', 'Luna', ''],
  ['It’s called the Tour Saddle.', 'Tour Saddle', ''],
  ['The mug is called Heron.', 'Heron', ''],
  ['name to be written Gulmohar Set', 'Gulmohar Set', ''],
  ['Just linen tea towels', 'Linen tea towels', ''],
  ['we call it the Big Ben. its a clock', 'Big Ben', ''],
  ['a leather wallet', 'Leather wallet', ''],
  ['Luna, 12 euros', 'Luna', '12 euros'],
  ['my fig jam costs 6.50', 'Fig jam', 'costs 6.50'],
  ['No. 5', 'No. 5', ''],
  ['The Second One', 'The Second One', ''],
  ['Good Night', 'Good Night', ''],
  ['Never Mind the Rain', 'Never Mind the Rain', ''],
  ['Surprise Box', 'Surprise Box', ''],
  ['It’s called “Moonrise”', 'Moonrise', ''],
  ['A blue glazed vase that my wife paints herself', 'Blue glazed vase', ''],
  ['my granddaughter makes them, we call them Lumi', 'Lumi', ''],
  ['idk, just call it the candle trio', 'Candle trio', ''],
  ['we sell them as Glow Trio', 'Glow Trio', ''],
  ['Mr. Wick’s candle holders', 'Mr. Wick’s candle holders', ''],
  ['Ember & Co. brass candle holders', 'Ember & Co. brass candle holders', ''],
  ['The Lumi set, and make it 30 seconds', 'The Lumi set', 'make it 30 seconds'],
  ['Whatever Works', 'Whatever Works', ''],
  ['it has no name yet', null, ''],
  ['it doesn’t have a name yet', null, ''],
  ['I haven’t named them', null, ''],
  ['no idea, you pick one', null, ''],
  ['whatever you like', null, ''],
  ['can you suggest a name?', null, ''],
  ['no name, just the price', null, ''],
  ['idk', null, ''],
  ['no', null, ''],
])('the answer “%s” names %s', (answer, name, more) => {
  expect(nameAnswered(answer)).toEqual({ name, more })
})
