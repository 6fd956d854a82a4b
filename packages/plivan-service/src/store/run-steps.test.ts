import { expect, onTestFinished, test, vi } from 'vitest'
import { temporaryFolder } from '../testing/test-service.ts'
import { NotStored } from './journal.ts'
import { runSteps } from './run-steps.ts'
import type { Step } from './steps.ts'
import { openStore } from './store.ts'

const MINUTE_MS = 60_000
const step = (dueAt: number): Step => ({
  id: 'draw',
  kind: 'draw',
  subject: 't',
  dueAt: new Date(dueAt).toISOString(),
})

test('steps that became due while the service was off are done in order, each at its own time', () => {
  const store = openStore({ folder: temporaryFolder(), now: Date.now })
  const done: number[] = []
  const start = Date.now() - 10 * MINUTE_MS
  store.commit((change) => change.put('steps', step(start)))

  const stop = runSteps(
    store,
    {
      draw(change, { dueAt }) {
        done.push((Date.parse(dueAt) - start) / MINUTE_MS)
        change.put('steps', step(Date.parse(dueAt) + 4 * MINUTE_MS))
      },
    },
    Date.now,
  )
  onTestFinished(stop)
  expect(done).toEqual([0, 4, 8])
  store.age(3 * MINUTE_MS)
  expect(done).toHaveLength(4)
})

test('a step that fails is removed, and the others are still done', () => {
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {})
  const store = openStore({ folder: temporaryFolder(), now: Date.now })
  const fail = () => {
    throw new Error('broken')
  }
  onTestFinished(runSteps(store, { draw: fail }, Date.now))
  store.commit((change) => change.put('steps', step(Date.now())))
  expect(store.all('steps')).toEqual([])
  expect(complaint).toHaveBeenCalledOnce()
})

test('a step that could not be stored is done later', () => {
  vi.useFakeTimers()
  onTestFinished(() => void vi.useRealTimers())
  const store = openStore({ folder: temporaryFolder(), now: Date.now })
  store.commit((change) => change.put('steps', step(Date.now())))
  let isFull = true
  const draw = vi.fn<() => void>(() => {
    if (isFull) throw new NotStored()
  })
  onTestFinished(runSteps(store, { draw }, Date.now))
  expect(store.all('steps')).toHaveLength(1)
  isFull = false
  vi.advanceTimersByTime(10_000)
  expect(store.all('steps')).toEqual([])
  expect(draw).toHaveBeenCalledTimes(2)
})
