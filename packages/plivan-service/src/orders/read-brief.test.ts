import { expect, test } from 'vitest'
import { ownWordsIn, readBrief } from './read-brief.ts'

const PICTURES = `Product: Blue bowl (new in the shop)
Make: 6 images
Scenes: 2 pictures in a room, 1 picture from close by, 1 gift picture, 1 picture from above, 1 “On a plate”
Layout: Portrait, 4:5
Notes:
A red ribbon`

test('each picture of an order gets the scene that was chosen for it', () => {
  const { product, order } = readBrief(PICTURES) ?? {}
  expect(product).toEqual({ name: 'Blue bowl', slug: undefined })
  expect(order?.takes.map(({ name, scene }) => [name, scene])).toEqual([
    ['Picture in a room', 'room'],
    ['Picture in a room 2', 'room'],
    ['Picture from close by', 'close'],
    ['Gift picture', 'gift'],
    ['Picture from above', 'above'],
    ['Studio picture', 'studio'],
  ])
  expect(ownWordsIn(PICTURES)).toBe('On a plate\nA red ribbon')
})

test('a gift reaction video shows the product as a gift', () => {
  const script = (type: string) =>
    `${type} · 15 s · Opening: Hm? / Middle: Then this. / Last line: Blue bowl. / Why: Short`
  const { order } =
    readBrief(`Product: Blue bowl [blue-bowl]
Make: 2 videos
Video 1 · ${script('Gift reaction')}
Video 2 · ${script('Close-up')}
Layout: Square, 1:1`) ?? {}
  const told = { line: 'Hm?', script: 'Hm? Then this. Blue bowl.' }
  expect(order?.takes).toMatchObject([
    { ...told, wishes: { isGift: true } },
    { script: told.script },
  ])
  expect(order?.takes[1]).not.toHaveProperty('wishes')
})

test.each([
  'Picked by Zorvel Marketing: it has no ad yet. Make 3 fresh ad videos.',
  'Make an ad from the attached files.',
])('“%s” is added by the application and not read as a wish', (line) => {
  expect(ownWordsIn(`In red\n${line}`).trim()).toBe('In red')
})

test('a signature is not read as a wish, but other lines after a “Thanks” are', () => {
  const request = 'A video of the lamp.\nThanks!'
  expect(ownWordsIn(`${request}\nAnna Miller\n12 Park Square`)).not.toMatch(/Anna|Square/)
  for (const asked of [`${request}\nSquare`, 'Thanks for the first one!\nLamp\n30 seconds']) {
    expect(ownWordsIn(asked)).toBe(asked)
  }
  const named = 'A video, please. Thanks\nDusk Lamp\nFor my sister'
  expect(ownWordsIn(named, [{ name: 'Dusk lamp' }])).toBe(named)
})
