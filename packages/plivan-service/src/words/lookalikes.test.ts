import { expect, test } from 'vitest'
import { readRequest } from '../orders/read-request.ts'

const products = [{ slug: 'mug', name: 'Mug' }]

test.each([
  ['Call 020 7946 0018. Two videos of the mug', ['call 020 7946 0018']],
  ['Two videos of the mug, +45 12 34 56 08', ['+45 12 34 56 08']],
  ['Two videos of the mug, number 054-123 4567', ['054-123 4567']],
  ['Two videos of the mug, (030) 123456, 55 1234 5678', ['030 123456', '55 1234 5678']],
])('“%s” leaves out %j, whose digits are not read as a number of videos', (text, unread) => {
  const { jobs, wishes, ...read } = readRequest(text, { products })
  expect({ jobs, wishes, unread: read.unread }).toEqual({
    jobs: [{ media: 'video', count: 2, product: 'mug' }],
    wishes: {},
    unread,
  })
})

test.each([
  ['20 sek', { seconds: 20 }, {}],
  ['20 segundos', { seconds: 20 }, {}],
  ['60s', { seconds: 60 }, {}],
  ['a 90s denim one', {}, {}],
  ['90s style', {}, {}],
  ['ages 3-5', {}, {}],
  ['sizes 8, 10 and 12', {}, {}],
  ['it feeds 12', {}, {}],
  ['dries in 60 seconds', {}, {}],
  ['a 5 minute facial', {}, {}],
  ['all our scents in 20 seconds', { seconds: 20 }, {}],
  ['a video that takes 20 seconds', { seconds: 20 }, {}],
  ['size 9:16', { shape: '9:16' }, {}],
  ['it is too long, make it 15', { seconds: 15 }, {}],
  ['20 is too short, 30 would be better', { seconds: 30 }, {}],
  ['price 20 sek', {}, { price: '20 sek' }],
  ['price 512 345 678 kr', {}, { price: '512 345 678 kr' }],
])('“%s” is read as a length, a shape, a price or none of these', (text, wishes, offer) => {
  const read = readRequest(`A video of the mug, ${text}`, { products })
  expect({ wishes: read.wishes, offer: read.offer }).toEqual({ wishes, offer })
})

test.each([
  ['A video of the mug for our sale on May 5', 1],
  ['Our sale is December 1-6. A video of the mug', 1],
  ['A video of the mug, 20% off from 3. to 5. May', 1],
  ['On May 20 make a video of the mug', 1],
  ['Our sale is in May. 3 square ones of the mug', 3],
  ['For May 3 short videos of the mug', 3],
  ['Make 2 August sale videos of the mug', 2],
  ['A video of the mug, set of 4', 1],
  ['Videos of the mug, I want a set of 4', 4],
  ['A set of 4 mug videos', 4],
  ['A video of the mug, ages 3 to 8', 1],
  ['A video of the mug in a box of 6', 1],
  ['A video of the mug. I want two of them', 2],
  ['A video of the mug in a set of 2', 1],
  ['Videos of the mug. There are four', 1],
  ['Videos of the mug, a total of 4', 4],
  ['Only 8 left: a video of the mug', 1],
  ['A video of the mug, 12.5% off', 1],
  ['A video of the mug, 3 for the price of 2', 1],
  ['A video of the mug, £12 for a pack of three', 1],
  ['My boys were 3 and 5 when I made it. A video of the mug', 1],
  ['A video of the mug, it was 20 and now 15 seconds', 1],
  ['3 christmas video of the mug', 3],
  ['A video of the mug, 9 x 16', 1],
  ['A video of the mug, 4 x 5 inches', 1],
  ['A video of the mug, £12 for a big one', 1],
])('“%s” orders this number of videos: %i', (text, count) => {
  expect(readRequest(text, { products }).jobs).toMatchObject([{ media: 'video', count }])
})
