import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { afterEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { getAdapters } from '../../core/adapters/registry.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { DAY, HOUR, MINUTE } from '../../lib/times.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import '../entry/autonomy.ts'
import { stepsOf } from '../engine/change.ts'
import { slotTierFor } from '../engine/slot-tiers.ts'

/**
 * What every shop may rely on, whatever its ads do. The real rules and the real passes run over small
 * accounts for a fortnight, in which people switch ads at Meta itself and windows close half way.
 */
const SHOPS = 60
const START = Date.parse('2026-11-02T00:00:00Z')

const autonomy = () => getAdapters().autonomy
afterEach(() => void vi.useRealTimers())

/** Always the same choices for a seed. */
function choicesOf(seed: number) {
  let state = seed * 7919 + 1
  function next() {
    state = (state * 1_103_515_245 + 12_345) % 2 ** 31
    return state / 2 ** 31
  }
  return {
    isOften: (share: number) => next() < share,
    oneOf: <One>(first: One, ...others: One[]) =>
      [first, ...others][Math.floor(next() * (others.length + 1))] ?? first,
  }
}
type Choices = ReturnType<typeof choicesOf>

const some = (count: number) => Array.from({ length: count }, (_, at) => at)

/** Ads that each sell at a cost of their own, of which no figure tells. */
function openShop({ isOften, oneOf }: Choices) {
  const truth = new Map<string, { cost: number; basket: number }>()
  const shop = installAds(
    some(oneOf(1, 2)).map((set) => {
      const [budget, running] = [oneOf(8, 60, 60, 1200), oneOf(2, 5, 10, 10, 12)]
      const [usual, age] = [oneOf(10, 20, 25), oneOf(0, 65, 150, 600)]
      const ads = some(running + oneOf(0, 2, 4)).map((at) => {
        const id = `s${set}a${at}`
        const on = at < running
        const cost = isOften(0.7) ? usual : oneOf(6, 15, 60, Infinity)
        const basket = oneOf(60, 60, 60, 150)
        truth.set(id, { cost, basket })
        const spend = on ? age : 600
        return { id, on, spend, sales: Math.floor(spend / cost), basket }
      })
      return { id: `s${set}`, budget, ads }
    }),
  )
  const { ads, adsets } = shop.account
  const budgetOf = (id: string) => adsets.find((set) => set.id === id.slice(0, 2))?.dailyBudget ?? 0
  const runningIn = (set: string) =>
    ads.filter(({ adsetId, status }) => adsetId === set && status === 'active')
  const none = { spend: 0, impressions: 0, purchases: 0, purchaseValue: 0 }
  const today = new Map(ads.map(({ id }) => [id, none]))

  return {
    shop,
    budgetOf,
    /** Yesterday joins the days before, and the ads that run have sold until this hour. */
    live(hour: number) {
      const isQuiet = isOften(0.3)
      for (const { id, adsetId, status, metrics } of ads) {
        const before = today.get(id) ?? none
        metrics.spend += before.spend
        metrics.purchases += before.purchases
        metrics.purchaseValue += before.purchaseValue
        const { cost, basket } = truth.get(id) ?? { cost: Infinity, basket: 0 }
        const spend = ((budgetOf(id) / runningIn(adsetId).length) * hour) / 24
        const purchases = isQuiet ? 0 : Math.round(spend / cost)
        const sold = { spend, impressions: 100, purchases, purchaseValue: purchases * basket }
        today.set(id, status === 'active' ? sold : none)
      }
    },
    todaysTree: (): MetaTree => ({
      ...shop.account,
      ads: ads.map((ad) => ({ ...ad, metrics: { ...ad.metrics, ...today.get(ad.id) } })),
    }),
    runningIn: (set: string) => runningIn(set).length,
    /** How many ads run that bring back twice their money, as far as the ad set may run them. */
    earnersIn(set: string) {
      const earners = runningIn(set).filter(({ id, metrics }) => {
        const { spend, purchaseValue } = today.get(id) ?? none
        const back = metrics.purchaseValue + purchaseValue
        return back > 0 && back >= 2 * (metrics.spend + spend)
      })
      return Math.min(earners.length, slotTierFor(budgetOf(set)).maxCreatives ?? Infinity)
    },
  }
}

const SentSchema = z.object({
  id: z.string(),
  status: z.string().optional(),
  dailyBudget: z.number().optional(),
})
const CLOSED = refusal(504, 'UPSTREAM_UNAVAILABLE', 'The window is closed')

test.each(some(SHOPS))('shop %i keeps what earns, and what its people decide', async (seed) => {
  vi.useFakeTimers({ toFake: ['Date'], now: START })
  resetLocalState()
  const choices = choicesOf(seed)
  const { isOften, oneOf } = choices
  const level = oneOf('suggest', 'act', 'auto')
  const account = openShop(choices)
  const { shop } = account
  const { ads, adsets } = shop.account
  const first = new Map(ads.map(({ id, status }) => [id, status]))
  const decided = new Set<string>()
  const wrong: string[] = []
  /** After so many changes the window closes: the last one is made, and no answer arrives any more. */
  let changesLeft = Infinity

  shop.trick = (request, body) => {
    if (changesLeft < 0) return CLOSED
    if (request.includes('range=today')) return answer(account.todaysTree())
    if (!request.startsWith('POST /api/meta/')) return undefined
    const { id, status, dailyBudget } = SentSchema.parse(body)
    const budget = account.budgetOf(id)
    const moved = status === 'active' ? budget : Math.abs(budget - (dailyBudget ?? budget))
    if (level !== 'suggest' && decided.has(id)) wrong.push(`${id} was decided by a person`)
    if (level === 'act' && moved > 10) wrong.push(`${id} is beyond the limits`)
    changesLeft -= 1
    if (changesLeft >= 0) return undefined
    shop.asked.push(`${id} ${status ?? dailyBudget}`)
    for (const ad of ads) if (ad.id === id && status) ad.status = status
    for (const set of adsets) if (set.id === id && dailyBudget) set.dailyBudget = dailyBudget
    return CLOSED
  }

  /** Home opens. Where nothing happens by itself, somebody presses whatever it offers. */
  async function look() {
    const asked = shop.asked.length
    const earners = adsets.map(({ id }) => account.earnersIn(id))
    const running = adsets.map(({ id }) => account.runningIn(id))
    await autonomy().autoRun()
    // As the page does when its window comes to the front.
    if (level === 'suggest') await autonomy().reload()
    const cards = autonomy().getSnapshot().daily
    for (const { id } of level === 'suggest' ? cards : []) {
      // oxlint-disable-next-line no-await-in-loop -- one press after another
      if (/^sg-[a-z]+$/.test(id)) await autonomy().approve(id)
    }
    for (const [at, { id }] of adsets.entries()) {
      if (account.earnersIn(id) < (earners[at] ?? 0)) wrong.push(`${id} has lost what earns`)
      const { minCreatives, requiredWinners } = slotTierFor(account.budgetOf(id))
      const most = Math.max(running[at] ?? 0, minCreatives) + requiredWinners
      const isClosed = changesLeft < 0
      if (!isClosed && account.runningIn(id) > most) wrong.push(`${id} has got more than it needs`)
    }
    expect([wrong, shop.asked.slice(asked)]).toEqual([[], expect.anything()])
    return shop.asked.slice(asked)
  }

  function pauseAtMeta() {
    const ad = oneOf(ads[0], ...ads)
    if (!isOften(0.15) || ad?.status !== 'active') return
    ad.status = 'paused'
    decided.add(ad.id)
  }

  /* oxlint-disable no-await-in-loop -- one day after another */
  await autonomy().load()
  await autonomy().save({ campaigns: level, budgets: level })
  for (const day of some(14)) {
    const hour = oneOf(10, 20)
    vi.setSystemTime(START + day * DAY + hour * HOUR)
    // Before the day began, when no figure of today tells of it, or a moment ago.
    if (day > 0) pauseAtMeta()
    account.live(hour)
    if (day > 0) pauseAtMeta()
    if (isOften(0.2)) {
      changesLeft = oneOf(0, 1, 2)
      await look()
      changesLeft = Infinity
      resetLocalState()
      vi.setSystemTime(Date.now() + 10 * MINUTE)
      await autonomy().load()
    }
    await look()
    const again = level === 'suggest' ? [] : await look()
    expect(again).toEqual([])
  }

  // Whatever was made is told, and can be taken back.
  const { log } = autonomy().getSnapshot()
  const told = log.flatMap(({ change }) =>
    change
      ? stepsOf(change).map((step) => `${step.id} ${step.kind === 'copy' ? '' : step.to}`)
      : [],
  )
  expect(told.toSorted()).toEqual(shop.asked.toSorted())
  for (const { id } of log) await autonomy().undo(id)
  const others = ads.filter(({ id }) => !decided.has(id))
  expect(others.filter(({ id, status }) => status !== first.get(id))).toEqual([])
})
