import { expect, test } from 'vitest'
import { nameAnswered } from './name-answered.ts'

test.each([
  ['Luna', 'Luna', ''],
  ['It’s called the Tour Saddle.', 'Tour Saddle', ''],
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
  ['it has no name yet', null, ''],
  ['no name, just the price', null, ''],
  ['idk', null, ''],
  ['no', null, ''],
])('the answer “%s” names %s', (answer, name, more) => {
  expect(nameAnswered(answer)).toEqual({ name, more })
})
