import type { TicketExecution } from '@plivan/contract/records/execution.ts'
import type { MetaAd } from '@plivan/contract/records/meta-tree.ts'
import type { TicketSummary } from '@plivan/contract/records/ticket.ts'
import { afterEach, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { getAdapters } from '../../core/adapters/registry.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { DAY, HOUR, MINUTE } from '../../lib/times.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, sessionOf, snapshotOf } from '../../testing/records.ts'
import { seededChoices } from '../../testing/seeded-choices.ts'
import { openSimulatedShop, some } from '../../testing/simulated-shop.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { refusedByMeta } from '../../testing/stand-in-meta.ts'
import { runOf } from '../../testing/ticket-parts.ts'
import '../entry/autonomy.ts'
import { stepsOf } from '../engine/change.ts'
import type { AutonomyLevel } from '../engine/levels.ts'
import { slotTierFor } from '../engine/slot-tiers.ts'
import { createRealAutonomyAdapter } from './autonomy-adapter.ts'

/**
 * Checks the promises that hold for every shop. The real rules and Autopilot run on small accounts
 * for two weeks, while people change ads directly at Meta, publish new ones, stop whole ad sets,
 * undo changes and close their windows half way; Meta refuses changes, and the server is not always
 * reachable.
 */
const SHOPS = 24
const START = Date.parse('2026-11-02T00:00:00Z')

const autonomy = () => getAdapters().autonomy
afterEach(() => void vi.useRealTimers())

const SentSchema = z.object({
  id: z.string(),
  status: z.string().optional(),
  dailyBudget: z.number().optional(),
})
const OrderSchema = z.object({ autoExecute: z.boolean(), title: z.string() })
const CLOSED = refusal(504, 'UPSTREAM_UNAVAILABLE', 'The window is closed')
const AWAY = refusal(500, 'INTERNAL', 'Not now')

test.each(some(SHOPS))('shop %i keeps what earns, and what its people decide', async (seed) => {
  vi.useFakeTimers({ toFake: ['Date'], now: START })
  resetLocalState()
  const choices = seededChoices(seed)
  const { isOften, oneOf } = choices
  const level = oneOf('suggest', 'act', 'auto', 'auto')
  const account = openSimulatedShop(choices)
  const { shop, dollar, budgetOf, runningIn } = account
  const { ads, adsets, campaigns, currency } = shop.account
  const first = new Map(ads.map(({ id, status }) => [id, status]))

  /** The ids of everything that people have decided on. Autopilot must not change these. */
  const decided = new Set<string>()
  const stopped = new Set<string>()
  /**
   * Ads that people have switched today. Switching one back before the next check would leave no
   * trace.
   */
  const lately = new Set<string>()
  /** Today's new ads, which cannot be judged yet. */
  let published: readonly string[] = []
  const made: string[] = []
  const changedAt = new Map<string, number>()
  const wrong: string[] = []
  const refused = isOften(0.3) ? oneOf(ads[0], ...ads)?.id : undefined
  let isTakingBack = false
  /** How many ads must keep earning in each ad set at any moment. */
  let least: readonly number[] = []
  /** Whether the server currently fails to answer a request. */
  let away = (_request: string) => false
  /** After this many answered changes the window closes: one more is made, but without an answer. */
  let changesLeft = Infinity

  shop.trick = (request, body) => {
    // Moves the clock, so that no two requests happen at the same moment. A read that arrives after
    // the test must not move the clock of other tests.
    if (vi.isFakeTimers()) vi.setSystemTime(Date.now() + 20)
    if (changesLeft < 0) return CLOSED
    if (away(request)) return AWAY
    if (request.includes('range=today')) return answer(account.todaysTree())
    if (!request.startsWith('POST /api/meta/')) return undefined
    const { id, status, dailyBudget } = SentSchema.parse(body)
    if (id === refused) return refusedByMeta('Not this one')
    if (!isTakingBack) {
      made.push(`${id} ${status ?? dailyBudget}`)
      if (level !== 'suggest') checkAlone(id, status, dailyBudget)
    }
    for (const ad of ads) if (ad.id === id && status) ad.status = status
    for (const holder of [...adsets, ...campaigns])
      if (holder.id === id && dailyBudget) holder.dailyBudget = dailyBudget
    const now = earners()
    if (least.some((count, at) => (now[at] ?? 0) < count)) wrong.push(`${id} earned`)
    changesLeft -= 1
    return changesLeft < 0 ? CLOSED : undefined
  }

  function checkAlone(id: string, status: string | undefined, dailyBudget: number | undefined) {
    const budget = budgetOf(id)
    const moved = status === 'active' ? budget : Math.abs(budget - (dailyBudget ?? budget))
    if (decided.has(id)) wrong.push(`${id} was decided by a person`)
    if (published.includes(id)) wrong.push(`${id} has just been published`)
    const set = id.slice(0, 2)
    if (status === 'active' && stopped.has(set) && runningIn(set).length === 0)
      wrong.push(`${set} was stopped by a person`)
    if (currency === 'XYZ') wrong.push(`${id} is judged in money of no known worth`)
    if (level === 'act' && moved > 10 * dollar) wrong.push(`${id} is beyond the limits`)
    if (Date.now() - (changedAt.get(id) ?? 0) < DAY) wrong.push(`${id} has changed twice a day`)
    changedAt.set(id, Date.now())
  }

  /** How many ads earn in each ad set, counting no more than its tier allows. */
  const earners = () =>
    adsets.map(({ id }) =>
      Math.min(
        account.earnersIn(id).length,
        slotTierFor(budgetOf(id) / dollar).maxCreatives ?? Infinity,
      ),
    )

  /** Opens Home. At the level "suggest", also approves every offered card. */
  async function look(windows = [autonomy()]) {
    const before = made.length
    const ran = adsets.map(({ id }) => runningIn(id).length)
    least = earners()
    await Promise.all(windows.map((window) => window.autoRun()))
    if (level === 'suggest') await autonomy().reload()
    const cards = level === 'suggest' ? autonomy().getSnapshot().daily : []
    // The rest of an interrupted swap pauses an ad whose replacement runs already.
    if (cards.some(({ waits }) => waits)) least = []
    for (const { id } of cards) {
      // oxlint-disable-next-line no-await-in-loop -- one press after another
      if (/^sg-[a-z]+$/.test(id)) await autonomy().approve(id)
    }
    least = []
    for (const [at, { id }] of adsets.entries()) {
      const { minCreatives, requiredWinners } = slotTierFor(budgetOf(id) / dollar)
      const most = Math.max(ran[at] ?? 0, minCreatives) + requiredWinners + (refused ? 1 : 0)
      if (changesLeft >= 0 && runningIn(id).length > most) wrong.push(`${id} has got too many`)
    }
    const now = made.slice(before)
    expect([wrong, now]).toEqual([[], expect.anything()])
    return now
  }

  function decideAtMeta() {
    const off = ads.filter(({ status }) => status === 'paused')
    const ad = oneOf(ads[0], ...(isOften(0.5) ? off : ads))
    if (ad && isOften(0.3) && !lately.has(ad.id)) switchAtMeta(ad)
  }

  function switchAtMeta(ad: MetaAd) {
    ad.status = ad.status === 'active' ? 'paused' : 'active'
    decided.add(ad.id)
    lately.add(ad.id)
  }

  /** Pauses all ads of an ad set, as people do while the shop is closed. */
  function stopOne() {
    const set = oneOf('s0', 's1')
    const running = runningIn(set)
    if (!isOften(0.1) || running.length === 0 || running.some(({ id }) => lately.has(id))) return
    stopped.add(set)
    for (const ad of running) switchAtMeta(ad)
  }

  function publish(day: number) {
    const [like] = ads
    published = isOften(0.2) ? some(3).map((at) => `s0n${day}${at}`) : []
    if (!like) return
    const createdTime = new Date().toISOString()
    for (const id of published) {
      const metrics = { ...like.metrics, spend: 0, impressions: 0, purchases: 0, purchaseValue: 0 }
      ads.push({ ...like, id, name: id, status: 'active', createdTime, metrics })
      first.set(id, 'active')
    }
  }

  async function takeOneBack() {
    const open = autonomy()
      .getSnapshot()
      .log.filter(({ undone }) => !undone)
    const entry = oneOf(open[0], ...open)
    isTakingBack = true
    await autonomy().undo(entry?.id ?? '')
    isTakingBack = false
    for (const { id } of entry?.change?.steps ?? []) decided.add(id)
  }

  /* oxlint-disable no-await-in-loop -- one day after another */
  await autonomy().load()
  await autonomy().save({ campaigns: level, budgets: level })
  for (const day of some(14)) {
    const hour = oneOf(1, 10, 20)
    // The extra minute avoids a check exactly one day after the last one.
    vi.setSystemTime(START + day * (DAY + MINUTE) + hour * HOUR)
    lately.clear()
    // People decide before the day begins, when today's figures do not show it, or just before the
    // check.
    if (day > 0) decideAtMeta()
    account.live(hour)
    if (day > 0) decideAtMeta()
    if (day > 0) stopOne()
    publish(day)
    const trouble = oneOf('none', 'none', 'none', 'closed', 'unread', 'unnoted')
    if (trouble !== 'none') {
      const route = oneOf('GET /api/state', 'GET /api/meta/campaigns')
      let writes = oneOf(0, 2, 5)
      if (trouble === 'closed') changesLeft = oneOf(0, 1, 2)
      if (trouble === 'unread') away = (request) => request.startsWith(route)
      if (trouble === 'unnoted') away = (request) => request.startsWith('PUT') && writes-- <= 0
      const did = await look()
      if (trouble === 'unread' && did.length > 0) wrong.push(`${did.join()} without a look`)
      changesLeft = Infinity
      away = () => false
      resetLocalState()
      vi.setSystemTime(Date.now() + 10 * MINUTE)
      await autonomy().load()
    }
    await look(isOften(0.3) ? [autonomy(), createRealAutonomyAdapter()] : undefined)
    const again = level === 'suggest' ? [] : await look()
    expect([wrong, again]).toEqual([[], []])
    if (isOften(0.1)) await takeOneBack()
  }

  // Everything that was made is in the log and can be undone.
  const { log } = autonomy().getSnapshot()
  const told = log.flatMap(({ change }) =>
    change
      ? stepsOf(change).map((step) => `${step.id} ${step.kind === 'copy' ? '' : step.to}`)
      : [],
  )
  expect(told.toSorted()).toEqual(made.toSorted())
  isTakingBack = true
  for (const { id } of log) await autonomy().undo(id)
  const others = ads.filter(({ id }) => !decided.has(id))
  expect(others.filter(({ id, status }) => status !== first.get(id))).toEqual([])
})

const PRICE = 675

/**
 * Checks the same for the videos that Autopilot orders. People undo drafts, order other videos
 * themselves, rarely buy credits, and use several computers, each of which knows only the chats
 * begun on it. Every second product already has videos.
 */
test.each(some(10))('shop %i pays for one draft a day, and for none it took back', async (seed) => {
  vi.useFakeTimers({ toFake: ['Date'], now: START })
  resetLocalState()
  const { isOften, oneOf } = seededChoices(seed)
  const shop = installAds([])
  shop.products = some(60).map((id) => ({
    slug: `p${id}`,
    name: `Pot ${id}`,
    imageUrl: 'pot.webp',
  }))
  const library = some(300).map((at) =>
    libraryItemOf(`film-${at}`, {
      product: `p${2 * Math.floor(at / 10)}`,
      createdAt: new Date(START - at * 5 * HOUR).toISOString(),
    }),
  )
  const pageFrom = (after: number) =>
    answer({
      items: library.slice(after, after + 100),
      hasNextPage: after + 100 < library.length,
      endCursor: `${after + 100}`,
    })
  const counted = shop.products
    .filter((_, at) => at % 2 === 0)
    .map(({ slug, name, imageUrl }) => ({ id: slug, name, imageUrl, count: 10 }))

  let balance = oneOf(0, PRICE, 5 * PRICE)
  const runs = new Map<string, TicketExecution>()
  const lacking = () => [...runs.values()].filter(({ status }) => status === 'failed')
  let paid = 0
  function run(id: string) {
    const lacks = { failureCode: 'not_enough_credits', creditsNeeded: PRICE } as const
    if (balance < PRICE) return void runs.set(id, runOf('failed', lacks))
    balance -= PRICE
    paid += 1
    runs.set(id, runOf('done'))
  }
  let away = (_request: string) => false
  shop.trick = (request, body) => {
    const [, id = '', action] = /^\w+ .api.tickets.(\w+).?(\w*)$/.exec(request) ?? []
    if (away(request)) return AWAY
    if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance })
    if (request.startsWith('GET /api/library/facets'))
      return answer({ total: library.length, status: {}, products: counted })
    // Some results are still key frames, which are listed only on request.
    if (request.includes('adsOnly=false'))
      return pageFrom(Number(/after=(\d+)/.exec(request)?.[1] ?? 0))
    if (request === 'POST /api/tickets') {
      const { autoExecute, title } = OrderSchema.parse(body)
      if (autoExecute) run(`t${shop.tickets.size + 1}`)
      if (counted.some(({ name }) => title.endsWith(` ${name}`))) needless.push(title)
      return undefined
    }
    if (request === 'GET /api/tickets') return answer({ tickets: ordered, cursor: 1 })
    if (action === 'archive') runs.delete(id)
    if (!id || action === 'archive') return undefined
    if (action === 'execute') {
      if (runs.get(id)?.status === 'done') return refusal(409, 'CONFLICT', 'This is made')
      run(id)
    }
    const execution = runs.get(id) ?? runOf('idle')
    return answer({ ...snapshotOf(id), ticket: cardOf(id, { execution }) })
  }

  const needless: string[] = []
  const allNames = shop.products.map(({ name }) => name).join(' and ')
  /** The chats in which a person has just ordered videos. */
  let ordered: readonly TicketSummary[] = []
  let level: AutonomyLevel = oneOf('auto', 'auto', 'act')
  let restsUntil = 0
  /* oxlint-disable no-await-in-loop -- one day after another */
  await autonomy().save({ creatives: level })
  for (const day of some(28)) {
    vi.setSystemTime(START + day * DAY + 12 * HOUR)
    if (isOften(0.3)) balance += PRICE
    if (isOften(0.1)) {
      level = oneOf('auto', 'act', 'suggest')
      await autonomy().save({ creatives: level })
    }
    ordered = isOften(0.1) ? [cardOf('own', { title: allNames, execution: runOf('running') })] : []
    await usePlivan.getState().loadBoard()
    const before = balance
    paid = 0
    const trouble = oneOf('none', 'none', 'PUT /api/state', 'GET /api/state', 'GET /api/tickets')
    away = (request) => request.startsWith(trouble)
    await autonomy().autoRun()
    away = () => false
    // Home is opened on another computer.
    if (isOften(0.5)) resetLocalState()
    usePlivan.setState({ session: sessionOf('ada', { platform: 'enterprise' }) })
    await Promise.all([autonomy().autoRun(), createRealAutonomyAdapter().autoRun()])
    await autonomy().autoRun()

    const isDue = level === 'auto' && day >= restsUntil && before >= PRICE && ordered.length === 0
    // At most one chat waits for credits, and none once there are enough.
    const waiting = expect.toSatisfy((count) => count <= (isDue ? 0 : 1))
    expect([day, level, paid, lacking().length, needless]).toEqual([
      day,
      level,
      isDue ? 1 : 0,
      waiting,
      [],
    ])
    if (isOften(0.1) && (await autonomy().undo('draft')).ok) restsUntil = day + 7
  }
})
