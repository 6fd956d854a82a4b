import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createFilmOrder } from './film-order.ts'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const job = { media: 'video', source: '', fit: 'cover', layers: [], edits: null } as const
const files = { addressOf: String, pathOf: String }

test('a page may take any time to draw a film as long as it reports every minute', async () => {
  const order = createFilmOrder(files, 'film', job)
  const ended = vi.fn<(film: unknown) => void>()
  void order.drawn.then(ended)
  for (let minute = 0; minute < 5; minute += 1) {
    await vi.advanceTimersByTimeAsync(59_000)
    order.heard()
  }
  expect(ended).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(ended).toHaveBeenCalledWith(null)
})
