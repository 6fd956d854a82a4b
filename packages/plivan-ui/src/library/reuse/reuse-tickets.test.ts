import { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import { expect, test } from 'vitest'
import { libraryItemOf } from '../../testing/library-items.ts'
import { editTicketBody, recreateChoices, recreateTicketBody, videoPrice } from './reuse-tickets.ts'

const item = libraryItemOf('asset-1', { name: 'First cup', product: 'speckle-mug' })
const MUG = { slug: 'speckle-mug', name: 'Speckle mug' }
const TEAPOT = { slug: 'stone-teapot', name: 'Stone teapot' }
const VASE = { slug: 'fluted-vase', name: 'Fluted stone vase' }

test('a video can be made again for every other product that fits the search', () => {
  const choices = (query: string) => recreateChoices([MUG, TEAPOT, VASE], item, query)
  expect(choices(' ')).toEqual([TEAPOT, VASE])
  expect(choices('VASE  stone')).toEqual([VASE])
})

test('the server takes what the dialogs send', () => {
  const again = recreateTicketBody(item, TEAPOT, 3, '  ')
  expect(again.request).toBe('Make 3 videos of Stone teapot that follow “First cup”.')
  expect(recreateTicketBody(item, TEAPOT, 3, ' In a garden ').request).toMatch(/\nIn a garden$/)
  const change = { words: '', note: '', seconds: null, attachmentIds: ['u1'] }
  const edit = editTicketBody(item, { ...change, reasons: ['Calmer pace'], words: 'No music' })
  expect(edit).toMatchObject({ title: 'First cup: Calmer pace, No music', attachmentIds: ['u1'] })
  // A picture alone is a change too, and a request needs words.
  const withPicture = editTicketBody(item, { ...change, reasons: [] })
  const tooLong = editTicketBody(item, { ...change, reasons: [], words: 'x'.repeat(2000) })
  for (const body of [again, edit, withPicture, tooLong]) {
    expect(CreateTicketSchema.safeParse(body).error).toBeUndefined()
  }
})

test('a video is priced by whole seconds', () => {
  const prices = { image: 8, video: 150 }
  expect([0.4, 9.6, null].map((seconds) => videoPrice(prices, seconds))).toEqual([10, 100, 150])
})
