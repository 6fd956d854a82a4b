import { expect, test } from 'vitest'
import { readRequest } from './read-request.ts'

const products = [{ slug: 'mug', name: 'Mug' }]

test.each([
  ['Call 020 7946 0018. Two videos of the mug', ['call 020 7946 0018']],
  ['Two videos of the mug, +45 12 34 56 08', ['+45 12 34 56 08']],
  ['Two videos of the mug with our number 054-123 4567', ['number 054-123 4567']],
  ['Two videos of the mug, (030) 123456, 55 1234 5678', ['030 123456', '55 1234 5678']],
])('“%s” leaves out %j, and no number of it counts anything', (text, unread) => {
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
  ['price 20 sek', {}, { price: '20 sek' }],
  ['price 512 345 678 kr', {}, { price: '512 345 678 kr' }],
])('“%s” is time or money', (text, wishes, offer) => {
  expect(readRequest(`A video of the mug, ${text}`, { products })).toMatchObject({ wishes, offer })
})
