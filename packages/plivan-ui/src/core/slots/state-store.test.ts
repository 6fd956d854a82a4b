import type { Json } from '@plivan/contract/records/shared.ts'
import { STATE_KEYS_MAX, type StateEntry, type StateScope } from '@plivan/contract/records/state.ts'
import { expect, test, vi } from 'vitest'
import { deferred } from '../../testing/deferred.ts'
import type { Api } from '../api/api.ts'
import { PlivanApiError } from '../errors/api-error.ts'
import { wasRead } from './state-slot.ts'
import { createStateStore } from './state-store.ts'

const refused = new PlivanApiError('VALIDATION', 400, 'Too long')
const noRoutes = new PlivanApiError('NOT_FOUND', 404, 'HTTP 404')

type State = Api['state']

/** A store whose server holds the given values. */
function storeOver(values: Record<string, Json> = {}) {
  const list = vi.fn<State['list']>(async (_scope, keys) => ({
    entries: keys.flatMap((key) => (key in values ? [{ key, value: values[key] ?? null }] : [])),
  }))
  const set = vi.fn<State['set']>(async (_scope, key, value) => ({ key, value }))
  return { list, set, store: createStateStore({ state: { list, set } }) }
}

test('reads that start together share a request, up to its limit of keys', async () => {
  const { store, list } = storeOver({ a: 1 })
  const keys = Array.from({ length: STATE_KEYS_MAX }, (_, at) => `k${at}`)
  store.get('org', 'a')
  await Promise.all([store.load('org', 'a'), store.prefetch('org', keys), store.load('user', 'a')])
  expect(list.mock.calls.map(([scope, asked]) => [scope, asked.length])).toEqual([
    ['org', STATE_KEYS_MAX],
    ['org', 1],
    ['user', 1],
  ])
  expect(store.slot('org', 'a')).toEqual({ value: 1, status: 'ready', error: null, local: false })
  expect(store.slot('org', 'k1')).toMatchObject({ value: null, status: 'ready' })
})

test('a value counts as read while it is read again, also after a failure', async () => {
  const { store, list } = storeOver({ a: 1 })
  const keys = ['a', 'unset']
  const areRead = (scope: StateScope) => keys.map((key) => wasRead(store.slot(scope, key)))
  expect(areRead('org')).toEqual([false, false])
  await store.prefetch('org', keys)
  list.mockRejectedValueOnce(refused)
  await store.prefetch('user', keys)
  for (const scope of ['org', 'user'] as const) {
    void store.prefetch(scope, keys, true)
    expect(store.slot(scope, 'a').status).toBe('loading')
    expect(areRead(scope)).toEqual([true, true])
  }
})

test('the answer to a read does not replace a value that was written meanwhile', async () => {
  const { store, set } = storeOver({ a: 'old' })
  const confirmation = deferred<StateEntry>()
  set.mockReturnValueOnce(confirmation.promise)
  const reading = store.load('org', 'a')
  const writing = store.set('org', 'a', 'new')
  await reading
  expect(store.slot('org', 'a')).toMatchObject({ value: 'new', local: true })
  confirmation.resolve({ key: 'a', value: 'as stored' })
  expect(await writing).toBe('as stored')
  expect(store.slot('org', 'a')).toMatchObject({ value: 'as stored', local: false })
})

test('a read that begins during a write returns the written value', async () => {
  const values: Record<string, Json> = { a: 'old' }
  const { store, set } = storeOver(values)
  const written = deferred<void>()
  set.mockImplementationOnce(async (_scope, key, value) => {
    await written.promise
    values[key] = value
    return { key, value }
  })
  const writing = store.set('org', 'a', 'new')
  const reading = store.load('org', 'a', true)
  await new Promise((done) => setTimeout(done))
  expect(store.slot('org', 'a').value).toBe('new')
  written.resolve()
  await writing
  expect(await reading).toBe('new')
})

test('writes are sent one after another, and the slot takes only the last answer', async () => {
  const { store, set } = storeOver()
  const first = deferred<StateEntry>()
  set.mockReturnValueOnce(first.promise)
  const writes = [store.set('org', 'a', 1), store.set('org', 'a', 2)]
  await Promise.resolve()
  expect(set).toHaveBeenCalledTimes(1)
  first.resolve({ key: 'a', value: 'first' })
  expect(await Promise.all(writes)).toEqual([1, 2])
  expect(store.slot('org', 'a').value).toBe(2)
})

test('after two refused writes the slot holds the last confirmed value', async () => {
  const { store, set } = storeOver({ a: 'kept' })
  await store.load('org', 'a')
  set.mockRejectedValue(refused)
  const outcomes = await Promise.allSettled([store.set('org', 'a', 1), store.set('org', 'a', 2)])
  expect(outcomes.map(({ status }) => status)).toEqual(['fulfilled', 'rejected'])
  expect(store.slot('org', 'a')).toEqual({
    value: 'kept',
    status: 'ready',
    error: 'Too long',
    local: false,
  })
})

test('the page keeps its own values when the server has no state routes', async () => {
  const { store, set, list } = storeOver()
  set.mockRejectedValue(noRoutes)
  list.mockRejectedValueOnce(noRoutes)
  expect(await store.set('user', 'a', true)).toBe(true)
  await store.load('user', 'a', true)
  expect(store.slot('user', 'a')).toEqual({
    value: true,
    status: 'ready',
    error: null,
    local: true,
  })
  await store.load('user', 'a', true)
  expect(store.slot('user', 'a').value).toBe(true)
})

test('only what could not be read is read again', async () => {
  const { store, list } = storeOver({ a: 1, b: 2 })
  await store.load('org', 'b')
  list.mockRejectedValueOnce(refused)
  await store.load('org', 'a')
  expect(store.slot('org', 'a').status).toBe('error')
  void store.readFailed()
  await expect.poll(() => store.slot('org', 'a').value).toBe(1)
  expect(list.mock.calls.map(([, keys]) => keys)).toEqual([['b'], ['a'], ['a']])
})

test('a value that could not be read is read again a little later', async () => {
  vi.useFakeTimers()
  const { store, list } = storeOver({ a: 1 })
  list.mockRejectedValueOnce(new PlivanApiError('INTERNAL', 500, 'Busy'))
  await store.load('org', 'a')
  expect(store.slot('org', 'a').status).toBe('error')
  await vi.advanceTimersByTimeAsync(1000)
  expect(store.slot('org', 'a')).toMatchObject({ value: 1, status: 'ready', error: null })
  vi.useRealTimers()
})

test('a reset releases all waiting callers and ignores late answers', async () => {
  const { store, list, set } = storeOver()
  const answer = deferred<{ entries: StateEntry[] }>()
  list.mockReturnValueOnce(answer.promise)
  const reading = store.load('org', 'a')
  await Promise.resolve()
  const writes = [store.set('org', 'b', 1), store.set('org', 'b', 2)]
  store.reset()
  expect(await reading).toBeNull()
  answer.resolve({ entries: [{ key: 'a', value: 'of the former user' }] })
  await Promise.all(writes)
  expect(store.slot('org', 'a')).toMatchObject({ value: null, status: 'idle' })
  expect(set).not.toHaveBeenCalled()
})
