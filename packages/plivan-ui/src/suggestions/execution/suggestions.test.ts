import { beforeEach, expect, test, vi } from 'vitest'
import { useProductsStore } from '../../brands/entry/products-store.ts'
import { treeFor } from '../../campaigns/entry/meta-tree.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { queryClient } from '../../core/reads/query-client.ts'
import { MINUTE } from '../../lib/times.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import '../entry/suggestions.ts'
import { flowCandidate } from './flows.ts'

const LOSERS = ['a', 'b', 'd'].map((id) => ({ id, spend: 60 }))

let shop: ReturnType<typeof installAds>
const adapter = () => getAdapters().suggestions
const titles = () =>
  adapter()
    .getSnapshot()
    .list.map(({ title }) => title)

beforeEach(async () => {
  shop = installAds([{ id: 's', budget: 20, ads: LOSERS }])
  await adapter().load()
})

test('the page does not call the ads fine before the month has been read', async () => {
  queryClient.getQueryCache().find(treeFor())?.reset()
  shop.trick = (request) =>
    request.includes('range=last_30d') ? refusal(502, 'UPSTREAM_REJECTED', 'Too slow') : undefined
  await adapter().load()
  expect(adapter().getSnapshot()).toMatchObject({ list: [], status: 'error', error: 'Too slow' })
  shop.trick = () => undefined
  await adapter().reload()
  expect(adapter().getSnapshot()).toMatchObject({ list: [{}], status: 'ready' })
})

test('accepting files a ticket for each ad and runs them', async () => {
  const [first, second] = await Promise.all([
    adapter().accept('sg-leak'),
    adapter().accept('sg-leak'),
  ])
  expect(second).toBe(first)
  expect(first).toMatchObject({ ok: true, kind: 'done' })
  expect(shop.asked).toEqual(['file t1', 'file t2', 'file t3', 'run t1', 'run t2', 'run t3'])
  expect(titles()).toEqual([])
  expect(adapter().getSnapshot().marks['sg-leak']).toMatchObject({ card: { number: 1 } })

  await adapter().undo('sg-leak')
  expect(['a', 'b', 'd'].map(shop.statusOf)).toEqual(['active', 'active', 'active'])
  expect(titles()).toHaveLength(1)
})

test('a change counts once Meta has made it, and its run is not begun twice meanwhile', async () => {
  vi.useFakeTimers()
  try {
    let second = runOf('queued')
    let isAway = true
    const begun: string[] = []
    shop.trick = (request) => {
      const [, id = '', action] = /tickets.(t[12]).?(\w*)$/.exec(request) ?? []
      if (!id) return undefined
      if (action === 'execute') begun.push(id)
      else if (isAway) {
        isAway = false
        return refusal(503, 'UPSTREAM_UNAVAILABLE')
      }
      const execution =
        action === 'execute' ? runOf('running') : id === 't1' ? runOf('done') : second
      return answer({ ...snapshotOf(id), ticket: cardOf(id, { execution }) })
    }
    const accepting = adapter().accept('sg-leak')
    await vi.advanceTimersByTimeAsync(2 * MINUTE)
    const message = expect.stringContaining('The a: 1 of 3. Meta has not made the change yet')
    expect(await accepting).toMatchObject({ ok: false, message })

    second = runOf('failed', { error: 'Too late' })
    const failed = { ok: false, message: expect.stringContaining('Too late') }
    expect(await adapter().runPending('sg-leak')).toMatchObject(failed)
    expect(begun).toEqual(['t1', 't2'])
  } finally {
    vi.useRealTimers()
  }
})

test('a change can be taken back while the server answers from an older copy of the account', async () => {
  const fetchedAt = new Date(Date.now() - MINUTE).toISOString()
  const copy = answer({ ...shop.account, fetchedAt })
  shop.trick = (request) => (request.includes('range=last') ? copy : undefined)
  await adapter().accept('sg-leak')
  expect(['a', 'b', 'd'].map(shop.statusOf)).toEqual(['paused', 'paused', 'paused'])
  expect(await adapter().undo('sg-leak')).toMatchObject({ ok: true })
  expect(['a', 'b', 'd'].map(shop.statusOf)).toEqual(['active', 'active', 'active'])
})

test('a planned change leaves out what a colleague has already done', async () => {
  expect(await adapter().moveToTodo('sg-leak')).toMatchObject({
    kind: 'pending',
    message: 'The plan: Pause all 3. Nothing changes until you press it.',
  })
  for (const ad of shop.account.ads) if (ad.id === 'a') ad.status = 'paused'
  await adapter().reload()
  shop.trick = (request) =>
    request.endsWith('t3/execute') ? refusal(502, 'UPSTREAM_REJECTED', 'Too late') : undefined
  expect(await adapter().runPending('sg-leak')).toMatchObject({
    ok: false,
    message: expect.stringContaining('The b: 1 of 3'),
  })
  expect(adapter().getSnapshot().halfDone).toBe(1)
  shop.trick = () => undefined
  shop.asked = []
  expect(await adapter().runPending('sg-leak')).toMatchObject({ ok: true })
  // The colleague has already paused this ad. Its ticket is archived, so that it is not run later.
  expect(shop.asked).toEqual(['run t3', 'archive t1'])

  await adapter().undo('sg-leak')
  expect(['a', 'b', 'd'].map(shop.statusOf)).toEqual(['paused', 'active', 'active'])
})

test('tickets of a change that could not be filed are filed when the change is made', async () => {
  let filed = 0
  shop.trick = (request) => {
    if (request !== 'POST /api/tickets') return undefined
    filed += 1
    return filed === 2 ? refusal(409, 'CONFLICT', 'The board is full') : undefined
  }
  expect(await adapter().moveToTodo('sg-leak')).toMatchObject({ message: 'The board is full' })
  expect(await adapter().runPending('sg-leak')).toMatchObject({ ok: true })
  expect(shop.tickets.size).toBe(3)
  expect(shop.asked.filter((asked) => asked.startsWith('run'))).toEqual([
    'run t1',
    'run t2',
    'run t3',
  ])
})

test('a server without tickets changes the ads at once, but copies none', async () => {
  shop.trick = (request) =>
    request === 'POST /api/tickets' ? refusal(404, 'NOT_FOUND') : undefined
  expect(await adapter().accept('sg-leak')).toMatchObject({ ok: true })
  expect(shop.asked).toEqual(['a paused', 'b paused', 'd paused'])

  const best = { id: 'best', spend: 300, sales: 40 }
  const trick = shop.trick
  shop = installAds([{ id: 's', budget: 20, ads: [best, { id: 'x', spend: 90, sales: 7 }] }])
  shop.trick = trick
  await adapter().reload()
  expect(titles()).toEqual(['Copy “The best”: it beats the rest of its ad set'])
  expect(await adapter().accept('sg-dup')).toMatchObject({
    message: 'This server cannot copy ads yet.',
  })
  expect(titles()).toHaveLength(1)
})

test('a card that a colleague has just dismissed is not run', async () => {
  const [slot] = shop.slots.values()
  expect(slot).toBeUndefined()
  const mark = { st: 'dismissed', objects: ['a', 'b', 'd'] }
  shop.slots.set('suggestions', { marks: { 'sg-leak': mark } })
  expect(await adapter().accept('sg-leak')).toMatchObject({ why: 'nothing' })
  expect(await adapter().accept('sg-xmas')).toMatchObject({ why: 'nothing' })
  expect(shop.asked).toEqual([])
})

test('a dismissed card asks for the reason, a put-off one comes back when woken', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  try {
    await adapter().dismiss('sg-leak')
    expect(adapter().getSnapshot()).toMatchObject({ list: [], dismissing: 'sg-leak' })
    expect(adapter().getSnapshot().listWithDismissing).toMatchObject([{ dismissing: true }])
    vi.advanceTimersByTime(9000)
    expect(adapter().getSnapshot().listWithDismissing).toEqual([])
    await adapter().giveReason('sg-leak', 'later')
    expect(adapter().getSnapshot()).toMatchObject({ list: [], snoozed: 1 })
    await adapter().wake()
    expect(titles()).toHaveLength(1)
    shop.trick = (request) => (request.startsWith('PUT') ? answer({}, 500) : undefined)
    expect(await adapter().notNow('sg-leak')).toMatchObject({ ok: false })
    expect(titles()).toHaveLength(1)
  } finally {
    vi.useRealTimers()
  }
})

test('a currency without cents does not make ads look expensive', async () => {
  shop.account.currency = 'JPY'
  await adapter().reload()
  expect(titles()).toEqual([])
})

test('no ad is said to lose money where purchases are not counted', async () => {
  for (const { metrics } of shop.account.ads) metrics.addToCarts = 0
  await adapter().reload()
  expect(titles()).toEqual([])
})

test('ads for expensive products get time for a first order, in any currency', async () => {
  shop.products = [{ slug: 'table', name: 'Table', price: 900_000, currency: 'NOK' }]
  await useProductsStore.getState().refresh()
  expect(titles()).toEqual([])
})

test('the next suggested flow is the first one that is neither done, postponed nor skipped', () => {
  const flow = (id: string) => ({
    flow: { id, name: id },
    count: 4,
    event: 'left a cart',
    discount: false,
    estimate: { sum: '', source: '' },
    firstMessage: '',
    when: 'after 4 hours',
    why: '',
  })
  const notes = { done: { 'flow-a': true }, later: { 'flow-b': 'x' }, skipped: {} } as const
  expect(flowCandidate(['a', 'b', 'c'].map(flow), notes)?.id).toBe('flow-c')
})
