import { expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import { answer, installServer } from '../../testing/stand-in-bridge.ts'
import { rereadSale, saleOnNow, whenSaleSettled } from './sale.ts'

const NOW = Date.parse('2026-03-02T09:00:00Z')
const HOUR_MS = 3_600_000
const saleUntil = (endsAt: string | null) =>
  answer({ sale: { id: 'spring', name: 'Spring', line: '', tag: '20% off', endsAt, before: null } })

test.each([
  ['without an end', null, 'spring', 'spring'],
  ['that ends in an hour', '2026-03-02T10:00:00Z', 'spring', undefined],
  ['that has ended', '2026-03-02T08:00:00Z', undefined, undefined],
  ['that ends after more than a timer can hold', '2026-05-02T09:00:00Z', 'spring', 'spring'],
])('a sale %s', async (_, endsAt, atFirst, later) => {
  vi.useFakeTimers({ now: NOW })
  installServer(() => saleUntil(endsAt))
  await rereadSale()
  expect(saleOnNow()?.id).toBe(atFirst)
  await vi.advanceTimersByTimeAsync(2 * HOUR_MS)
  expect(saleOnNow()?.id).toBe(later)
  vi.useRealTimers()
})

test('a read that takes too long keeps the last sale, and its late answer is dropped', async () => {
  vi.useFakeTimers({ now: NOW })
  installServer(() => saleUntil(null))
  await rereadSale()
  const late = deferred<ReturnType<typeof answer>>()
  installServer(() => late.promise)
  const reading = rereadSale()
  await vi.advanceTimersByTimeAsync(60_000)
  await reading
  late.resolve(answer({ sale: null }))
  await vi.advanceTimersByTimeAsync(1000)
  expect(saleOnNow()?.id).toBe('spring')
  vi.useRealTimers()
})

test('a callback that waits for the sale runs once, after a limited time', async () => {
  vi.useFakeTimers({ now: NOW })
  const impatient = vi.fn<() => void>()
  whenSaleSettled(impatient, 100)
  await vi.advanceTimersByTimeAsync(100)
  expect(impatient).toHaveBeenCalledOnce()

  const patient = vi.fn<() => void>()
  whenSaleSettled(patient, 100)
  installServer(() => saleUntil(null))
  await rereadSale()
  await vi.advanceTimersByTimeAsync(200)
  whenSaleSettled(patient)
  expect([impatient, patient].map((send) => send.mock.calls.length)).toEqual([1, 2])
  vi.useRealTimers()
})
