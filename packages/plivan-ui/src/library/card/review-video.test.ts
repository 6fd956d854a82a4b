import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import { reviewVideo } from './review-video.ts'

test('words that are written at one video change that one, whatever else they name', async () => {
  const { control } = await installDemoService()
  const request = 'Two videos of the Dusk lamp'
  const put = await control('tickets/state', { state: 'results', request })
  const { id } = z.object({ id: z.string() }).parse(put)
  const shown = await usePlivan.getState().loadTicket(id)
  const second = shown?.ticket.variants.filter(({ status }) => status === 'pending')[1]
  await reviewVideo(id, 'decline', second?.id ?? '', 'video', 'Slower, like the first one')
  const { ticket } = (await usePlivan.getState().loadTicket(id)) ?? {}
  const asked = ticket?.variants.filter(({ feedback }) => feedback.length > 0)
  expect(asked?.map((result) => result.id)).toEqual([second?.id])
})

test('the last verdict ends the news of a chat that nobody opens', async () => {
  const { control } = await installDemoService()
  const put = await control('tickets/state', { state: 'results', request: 'Two videos of a lamp' })
  const { id } = z.object({ id: z.string() }).parse(put)
  const read = () => usePlivan.getState().loadTicket(id)
  const unread = async () => (await read())?.unread.count
  const shown = await read()
  const waiting = shown?.ticket.variants.filter(({ status }) => status === 'pending') ?? []
  const [first = '', last = ''] = waiting.map((variant) => variant.id)
  await reviewVideo(id, 'approve', first, 'video')
  expect(await unread()).toBeGreaterThan(0)
  await reviewVideo(id, 'approve', last, 'video')
  await vi.waitFor(async () => expect(await unread()).toBe(0))
})
