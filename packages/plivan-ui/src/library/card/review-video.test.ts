import type { Variant } from '@plivan/contract/records/variant.ts'
import { expect, test, vi } from 'vitest'
import { z } from 'zod'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { installDemoService } from '../../testing/demo-service.ts'
import { resultsToReview } from '../../work/results/to-review.ts'
import { reviewVideo } from './review-video.ts'

const refTo = (result?: Variant) => ({
  ticketId: result?.ticketId ?? '',
  variantId: result?.id ?? '',
  version: 1,
})

test('a change request applies to the video it was typed for, even if it names another', async () => {
  const { control } = await installDemoService()
  const request = 'Two videos of the Dusk lamp'
  const put = await control('tickets/state', { state: 'results', request })
  const { id } = z.object({ id: z.string() }).parse(put)
  const shown = await usePlivan.getState().loadTicket(id)
  const second = shown?.ticket.variants.filter(({ status }) => status === 'pending')[1]
  await reviewVideo(refTo(second), 'decline', 'video', 'Slower, like the first one')
  const { ticket } = (await usePlivan.getState().loadTicket(id)) ?? {}
  const asked = ticket?.variants.filter(({ feedback }) => feedback.length > 0)
  expect(asked?.map((result) => result.id)).toEqual([second?.id])
})

test.each(['Two videos of a lamp', 'A video of the Dusk lamp and one of the Fluted vase'])(
  'the last verdict marks a chat as read, even if it was never opened: %s',
  async (request) => {
    const { control } = await installDemoService()
    const put = await control('tickets/state', { state: 'results', request })
    const { id } = z.object({ id: z.string() }).parse(put)
    const { loadBoard, loadTicket } = usePlivan.getState()
    await loadBoard()
    const unread = async () => (await loadTicket(id))?.unread.count
    const waiting = Object.values(usePlivan.getState().tickets)
      .filter((ticket) => ticket.id === id || ticket.parentRemoteId === `remote-${id}`)
      .flatMap(resultsToReview)
    expect(waiting).toHaveLength(2)
    const [first, last] = waiting
    await reviewVideo(refTo(first), 'approve', 'video')
    expect(await unread()).toBeGreaterThan(0)
    await reviewVideo(refTo(last), 'approve', 'video')
    await vi.waitFor(async () => expect(await unread()).toBe(0))
  },
)
