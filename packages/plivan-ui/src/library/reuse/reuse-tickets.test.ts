import { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import { expect, test } from 'vitest'
import { api } from '../../core/api/api.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { REUSE_COPY } from './reuse-copy.ts'
import { editTicketBody, recreateChoices, recreateTicketBody, videoPrice } from './reuse-tickets.ts'

const item = libraryItemOf('asset-1', { name: 'First cup', product: 'speckle-mug' })
const MUG = { slug: 'speckle-mug', name: 'Speckle mug' }
const TEAPOT = { slug: 'stone-teapot', name: 'Stone teapot' }
const VASE = { slug: 'fluted-vase', name: 'Fluted stone vase' }

test('a video can be recreated for every other product that matches the search', () => {
  const choices = (query: string) => recreateChoices([MUG, TEAPOT, VASE], item, query)
  expect(choices(' ')).toEqual([TEAPOT, VASE])
  expect(choices('VASE  stone')).toEqual([VASE])
  // A long name is cut to its slug, which may then end with a hyphen.
  const long = { slug: 'leather-notebook-with-', name: 'Leather notebook with engraving' }
  expect(recreateChoices([long, VASE], { ...item, product: long.slug }, '')).toEqual([VASE])
})

test('the server accepts what the dialogs send', () => {
  const again = recreateTicketBody(item, TEAPOT, 3, '  ')
  expect(again.request).toBe('Make 3 videos of Stone teapot that follow “First cup”.')
  expect(recreateTicketBody(item, TEAPOT, 3, ' In a garden ').request).toMatch(/\nIn a garden$/)
  const change = { words: '', note: '', seconds: null, attachmentIds: ['u1'] }
  const edit = editTicketBody(item, { ...change, reasons: ['Calmer pace'], words: 'No music' })
  expect(edit).toMatchObject({ title: 'First cup: Calmer pace, No music', attachmentIds: ['u1'] })
  // A picture without text is a valid change, but the server requires a text, so one is added.
  const withPicture = editTicketBody(item, { ...change, reasons: [] })
  const tooLong = editTicketBody(item, { ...change, reasons: [], words: 'x'.repeat(2000) })
  for (const body of [again, edit, withPicture, tooLong]) {
    expect(CreateTicketSchema.safeParse(body).error).toBeUndefined()
  }
})

test('the chat makes each change that the dialog offers without asking a question', async () => {
  const { control } = await installDemoService()
  await control('billing/credits', { balance: 10_000 })
  const { items } = await api.library.list({ first: 100 })
  const change = { words: '', note: '', seconds: null, attachmentIds: [] }
  for (const media of ['video', 'image'] as const) {
    const made = items.find((one) => one.media === media && one.ticketId !== null)
    if (!made) throw new Error(`The Library has no ${media}`)
    const bodies = REUSE_COPY.edit.reasons[media].map((reason) =>
      editTicketBody(made, { ...change, reasons: [reason] }),
    )
    for (const body of bodies) {
      const { id } = await api.tickets.create(body, crypto.randomUUID())
      await control('tickets/hurry', { ticket: id })
      const { ticket } = await api.tickets.get(id)
      expect([body.request, ticket.execution.status]).toEqual([body.request, 'waiting_review'])
    }
  }
})

test('the chat carries out the examples in the dialogs without asking a question', async () => {
  const { control } = await installDemoService()
  const { items } = await api.library.list({ first: 100 })
  const made = items.find(({ media, ticketId }) => media === 'video' && ticketId !== null)
  if (!made) throw new Error('The Library has no video')
  const { recreate, edit } = REUSE_COPY
  const example = (placeholder: string) => placeholder.replace('Such as: ', '')
  const change = { reasons: [], note: '', seconds: null, attachmentIds: [] }
  for (const body of [
    recreateTicketBody(made, TEAPOT, 1, example(recreate.notePlaceholder)),
    editTicketBody(made, { ...change, words: example(edit.wordsPlaceholder) }),
  ]) {
    const { id } = await api.tickets.create(body, crypto.randomUUID())
    await control('tickets/hurry', { ticket: id })
    const { ticket } = await api.tickets.get(id)
    expect([body.request, ticket.execution.status]).toEqual([body.request, 'waiting_review'])
  }
})

test('a video is priced by whole seconds', () => {
  const prices = { image: 8, video: 150 }
  expect([0.4, 9.6, null].map((seconds) => videoPrice(prices, seconds))).toEqual([10, 100, 150])
})
