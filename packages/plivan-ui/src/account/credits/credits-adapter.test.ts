import type { Credits } from '@plivan/contract/records/credits.ts'
import { expect, test, vi } from 'vitest'
import type { Api } from '../../core/api/api.ts'
import { PlivanApiError } from '../../core/errors/api-error.ts'
import { deferred } from '../../testing/deferred.ts'
import { createCreditsAdapter } from './credits-adapter.ts'

const ANSWER: Credits = { source: 'zorvel', balance: 100, monthly: 50, monthlyLeft: 20, bought: 80 }
const ROW = { id: '1', title: 'A video', amount: -225, at: '2026-03-02T09:00:00Z' }

function setUp(credits: Api['credits']) {
  const calls = {
    credits: vi.fn<Api['credits']>(credits),
    creditsLedger: vi.fn<Api['creditsLedger']>(async () => ({ rows: [ROW] })),
    creditPurchaseOptions: async () => ({}),
    startCreditCheckout: async () => ({ url: 'https://pay.example' }),
  }
  return { calls, adapter: createCreditsAdapter(calls) }
}

test('simultaneous calls share a read, but a payment causes another one', async () => {
  const { calls, adapter } = setUp(async () => ANSWER)
  const [first, second] = await Promise.all([adapter.refresh(), adapter.refresh()])
  expect(first).toBe(second)
  expect([calls.credits, calls.creditsLedger].map((call) => call.mock.calls.length)).toEqual([1, 3])

  const shared = adapter.refresh()
  await Promise.all([shared, adapter.refreshAnew(), adapter.refreshAnew()])
  expect(calls.credits).toHaveBeenCalledTimes(3)
})

test('a failed read keeps the balance and everything that could be read', async () => {
  const { calls, adapter } = setUp(async () => ANSWER)
  calls.creditsLedger.mockRejectedValue(new Error('Off'))
  await adapter.refresh()
  calls.credits.mockRejectedValue(new Error('Off'))
  calls.creditsLedger.mockResolvedValue({ rows: [ROW] })
  expect(await adapter.refresh()).toMatchObject({
    status: 'error',
    balanceText: '100',
    ledger: [{ t: 'A video', n: -225 }],
  })
})

test.each([
  ['refuses the others', { status: 400 }],
  ['answers them all alike', null],
])(
  'spent and added credits are listed separately by a server that knows only "all" and %s',
  async (_, no) => {
    const { calls, adapter } = setUp(async () => ANSWER)
    const added = { ...ROW, id: '2', amount: 2000 }
    calls.creditsLedger.mockImplementation(async ({ filter }) => {
      if (no && filter !== 'all')
        throw new PlivanApiError('VALIDATION', no.status, 'No such filter')
      return { rows: [added, ROW] }
    })
    const { ledgers } = await adapter.refresh()
    expect(ledgers).toMatchObject({ all: [{}, {}], spent: [{ n: -225 }], added: [{ n: 2000 }] })
  },
)

test('an answer for the previous account is dropped', async () => {
  const late = deferred<Credits>()
  const { calls, adapter } = setUp(() => late.promise)
  const reading = adapter.refresh()
  adapter.reset()
  calls.credits.mockResolvedValue({ ...ANSWER, balance: 7 })
  const next = adapter.refresh()
  late.resolve(ANSWER)
  await reading
  expect((await next).balance).toBe(7)
})

test('a queued read does not run for the next account', async () => {
  const late = deferred<Credits>()
  const { calls, adapter } = setUp(() => late.promise)
  void adapter.refresh()
  const anew = adapter.refreshAnew()
  adapter.reset()
  late.resolve(ANSWER)
  expect((await anew).status).toBe('idle')
  expect(calls.credits).toHaveBeenCalledOnce()
})

test('credits of an outside provider have no plan, and an unknown balance has no parts', async () => {
  const { calls, adapter } = setUp(async () => ({ ...ANSWER, source: 'other' }))
  expect(await adapter.refresh()).toMatchObject({ monthly: null, bought: null, resetsAt: null })
  calls.credits.mockResolvedValue({ ...ANSWER, balance: null })
  const { split, balanceText } = await adapter.refresh()
  expect([balanceText, ...Object.values(split)]).toEqual(['-', '-', '-', '-'])
  expect(adapter.can(1e6)).toBe(true)
})

test('the refusal of an action names the missing credits', async () => {
  const { adapter } = setUp(async () => ANSWER)
  await adapter.refresh()
  expect(await adapter.spend(150, 'A video')).toMatchObject({ ok: false, short: 50 })
  expect(await adapter.spend(0, 'A chat')).toEqual({ ok: true })
})
