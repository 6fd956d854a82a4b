import { expect, test } from 'vitest'
import { libraryItemOf } from '../../../testing/library-items.ts'
import { openingCreative, readyCreatives } from './mission-creatives.ts'

const LIST = [
  { id: 'a', title: 'Breathe out' },
  { id: 'b', title: 'Pet portrait · unboxing' },
  { id: 'c', title: 'Gift boxes' },
]

test.each([
  ['the one that the task names', { creativeId: 'c', title: 'unboxing' }, 'c'],
  ['by a word of its title', { creativeId: 'gone', title: 'Run the UNBOXING reel' }, 'b'],
  ['only by whole words', { title: 'For pets and portraits' }, 'a'],
  ['never by a short or usual word', { title: 'To run the reel' }, 'a'],
  ['else the newest', {}, 'a'],
])('a mission begins with %s', (_, preset, id) => {
  expect(openingCreative(LIST, preset)?.id).toBe(id)
})

test('only finished and approved creatives can run', () => {
  const items = [
    libraryItemOf('film', { name: ' ', ticketTitle: 'Autumn' }),
    libraryItemOf('to-review', { verdict: 'pending' }),
    libraryItemOf('photo', { media: 'image', type: 'image', source: 'upload' }),
    libraryItemOf('own-film', { source: 'upload' }),
  ]
  expect(readyCreatives(items).map(({ id, title }) => `${id} ${title}`)).toEqual([
    'film Autumn',
    'own-film own-film',
  ])
})
