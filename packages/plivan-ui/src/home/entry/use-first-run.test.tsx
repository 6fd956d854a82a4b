import { expect, test } from 'vitest'
import { renderHook } from 'vitest-browser-react'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { deferred } from '../../testing/deferred.ts'
import { eventOf } from '../../testing/records.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { loadCreativesCount, useCreativesCount } from './counts.ts'
import { useFirstRun } from './use-first-run.ts'

const libraryOf = (total: number) =>
  answer({ items: [], hasNextPage: false, endCursor: null, total })

function serveNewAccount() {
  const account = { creatives: libraryOf(0), requests: new Array<string>() }
  installServer((request) => {
    account.requests.push(request)
    if (request === 'GET /api/products') return answer({ products: [] })
    if (request === 'GET /api/tickets') return answer({ tickets: [], cursor: 0 })
    return account.creatives
  })
  return account
}

test('the rail loads no counts itself, but follows those that Home has loaded', async () => {
  const { requests } = serveNewAccount()
  const rail = await renderHook(() => useFirstRun({ load: false }))
  usePlivan.getState().applyEvents([eventOf(1, 'execution.completed', 'a')])
  expect(rail.result.current).toMatchObject({ ready: false, startHere: false })
  expect(requests).toEqual([])

  await usePlivan.getState().loadBoard()
  await renderHook(() => useFirstRun({}))
  await expect.poll(() => rail.result.current.startHere).toBe(true)
  expect(requests).toContain('GET /api/library/assets?first=1')
})

test('finished work updates the count, and a failed read keeps the last one', async () => {
  const account = serveNewAccount()
  const { result } = await renderHook(() => useFirstRun({}))
  const videoDone = () => result.current.steps[1].done
  await expect.poll(videoDone).toBe(false)

  account.creatives = libraryOf(1)
  usePlivan.getState().applyEvents([eventOf(1, 'execution.completed', 'a')])
  await expect.poll(videoDone).toBe(true)

  account.creatives = refusal(500, 'INTERNAL')
  await loadCreativesCount({ force: true })
  expect(useCreativesCount.getState()).toMatchObject({ error: 'Refused', count: 1 })
})

test('a product that is added anywhere completes its step', async () => {
  serveNewAccount()
  const { result } = await renderHook(() => useFirstRun({}))
  const productAdded = () => result.current.steps[0].done
  await expect.poll(productAdded).toBe(false)
  installServer(() => answer({ slug: 'mug', name: 'Speckle mug', imageUrl: null }))
  await useProductsStore.getState().add({ name: 'Speckle mug' })
  await expect.poll(productAdded).toBe(true)
})

test('Home stays while a failed read is repeated', async () => {
  const board = answer({ tickets: [], cursor: 0 })
  const server = { lists: Promise.resolve(refusal(503, 'INTERNAL')) }
  installServer((request) => (request === 'GET /api/tickets' ? board : server.lists))
  await usePlivan.getState().loadBoard()
  const { result } = await renderHook(() => useFirstRun({}))
  await expect.poll(() => result.current.ready).toBe(true)

  server.lists = new Promise(() => {})
  void useProductsStore.getState().refresh()
  void loadCreativesCount({ force: true })
  await expect.poll(() => useProductsStore.getState().status).toBe('loading')
  await expect.poll(() => useCreativesCount.getState().status).toBe('loading')
  expect(result.current.ready).toBe(true)
})

test('a count that arrives after a sign-out is dropped', async () => {
  const late = deferred<ReturnType<typeof answer>>()
  installServer(() => late.promise)
  const reading = loadCreativesCount()
  resetLocalState()
  late.resolve(libraryOf(5))
  await reading
  expect(useCreativesCount.getState()).toMatchObject({ status: 'idle', count: null })
})
