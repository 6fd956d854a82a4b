import { SetStateSchema, type StateEntry } from '@plivan/contract/records/state.ts'
import { expect, test, vi } from 'vitest'
import { sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { resetLocalState } from '../sign-out.ts'
import { usePlivan } from '../store/plivan-store.ts'
import { derive } from './derive.ts'
import { registerAdapter, getAdapters, setAdapters } from './registry.ts'
import { createRealSaleAdapter, NO_SALE, saleOf } from './sale-adapter.ts'
import { createRealSeenAdapter } from './seen-adapter.ts'

declare module './registry.ts' {
  interface Adapters {
    lamp: { colour: string; reset: () => void }
  }
}

test('an adapter is built when it is first read, and reset at every sign-out', () => {
  const reset = vi.fn<() => void>()
  const build = vi.fn<() => { colour: string; reset: () => void }>(() => ({ colour: 'red', reset }))
  registerAdapter('lamp', build)
  resetLocalState()
  expect(build).not.toHaveBeenCalled()

  const { lamp } = getAdapters()
  const putBack = setAdapters({ lamp: { colour: 'blue', reset: vi.fn<() => void>() } })
  expect(getAdapters().lamp.colour).toBe('blue')
  putBack()
  expect(getAdapters().lamp).toBe(lamp)
  expect(build).toHaveBeenCalledOnce()
  resetLocalState()
  expect(reset).toHaveBeenCalledOnce()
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
])('a stored sale is used only if it is valid: %j', (stored, expected) => {
  expect(saleOf(stored)).toEqual(expected)
})

test('a discount that the server refuses is not shown', async () => {
  installServer((request) =>
    request.startsWith('GET') ? answer({ entries: [] }) : refusal(403, 'FORBIDDEN'),
  )
  const adapter = createRealSaleAdapter()
  await adapter.load()
  expect(await adapter.createDiscount('FERN10', 10, 'Ten off')).toEqual({ ok: false })
  expect(adapter.getSnapshot()).toMatchObject({ sale: NO_SALE, saved: false, error: 'Refused' })
})

test('the tour counts as seen immediately, and saving this keeps the other flag', async () => {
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
  const adapter = createRealSeenAdapter()
  expect(adapter.getSnapshot()).toMatchObject({ assistant: null, tour: null })

  const remembering = adapter.remember('tour')
  expect(adapter.getSnapshot().tour).toBe(true)
  await remembering
  await adapter.remember('tour')
  expect(written).toEqual([{ assistant: true, tour: true }])
})
