import type { Brand } from '@plivan/contract/records/brand.ts'
import { beforeEach, expect, test, vi } from 'vitest'
import { createStore } from 'zustand'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { brandOf, sessionOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { readOnboarding } from '../gate/onboarding-record.ts'
import { initialState } from './sign-in-state.ts'
import { createStartSteps } from './start-steps.ts'

/** Start steps on a server that stores brands. A brand stays unread until the test calls `settle`. */
function startOnServer({ stateRead = true, isAway = false } = {}) {
  const brands = new Map<string, Brand>()
  let failures = isAway ? 1 : 0
  const stored: unknown[] = []
  installServer((request, body) => {
    const [method, path = ''] = request.split(' ')
    const id = path.split('/')[3] ?? ''
    if (path.startsWith('/api/state')) {
      if (method === 'PUT') stored.push(body)
      if (method === 'PUT') return answer({ key: 'onboarding', ...Object(body) })
      return stateRead ? answer({ entries: [] }) : refusal(500, 'INTERNAL', 'Oh no')
    }
    if (method === 'POST' && failures-- > 0) return refusal(503, 'INTERNAL', 'Away')
    if (method === 'POST') {
      const brand = brandOf(`brand-${brands.size + 1}`, Object(body))
      brands.set(brand.id, brand)
      return answer(brand)
    }
    if (method === 'PATCH') return answer({ ...brands.get(id), ...Object(body) })
    if (method === 'DELETE') brands.delete(id)
    return answer({ brands: [...brands.values()], ok: true })
  })
  const store = createStore(() => initialState({ windowKey: 'start', step: 'link' }))
  const entered = vi.fn<() => void>()
  const settle = (id: string, analysisStatus: Brand['analysisStatus'], more?: Partial<Brand>) => {
    const brand = brands.get(id)
    if (brand) brands.set(id, { ...brand, analysisStatus, ...more })
  }
  return {
    store,
    steps: createStartSteps(store, entered),
    state: store.getState,
    brands,
    stored,
    settle,
    entered,
  }
}

beforeEach(() => {
  vi.useFakeTimers()
  usePlivan.setState({ session: sessionOf('ada'), sessionStatus: 'signed-in' })
  return () => vi.useRealTimers()
})

test('reading another website removes the brand of the first one', async () => {
  const { steps, state, brands, settle } = startOnServer()
  steps.setWebsite('http://fern-ember.shop')
  const reading = steps.submitLink()
  await vi.advanceTimersByTimeAsync(100)
  expect(state()).toMatchObject({ reading: true, website: 'https://fern-ember.shop' })
  settle('brand-1', 'ready')
  await vi.advanceTimersByTimeAsync(2000)
  await reading
  expect(state()).toMatchObject({ read: true, brandName: 'Fern Ember', error: null })

  steps.setWebsite('https://fern-ember.shop/new')
  expect(state().brand?.id).toBe('brand-1')
  steps.setWebsite('https://other.shop')
  await vi.advanceTimersByTimeAsync(100)
  expect(state()).toMatchObject({ brand: null, brandName: '', read: false })
  expect(brands.size).toBe(0)
})

test('a website is saved while it is being read, and names the brand', async () => {
  const { steps, state, settle, stored } = startOnServer()
  steps.setWebsite('fern-ember.shop')
  const reading = steps.submitLink()
  await vi.advanceTimersByTimeAsync(100)
  expect(stored.at(-1)).toMatchObject({
    value: { link: 'https://fern-ember.shop', brandId: 'brand-1', finishedAt: null },
  })
  settle('brand-1', 'ready', { name: 'Fern & Ember' })
  await vi.advanceTimersByTimeAsync(2000)
  await reading
  expect(state().brandName).toBe('Fern & Ember')
})

test('if reading a website takes too long, the operator can continue', async () => {
  const { steps, state, entered, stored, brands } = startOnServer()
  steps.setWebsite('slow.shop')
  const reading = steps.submitLink()
  await vi.advanceTimersByTimeAsync(70_000)
  await reading
  expect(state()).toMatchObject({ reading: false, readFailed: true })
  expect(state().error).toContain('slow.shop')

  await steps.submitLink()
  expect(entered).toHaveBeenCalledOnce()
  expect(stored.at(-1)).toMatchObject({ value: { link: 'https://slow.shop', lookAround: true } })
  expect(readOnboarding()?.finishedAt).not.toBeNull()
  expect([...brands.keys()]).toEqual([readOnboarding()?.brandId])
})

test('if the server could not be reached, the next press reads the website', async () => {
  const { steps, state, entered, brands } = startOnServer({ isAway: true })
  steps.setWebsite('fern.shop')
  await steps.submitLink()
  expect(state()).toMatchObject({ reading: false, error: expect.stringContaining('fern.shop') })
  void steps.submitLink()
  await vi.advanceTimersByTimeAsync(100)
  expect(entered).not.toHaveBeenCalled()
  expect(brands.size).toBe(1)
})

test('answers that could not be read are not overwritten', async () => {
  const { steps, state, entered, stored } = startOnServer({ stateRead: false })
  await steps.skipLink()
  expect(state()).toMatchObject({ busy: false, error: 'Oh no' })
  expect(stored).toEqual([])
  expect(entered).not.toHaveBeenCalled()
})

test('two quick presses finish the start steps once', async () => {
  const { steps, settle, entered, store } = startOnServer()
  steps.setWebsite('fern.shop')
  const reading = steps.submitLink()
  await steps.submitLink()
  expect(entered).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  settle('brand-1', 'ready')
  await vi.advanceTimersByTimeAsync(2000)
  await reading
  store.setState({ brandName: 'Fern & Ember' })
  await Promise.all([steps.submitLink(), steps.submitLink()])
  expect(entered).toHaveBeenCalledOnce()
})

test('the error of a website is not shown on another step', async () => {
  const { steps, state, settle, store } = startOnServer()
  steps.setWebsite('fern.shop')
  const reading = steps.submitLink()
  await vi.advanceTimersByTimeAsync(100)
  store.setState({ step: 'what' })
  settle('brand-1', 'failed')
  await vi.advanceTimersByTimeAsync(2000)
  await reading
  expect(state()).toMatchObject({ readFailed: true, error: null })
})
