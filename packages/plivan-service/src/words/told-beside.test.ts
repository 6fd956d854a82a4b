import { expect, test } from 'vitest'
import { readRequest } from '../orders/read-request.ts'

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
  ['Last month you made 2 videos for me. I need a picture of the lamp', ['1 Lamp']],
  ['People say my photos are too dark. I need a picture of the mug', ['1 Mug']],
  ['Everybody in my family likes the pictures. I need a video of the mug', ['1 Mug']],
  ['My photos are always too blue. Please make two pictures of the lamp', ['2 Lamp']],
  [
    'Two of my friends have videos. My wife does the pictures. You do a video of the mug',
    ['1 Mug'],
  ],
  ['We have a market on Saturday and id love a video of the lamp', ['1 Lamp']],
  ['The café next door posts a video every day. We want a picture of the mug', ['1 Mug']],
  ['I need a blog post about the mug and a picture of the lamp', ['1 Lamp']],
  ['Write me a newsletter about the mug', []],
  ['A video of the mug and some hashtags', ['1 Mug']],
  ['A picture of the lamp with my phone number and my email', ['1 Lamp']],
  ['We do 2 videos of the mug. And a picture of the lamp', ['2 Mug', '1 Lamp']],
  ['We book 2 videos. The mug. And a picture of the lamp', ['2 Mug', '1 Lamp']],
])('“%s” orders %j', (text, ordered) => {
  const { jobs } = readRequest(text, { products })
  expect(jobs.map(({ count, product }) => `${count} ${product}`)).toEqual(ordered)
})

test.each([
  'A square picture of the mug. We already have a video of the lamp',
  'We did two wide videos of the lamp last summer. A square picture of the mug',
  'A square picture of the mug. My neighbour thinks wide videos are nicer',
  'A square picture of the mug. The lamp doesn’t need one',
  'A square picture of the mug. The lamp is our bestseller',
  'Last year we had 20% off, now a square picture of the mug',
  'We want to reach young people. A square picture of the mug',
  'I don’t know how long videos should be. A square picture of the mug',
])('remarks beside an order ask for nothing: %s', (text) => {
  const { jobs, wishes, offer, unread } = readRequest(text, { products })
  expect(jobs).toEqual([{ media: 'image', product: 'Mug', count: 1 }])
  expect({ wishes, offer, unread }).toEqual({ wishes: { shape: '1:1' }, offer: {}, unread: [] })
})

test.each([
  ['An Instagram story video of the mug', ['1 video 9:16']],
  ['A reel ad for the mug', ['1 video 9:16']],
  ['A story picture of the mug', ['1 image 9:16']],
  ['A square post picture of the mug', ['1 image 1:1']],
  ['A square picture instead of a wide video of the mug', ['1 image 1:1']],
  ['A picture of the mug, square rather than wide', ['1 image 1:1']],
])('“%s” orders a single result', (text, ordered) => {
  const { jobs, wishes } = readRequest(text, { products })
  expect(jobs.map(({ count, media }) => `${count} ${media} ${wishes.shape}`)).toEqual(ordered)
})

test.each([
  'Two videos of the mug, square for Instagram and wide for YouTube',
  'Videos of the mug: square for Facebook, wide for our website',
  'two videos of the mug one square one wide',
])('two shapes mean one video in each: %s', (text) => {
  const { jobs } = readRequest(text, { products })
  expect(jobs).toMatchObject([{ count: 2, each: [{ shape: '1:1' }, { shape: '16:9' }] }])
})

test.each([
  'One video of the mug and the lamp',
  'A video with the mug and the lamp',
  'The mug and the lamp in one video',
])('no video shows two products: %s', (text) => {
  const { jobs, together } = readRequest(text, { products })
  expect(jobs).toEqual([{ media: 'video', product: null, count: 1 }])
  expect(together).toEqual(['Mug', 'Lamp'])
})

test.each([
  ['The pictures on our page are old. Can you do a new one of the lamp?', 'image'],
  ['My son made a picture of the lamp, but it is shaky. Can you do a proper one?', 'image'],
  ['We already have pictures of the mug. Now something for the lamp', 'video'],
  ['Before Christmas you made me a picture of the mug. I need a video of the lamp', 'video'],
])('“one” repeats the kind that was mentioned before: %s', (text, media) => {
  expect(readRequest(text, { products }).jobs).toEqual([{ media, product: 'Lamp', count: 1 }])
})

test('the time that the operator has is not the length of a video', () => {
  const { wishes } = readRequest('I only have five minutes. A video of the mug', { products })
  expect(wishes).toEqual({})
})

test('a fault of the last video is a wish for the next one', () => {
  const { jobs, wishes } = readRequest('My last video was too dark. One of the mug', { products })
  expect(jobs).toMatchObject([{ count: 1, product: 'Mug' }])
  expect(wishes).toEqual({ tone: 'light' })
})

test.each([
  ['Hi, happy New Year! A video of the mug, please', undefined],
  ['A video of the mug. Thanks, and a happy new year!', undefined],
  ['Happy New Year 🎉 A video of the mug for Valentine’s', 'Valentine’s Day'],
  ['A happy New Year video of the mug', 'New Year'],
])('a New Year’s greeting is not the occasion of an order: %s', (text, occasion) => {
  expect(readRequest(text, { products }).offer.occasion).toBe(occasion)
})

test.each([
  ['A video of the mug with the first one’s music', ['first one’s music']],
  [
    'A video of the mug with the same music as the last video',
    ['the same music as the last video'],
  ],
  ['A video, square for the mug and wide', ['square for the mug and wide']],
  ['A video of the mug, slow for my mum and fast', ['slow for my mum and fast']],
  ['A video of the mug with calm music, and the price last, please', []],
])('“%s” orders one video, and leaves out %j', (text, left) => {
  const { jobs, unread } = readRequest(text, { products })
  expect(jobs).toEqual([{ media: 'video', product: 'Mug', count: 1 }])
  expect(unread).toEqual(left)
})

test.each([
  ['$20 for the mug, $118 for the lamp. A video of each', []],
  ['A video of the mug, 15 seconds, no wait, 30 seconds', []],
  ['A picture of the lamp instead of a video', []],
  ['A video of the mug. It is for Facebook, so not vertical', ['not vertical']],
  ['A wide video of the mug, not vertical', []],
  ['Only a video of the mug for now. The lamp another time.', []],
  ['A video of the mug pls, doesnt have to be fancy', []],
  ['The mug is sold out. A wide video of the lamp', []],
])('wishes in “%s” that no order takes up are named: %j', (text, left) => {
  expect(readRequest(text, { products }).unread).toEqual(left)
})

test('a phone number beside a photo is named as left out, unlike facts about the product', () => {
  const request = 'A video of my saddle. Strong leather. End with my phone number, 31 22 45 67'
  const { unread } = readRequest(request, { products, isBesidePhoto: true })
  expect(unread.join()).toContain('31 22 45 67')
  expect(unread.join()).not.toContain('leather')
})
