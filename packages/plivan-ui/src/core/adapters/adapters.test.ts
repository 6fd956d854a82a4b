import { SetStateSchema, type StateEntry } from '@plivan/contract/records/state.ts'
import { expect, test, vi } from 'vitest'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { resetAccountState } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { createAdapterSlot } from './adapter-slot.ts'
import { derive } from './derive.ts'
import { createSaleAdapter, NO_SALE, saleOf } from './sale-adapter.ts'
import { createSeenAdapter } from './seen-adapter.ts'

test('the first use builds an adapter, and every sign-out empties it', () => {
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

test('a derived value is computed again only after one of its stores has changed', () => {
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

test('a discount that the server refuses does not show', async () => {
  installServer((request) =>
    request.startsWith('GET') ? answer({ entries: [] }) : refusal(403, 'FORBIDDEN'),
  )
  const adapter = createSaleAdapter()
  await adapter.load()
  expect(await adapter.createDiscount('FERN10', 10, 'Ten off')).toEqual({ ok: false })
  expect(adapter.getSnapshot()).toMatchObject({ sale: NO_SALE, saved: false, error: 'Refused' })
})

test('the tour counts as seen at once, and the other flag stays on the server', async () => {
  usePlivan.setState({ session: sessionOf('ada') })
  const written: unknown[] = []
  let entry: StateEntry = { key: 'seen', value: { assistant: true }, version: 1 }
  installServer((request, body) => {
    if (request.startsWith('GET')) return answer({ entries: [entry] })
    const { value } = SetStateSchema.parse(body)
    written.push(value)
    entry = { key: 'seen', value, version: 2 }
    return answer(entry)
  })
  const adapter = createSeenAdapter()
  expect(adapter.getSnapshot()).toMatchObject({ assistant: null, tour: null })

  const remembering = adapter.remember('tour')
  expect(adapter.getSnapshot().tour).toBe(true)
  await remembering
  await adapter.remember('tour')
  expect(written).toEqual([{ assistant: true, tour: true }])
})
