import { expect, test } from 'vitest'
import { readRequest } from './read-request.ts'

const products = ['Mug', 'Lamp'].map((name) => ({ slug: name, name }))

test.each([
  ['We love the mug. A picture of the lamp', ['1 Lamp']],
  ['I would like 2 videos of the mug. And a picture of the lamp', ['2 Mug', '1 Lamp']],
  ['I’m looking for a video of the mug. And a picture of the lamp', ['1 Mug', '1 Lamp']],
  ['We love the mug. A video of it and a picture of the lamp', ['1 Mug', '1 Lamp']],
  ['We love the mug. A video, and a picture of the lamp', ['1 Mug', '1 Lamp']],
  ['We love the mug. Do a video and one of the lamp', ['1 Mug', '1 Lamp']],
  ['We love the mug. Do a video, then one of the lamp', ['1 Mug', '1 Lamp']],
  ['The mug did great! Can we have one more video, one for the lamp?', ['1 Lamp']],
  ['The mug, the lamp and our tea are back. A video', ['1 Mug', '1 Lamp']],
  ['The mug is new, the lamp is new too: a video of both', ['1 Mug', '1 Lamp']],
  ['The first video is of the mug, the second is of the lamp', ['1 Mug', '1 Lamp']],
  ['I posted 3 videos last month and nobody watched them. A video of the mug', ['1 Mug']],
  ['We do 2 videos of the mug. And a picture of the lamp', ['2 Mug', '1 Lamp']],
  ['We book 2 videos. The mug. And a picture of the lamp', ['2 Mug', '1 Lamp']],
])('“%s” orders %j', (text, ordered) => {
  const { jobs } = readRequest(text, { products })
  expect(jobs.map(({ count, product }) => `${count} ${product}`)).toEqual(ordered)
})

test('somebody’s own time is no length of a video', () => {
  const { wishes } = readRequest('I only have five minutes. A video of the mug', { products })
  expect(wishes).toEqual({})
})

test('what was wrong last time is wished to be better', () => {
  const { jobs, wishes } = readRequest('My last video was too dark. One of the mug', { products })
  expect(jobs).toMatchObject([{ count: 1, product: 'Mug' }])
  expect(wishes).toEqual({ tone: 'light' })
})

test.each([
  ['Hi, happy New Year! A video of the mug, please', undefined],
  ['A video of the mug. Thanks, and a happy new year!', undefined],
  ['Happy New Year 🎉 A video of the mug for Valentine’s', 'Valentine’s Day'],
  ['A happy New Year video of the mug', 'New Year'],
])('whoever greets somebody orders nothing for that day: %s', (text, occasion) => {
  expect(readRequest(text, { products }).offer.occasion).toBe(occasion)
})
