import { expect, test, vi } from 'vitest'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { resetAccountState } from '../sign-out.ts'
import { createAdapterSlot } from './adapter-slot.ts'
import { derive } from './derive.ts'
import { createSaleAdapter, NO_SALE, saleOf } from './sale-adapter.ts'
import { createSeenAdapter } from './seen-adapter.ts'

test('an adapter is built when it is first needed and emptied at every sign-out', () => {
  const adapter = { reset: vi.fn<() => void>() }
  const build = vi.fn<() => typeof adapter>(() => adapter)
  const slot = createAdapterSlot(build)
  resetAccountState()
  expect(build).not.toHaveBeenCalled()

  expect([slot.get(), slot.get()]).toEqual([adapter, adapter])
  expect(build).toHaveBeenCalledOnce()
  resetAccountState()
  expect(adapter.reset).toHaveBeenCalledOnce()

  const standIn = { reset: vi.fn<() => void>() }
  const putBack = slot.replace(standIn)
  expect(slot.get()).toBe(standIn)
  putBack()
  expect(slot.get()).toBe(adapter)
})

test('a reading of several stores is computed again only when one of them changed', () => {
  let state = {}
  const source = { getState: () => state, subscribe: () => () => {} }
  const compute = vi.fn<() => object>(() => ({}))
  const reading = derive([source, { ...source, getState: () => 'still' }], compute)
  expect(reading.getSnapshot()).toBe(reading.getSnapshot())
  state = {}
  reading.getSnapshot()
  expect(compute).toHaveBeenCalledTimes(2)
})

const sale = { code: 'FERN10', pct: 10, text: 'Ten off' }

test.each([
  [{ sale }, { active: true, ...sale }],
  [{ sale: { ...sale, pct: '10' } }, NO_SALE],
  [null, NO_SALE],
])('the stored sale %j', (stored, expected) => {
  expect(saleOf(stored)).toEqual(expected)
})

test('a discount that the server refuses is no discount', async () => {
  installServer((request) =>
    request.startsWith('GET') ? answer({ entries: [] }) : refusal(403, 'FORBIDDEN'),
  )
  const adapter = createSaleAdapter()
  await adapter.load()
  expect(await adapter.createDiscount('FERN10', 10, 'Ten off')).toEqual({ ok: false })
  expect(adapter.getSnapshot()).toMatchObject({ sale: NO_SALE, saved: false, error: 'Refused' })
})

test('the tour counts as seen at once, and keeps the other flag on the server', async () => {
  const written: unknown[] = []
  installServer((request, body) => {
    if (request.startsWith('GET')) {
      return answer({ entries: [{ key: 'seen', value: { assistant: true } }] })
    }
    written.push(body)
    return answer({ key: 'seen', value: { assistant: true, tour: true } })
  })
  const adapter = createSeenAdapter()
  expect(adapter.getSnapshot()).toMatchObject({ assistant: null, tour: null })

  const remembering = adapter.remember('tour')
  expect(adapter.getSnapshot().tour).toBe(true)
  await remembering
  await adapter.remember('tour')
  expect(written).toEqual([{ value: { assistant: true, tour: true } }])
})
