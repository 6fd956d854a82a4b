import { expect, test } from 'vitest'
import { readNote, readRequest } from '../../orders/read-request.ts'

const products = ['Mug', 'Lamp'].map((name) => ({ slug: name, name }))
const request = (text: string) => ({ ...readRequest(text, { products }), sure: undefined })
const note = (text: string) => ({ ...readNote(text, products), sure: undefined })

const TALK = [
  'Our summer has been very slow.',
  'It’s for my customers in Bristol.',
  'We open a second shop in March.',
  'My accountant says we must sell more.',
  'Yesterday a customer broke three of them.',
  'I was up all night packing orders.',
  'You are a lifesaver.',
  'It’s pouring with rain here.',
  'We make everything by hand in a small studio.',
  'A journalist wants to write about us.',
  'I have no idea about marketing.',
  'It’s going on our newsletter tomorrow.',
  'How are you today?',
  'Isn’t it a lovely day?',
  'We made $30 more this week.',
  'My last video was 30 seconds and nobody watched it to the end.',
]

test.each(TALK)('“%s” changes nothing about what is asked for beside it', (talk) => {
  for (const order of [
    'A wide video of the mug.',
    'Two pictures of the lamp for $22.',
    'A video of the lamp, 20% off until Friday.',
  ]) {
    expect(request(`${talk} ${order}`)).toEqual(request(order))
    expect(request(`${order} ${talk}`)).toEqual(request(order))
  }
  for (const change of ['Make it brighter.', 'No music.', 'Change the price to $24.']) {
    expect(note(`${talk} ${change}`)).toEqual(note(change))
    expect(note(`${change} ${talk}`)).toEqual(note(change))
  }
})

test.each([
  ['My wife thinks it’s too dark', { tone: 'light' }],
  ['My daughter says it should be square', { shape: '1:1' }],
  ['I was hoping for something warmer', { tone: 'warm' }],
  ['A friend tells me that it should be brighter', { tone: 'light' }],
  ['My team prefers it without music', { music: null }],
  ['Can it be without music?', { music: null }],
  ['We lowered the price to $18', { price: '$18' }],
  ['Why is it so dark?', { tone: 'light' }],
])('a remark can ask for a change: %s', (text, wishes) => {
  expect(note(text).wishes).toEqual(wishes)
})

test.each([
  ['I see a cable in the corner', 'cable'],
  ['There is a dog in it', 'dog'],
  ['My dog should be in it', 'dog'],
  ['Put the dog away', 'dog'],
  ['The handle disappeared', 'handle'],
  ['We want flowers next to it', 'flowers'],
  ['I expected confetti', 'confetti'],
  ['Flowers scattered around it', 'flowers'],
  ['The dog sits beside it', 'dog'],
])('“%s” is named as something that cannot be followed', (text, named) => {
  expect(note(`Make it brighter. ${text}`).unread.join()).toContain(named)
})

test.each([
  ['My boss asked for two pictures of the lamp', 2, 'Lamp'],
  ['I promised my customers a video of the mug', 1, 'Mug'],
  ['Our landlord wants two videos of the lamp for his lobby', 2, 'Lamp'],
  ['It’s raining and I need a picture of the mug', 1, 'Mug'],
])('what other people want counts as an order: %s', (text, count, product) => {
  expect(request(text)).toMatchObject({ jobs: [{ count, product }], unread: [] })
})
