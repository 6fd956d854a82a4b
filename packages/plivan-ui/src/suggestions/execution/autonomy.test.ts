import { JsonObjectSchema } from '@plivan/contract/records/shared.ts'
import { SetStateSchema, STATE_VALUE_MAX_BYTES } from '@plivan/contract/records/state.ts'
import { CreateTicketSchema } from '@plivan/contract/records/ticket-create.ts'
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest'
import { z } from 'zod'
import { loadTree } from '../../campaigns/entry/meta-tree.ts'
import { getAdapters } from '../../core/adapters/registry.ts'
import { resetLocalState } from '../../core/sign-out.ts'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { emitServerBack } from '../../core/transport/server-news.ts'
import { DAY, MINUTE } from '../../lib/times.ts'
import { adAccountOf, type ShortAd } from '../../testing/ad-account.ts'
import { libraryItemOf } from '../../testing/library-items.ts'
import { cardOf, snapshotOf } from '../../testing/records.ts'
import { installAds } from '../../testing/stand-in-ads.ts'
import { answer, refusal } from '../../testing/stand-in-bridge.ts'
import { refusedByMeta } from '../../testing/stand-in-meta.ts'
import { requestOf, runOf } from '../../testing/ticket-parts.ts'
import '../entry/autonomy.ts'
import { todayIso } from '../marks/days.ts'
import { createRealAutonomyAdapter } from './autonomy-adapter.ts'

const LOSERS = [
  { id: 'a', spend: 60 },
  { id: 'b', spend: 70 },
]
const SELLER = { id: 'off', on: false, spend: 90, sales: 9 }

const PHOTO = 'https://fern.example/photo.webp'
const TABLE = {
  slug: 'table',
  name: 'Table',
  imageUrl: PHOTO,
  link: null,
  price: 30_000,
  currency: 'USD',
}

let shop: ReturnType<typeof installAds>
const autonomy = () => getAdapters().autonomy

beforeEach(async () => {
  shop = installAds([{ id: 's', budget: 20, ads: [...LOSERS, SELLER] }])
  await autonomy().load()
})
afterEach(() => void vi.useRealTimers())

/** The titles of the cards in each column. */
function board() {
  const { daily, done, started } = autonomy().getSnapshot()
  const titles = (column: string) =>
    daily
      .filter(({ id }) => (done[id] ? 'done' : started[id] ? 'doing' : 'todo') === column)
      .map(({ title }) => title)
  return { todo: titles('todo'), doing: titles('doing'), done: titles('done') }
}

const refuse = (id: string, answer = refusedByMeta('Too late')) => {
  shop.trick = (request, body) =>
    request === 'POST /api/meta/status' && JSON.stringify(body).includes(`"${id}"`)
      ? answer
      : undefined
}
const press = async (id: string) => {
  const outcome = await autonomy().start(id)
  return outcome.kind === 'done' ? outcome.result : outcome
}
const message = (text: string) => ({ message: expect.stringContaining(text) })

const SlotSchema = z.looseObject({
  marks: JsonObjectSchema.default({}),
  log: z.array(JsonObjectSchema).default([]),
})
const PAUSE = 'Pause the 2 ads that lose money'
const TURN_ON = 'Turn “The off” back on'

test('a colleague’s change at the same moment neither stops a press nor doubles its entry', async () => {
  const theirs = { id: 'theirs', rule: 'sg-budget', text: 'Theirs', receipt: {} }
  const written = new Set<string>()
  shop.trick = (request, body) => {
    const key = request.split('/').at(-1) ?? ''
    if (!request.startsWith('PUT') || written.has(key)) return undefined
    written.add(key)
    const value = SlotSchema.parse(SetStateSchema.parse(body).value)
    const marks = { ...value.marks, 'sg-budget': { st: 'dismissed' } }
    shop.slots.set(key, { ...value, marks, log: [theirs, ...value.log] })
    return answer({ key, value })
  }
  expect(await press('sg-leak')).toMatchObject({ ok: true })
  const { log } = autonomy().getSnapshot()
  expect(log.map(({ text }) => text)).toEqual([PAUSE, 'Theirs'])
})

test('a press changes the ads, and an undo brings ads and card back', async () => {
  expect(board()).toEqual({ todo: [PAUSE, TURN_ON], doing: [], done: [] })
  const [first, second] = await Promise.all([press('sg-leak'), press('sg-leak')])
  expect(second).toBe(first)
  expect(shop.asked).toEqual(['a paused', 'b paused'])
  expect(board()).toEqual({ todo: [TURN_ON], doing: [], done: [PAUSE] })

  const [card] = autonomy().getSnapshot().log
  expect(await autonomy().undo(card?.id ?? '')).toMatchObject({ ok: true })
  expect(['a', 'b'].map(shop.statusOf)).toEqual(['active', 'active'])
  expect(board()).toEqual({ todo: [PAUSE, TURN_ON], doing: [], done: [] })
  expect(autonomy().getSnapshot().log).toMatchObject([{ undone: true }])
})

test('a change in another ad account can be undone only there', async () => {
  await press('sg-leak')
  const theirs = { ...shop.account }
  const connect = async (account: typeof theirs) => {
    Object.assign(shop.account, account)
    resetLocalState()
    await autonomy().load()
  }
  await connect(adAccountOf([{ id: 'other', budget: 20, ads: [{ id: 'z', spend: 9, sales: 9 }] }]))
  expect(await autonomy().undo('sg-leak')).toMatchObject(message('not in the ad account'))
  expect(board().done).toEqual([PAUSE])

  await connect(theirs)
  expect(await autonomy().undo('sg-leak')).toMatchObject({ ok: true })
  expect(['a', 'b'].map(shop.statusOf)).toEqual(['active', 'active'])
})

test('an ad paused by hand is offered again only when nothing runs any more, or after an undo', async () => {
  await press('sg-win')
  await autonomy().undo('sg-win')
  expect(board().todo).toEqual([PAUSE, TURN_ON])
  const { campaigns } = getAdapters()
  await campaigns.switchAds([{ adId: 'off', on: true }])
  await campaigns.switchAds([{ adId: 'off', on: false }])
  expect(board().todo).toEqual([PAUSE])
  // The operator pauses everything, for example over a weekend.
  await campaigns.switchAds(LOSERS.map(({ id }) => ({ adId: id, on: false })))
  await autonomy().load()
  expect(board().todo).toEqual([TURN_ON])
})

test('an approval holds only for the ads that were shown with it', async () => {
  const shown = () => autonomy().getSnapshot().daily[0]?.receipt
  const before = shown()
  const ads = [...LOSERS, { id: 'c', spend: 80 }, SELLER]
  shop.account = adAccountOf([{ id: 's', budget: 20, ads }])
  await autonomy().reload()
  expect(await autonomy().approve('sg-leak', before)).toMatchObject({ why: 'nothing' })
  expect(shop.asked).toEqual([])
  expect(await autonomy().approve('sg-leak', shown())).toMatchObject({ ok: true })
  expect(shop.asked).toHaveLength(3)
})

test('a card that is pressed goes through "Doing" to "Done" and is never gone', async () => {
  const seen = new Set<string>()
  const stop = autonomy().subscribe(() => {
    const columns = Object.entries(board()).filter(([, titles]) => titles.includes(PAUSE))
    seen.add(columns.map(([column]) => column).join())
  })
  await press('sg-leak')
  stop()
  expect([...seen]).toEqual(['todo', 'doing', 'done'])
})

test('the undo of a press leaves alone what the same suggestion has changed earlier', async () => {
  await press('sg-leak')
  shop.account = adAccountOf([{ id: 's', budget: 20, ads: [{ id: 'c', spend: 80 }, SELLER] }])
  await autonomy().reload()
  const second = await press('sg-leak')
  const undo = 'undo' in second ? second.undo : undefined
  expect(await undo?.()).toMatchObject({ ok: true })
  expect(await undo?.()).toMatchObject({ why: 'nothing' })
  expect(autonomy().getSnapshot().log).toMatchObject([{ undone: true }, { undone: false }])
})

test('a change that stops half way waits, and the next press does only the rest', async () => {
  refuse('b')
  expect(await press('sg-leak')).toMatchObject({ ok: false, ...message('The a: 1 of 2. Too late') })
  expect(board()).toMatchObject({ todo: [TURN_ON], doing: [PAUSE] })
  const waiting = autonomy()
    .getSnapshot()
    .daily.find(({ id }) => id === 'sg-leak')
  expect(waiting).toMatchObject({ waits: expect.stringContaining('The a'), cta: 'Do the last one' })

  shop.trick = () => undefined
  shop.asked = []
  expect(await press('sg-leak')).toMatchObject({ ok: true })
  expect(shop.asked).toEqual(['b paused'])
  expect(board()).toEqual({ todo: [TURN_ON], doing: [], done: [PAUSE] })
  expect(autonomy().getSnapshot().log).toHaveLength(1)
})

test('a change made by a closed window is listed under "Done", with how much of it was made', async () => {
  await autonomy().setLevel('campaigns', 'auto')
  const closed = refusal(504, 'UPSTREAM_UNAVAILABLE', 'The window is closed')
  shop.trick = () => (shop.asked.length > 0 ? closed : undefined)
  await autonomy().autoRun()
  expect(shop.asked).toEqual(['a paused'])

  shop.trick = () => undefined
  resetLocalState()
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5 * MINUTE })
  try {
    await autonomy().load()
    await autonomy().autoRun()
    expect(board().done).toEqual([TURN_ON, 'Pause “The b”: it loses money', `${PAUSE} · 1 of 2`])
    const first = autonomy().getSnapshot().log.at(-1)
    expect(first?.receipt.rows).toEqual([['The a', 'Live', 'Paused']])
    await autonomy().undo(first?.id ?? '')
    expect(shop.statusOf('a')).toBe('active')
  } finally {
    vi.useRealTimers()
  }
})

test('a change that could not be logged is logged within minutes', async () => {
  shop.trick = (request) =>
    request.startsWith('PUT') && request.includes('done-log') ? refusal(500, 'INTERNAL') : undefined
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  try {
    await autonomy().approve('sg-leak')
    expect(board()).toMatchObject({ doing: [PAUSE], done: [] })
    shop.trick = () => undefined
    await vi.waitFor(async () => {
      await vi.advanceTimersByTimeAsync(MINUTE)
      expect(board()).toMatchObject({ doing: [], done: [PAUSE] })
    })
  } finally {
    vi.useRealTimers()
  }
})

test('a press is not refused because another card is put off at the same moment', async () => {
  const [paused, later] = await Promise.all([press('sg-leak'), autonomy().putOff('sg-win')])
  expect([paused, later]).toMatchObject([{ ok: true }, { ok: true }])
  expect(board()).toEqual({ todo: [], doing: [], done: [PAUSE] })
})

test('a press that changes nothing leaves the card where it was', async () => {
  refuse('a')
  expect(await press('sg-leak')).toMatchObject({ ok: false, message: 'Too late' })
  expect(board()).toMatchObject({ todo: [PAUSE, TURN_ON], doing: [] })
})

test('a change whose answer was lost is found in the account, and not made twice', async () => {
  shop.trick = (request, body) => {
    if (request !== 'POST /api/meta/status' || !JSON.stringify(body).includes('"a"'))
      return undefined
    for (const ad of shop.account.ads) if (ad.id === 'a') ad.status = 'paused'
    return refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  }
  expect(await press('sg-leak')).toMatchObject({ ok: true })
  expect(['a', 'b'].map(shop.statusOf)).toEqual(['paused', 'paused'])
})

test('within the limits only free changes are made, and an undone one is not made again', async () => {
  expect(await autonomy().autoRun()).toBe(0)
  await autonomy().setLevel('campaigns', 'act')
  expect(await autonomy().autoRun()).toBe(1)
  expect(shop.asked).toEqual(['a paused', 'b paused'])
  expect(autonomy().getSnapshot().log).toMatchObject([
    { by: 'auto', note: 'Within your limit', change: { kind: 'status' } },
  ])
  const seller = autonomy()
    .getSnapshot()
    .daily.find(({ id }) => id === 'sg-win')
  expect(seller?.receipt?.flagged).toBe('Runs on $20 a day, above the $10 a day of your limit')

  await autonomy().undo('sg-leak')
  shop.asked = []
  await autonomy().setLevel('campaigns', 'auto')
  expect(await autonomy().autoRun()).toBe(1)
  expect(shop.asked).toEqual(['off active'])
  // The level "auto" has no limit to warn about.
  expect(autonomy().getSnapshot().log[0]).toMatchObject({ by: 'auto', receipt: { flagged: null } })
})

test.each([
  ['was paused itself is left to whoever has turned it on', { on: false, spend: 60 }, []],
  ['never ran is paused', { on: false }, ['film paused']],
  ['was off with its campaign is paused', { spend: 60 }, ['film paused'], 'campaign_paused'],
  ['was not listed while its campaign was off is paused', undefined, ['film paused']],
])('a running ad that loses money and %s', async (_, then, asked, word = '') => {
  const open = (film?: Omit<ShortAd, 'id'>) => {
    const ads = film ? [SELLER, { id: 'film', ...film }] : [SELLER]
    shop.account = adAccountOf([{ id: 's', budget: 20, ads }])
  }
  open(then)
  for (const ad of shop.account.ads) if (word && ad.id === 'film') ad.status = word
  await autonomy().setLevel('campaigns', 'auto')
  // No ad is running yet, so Autopilot turns none on.
  expect([await autonomy().autoRun(), shop.asked]).toEqual([0, []])
  open({ spend: 60 })
  await autonomy().autoRun()
  expect(shop.asked).toEqual([...asked, 'off active'])
})

test('an old ad that its card has turned on is paused once it loses money', async () => {
  const open = (film: ShortAd) => {
    shop.account = adAccountOf([{ id: 's', budget: 20, ads: [{ ...SELLER, on: true }, film] }])
  }
  const lookAfter = (days: number) => {
    vi.setSystemTime(Date.now() + days * DAY)
    return autonomy().autoRun()
  }
  vi.useFakeTimers({ toFake: ['Date'] })
  open({ id: 'film', spend: 90, sales: 9 })
  await autonomy().setLevel('campaigns', 'auto')
  await autonomy().autoRun()
  // The ad is paused directly at Meta.
  open({ id: 'film', spend: 90, sales: 9, on: false })
  await lookAfter(1)
  expect(shop.asked).toEqual([])
  expect(await press('sg-win')).toMatchObject({ ok: true })
  open({ id: 'film', spend: 120, sales: 9 })
  await lookAfter(2)
  // By then the log may no longer contain the change.
  shop.slots.set('done-log', null)
  open({ id: 'film', spend: 900, sales: 9 })
  await lookAfter(30)
  expect(shop.asked).toEqual(['film active', 'film paused'])
})

test('an ad set with too many ads loses those that are hardly shown, but no new one', async () => {
  const sellers = Array.from({ length: 10 }, (_, at) => ({ id: `g${at}`, spend: 90, sales: 9 }))
  const quiet = ['quiet', 'still', 'late'].map((id) => ({ id, spend: 5, on: id !== 'late' }))
  shop.account = adAccountOf([{ id: 's', budget: 60, ads: [...sellers, ...quiet] }])
  await autonomy().reload()
  const { campaigns } = getAdapters()
  await campaigns.load()
  await campaigns.switchAds([{ adId: 'late', on: true }])
  await autonomy().setLevel('campaigns', 'auto')
  await autonomy().autoRun()
  expect(shop.asked).toEqual(['late active', 'quiet paused', 'still paused'])
})

test('Autopilot that is turned off stops at the next ad, and leaves the rest to a press', async () => {
  const losers = Array.from({ length: 9 }, (_, at) => ({ id: `l${at}`, spend: 60 }))
  shop.account = adAccountOf([{ id: 's', budget: 20, ads: losers }])
  await autonomy().setLevel('campaigns', 'auto')
  let isOff: Promise<unknown> | undefined
  shop.trick = (request) => {
    if (request === 'POST /api/meta/status') isOff ??= autonomy().setLevel('campaigns', 'suggest')
    return undefined
  }
  await autonomy().autoRun()
  await isOff
  const count = shop.asked.length
  expect(count).toBeLessThan(losers.length)
  expect(board()).toMatchObject({ doing: ['Pause the 9 ads that lose money'] })
  expect(autonomy().getSnapshot()).toMatchObject({ error: null, log: [{ partial: true }] })
})

test('if Autopilot runs in two windows, only one of them makes a change', async () => {
  await autonomy().setLevel('campaigns', 'auto')
  const other = createRealAutonomyAdapter()
  await Promise.all([autonomy().autoRun(), other.autoRun()])
  expect(shop.asked.toSorted()).toEqual(['a paused', 'b paused', 'off active'])
  expect(autonomy().getSnapshot().log).toHaveLength(2)
})

test('a card that a colleague is working on shows the outcome', async () => {
  const steps = LOSERS.map(({ id }) => ({ id, name: id, from: 'active', to: 'paused' }))
  const theirs = {
    st: 'accepted',
    objects: ['a', 'b'],
    movedAt: new Date().toISOString(),
    change: { kind: 'status', steps },
    view: { title: PAUSE, why: '', verb: '' },
  }
  shop.slots.set('suggestions', { marks: { 'sg-leak': theirs } })
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  try {
    expect(await press('sg-leak')).toEqual({ kind: 'none' })
    expect(board()).toMatchObject({ todo: [TURN_ON], doing: [PAUSE] })
    for (const ad of shop.account.ads) ad.status = 'paused'
    shop.slots.set('suggestions', { marks: {} })
    await vi.advanceTimersByTimeAsync(6000)
    await vi.waitFor(() => expect(board()).toMatchObject({ todo: [TURN_ON], doing: [] }))
  } finally {
    vi.useRealTimers()
  }
})

test('Autopilot waits while the operator makes a change, and continues afterwards', async () => {
  await autonomy().setLevel('campaigns', 'act')
  let looked: Promise<number> | undefined
  shop.trick = (request) => {
    if (request === 'POST /api/meta/status') looked ??= autonomy().autoRun()
    return undefined
  }
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  await press('sg-win')
  expect([await looked, shop.asked]).toEqual([0, ['off active']])
  await vi.advanceTimersByTimeAsync(6000)
  await vi.waitFor(() => expect(board().done).toContain(PAUSE))
})

test('a budget is shown before it changes, and a held one says who may approve it', async () => {
  const fading = { id: 'fading', spend: 400, sales: 10, basket: 100 }
  // The orders of this ad set are smaller than those of the fading ad.
  const others = { id: 'mugs', budget: 20, ads: [{ id: 'mug', spend: 30, sales: 30, basket: 20 }] }
  shop = installAds([{ id: 's', budget: 1200, ads: [fading] }, others])
  resetLocalState()
  await autonomy().load()
  expect(await press('sg-budget')).toMatchObject({
    kind: 'review',
    receipt: { rows: [['Daily budget', '$1,200 a day', '$999 a day'], expect.anything()] },
  })
  expect(shop.asked).toEqual([])
  const hold = { rule: 'budget', changeHash: 'c1' }
  shop.trick = (request) =>
    request === 'POST /api/meta/budget' ? refusedByMeta('Ask Mara', hold) : undefined
  expect(await autonomy().approve('sg-budget')).toMatchObject({ why: 'held', hold })
  shop.trick = () => undefined
  expect(await autonomy().approve('sg-budget')).toMatchObject({ ok: true })
  expect(shop.asked).toEqual(['s 999'])
})

test('a postponed suggestion leaves the list, and the operator’s own task joins it', async () => {
  await autonomy().putOff('sg-leak')
  expect(await autonomy().addOwn({ title: ' ' })).toBeNull()
  const task = await autonomy().addOwn({ title: 'Order paper', due: 'Friday' })
  expect(task).toMatchObject({ sub: 'Added by you · friday' })
  expect(board().todo).toEqual([TURN_ON, 'Order paper'])
  expect(autonomy().getSnapshot().putOffCount).toBe(1)
  await press(task?.id ?? '')
  expect(board()).toMatchObject({ todo: [TURN_ON], done: ['Order paper'] })
})

test('one draft a day, which runs by itself only on Autopilot', async () => {
  shop.products = [{ slug: 'mug', name: 'Speckle mug', imageUrl: PHOTO }]
  resetLocalState()
  shop = Object.assign(installAds([]), { products: shop.products })
  await autonomy().setLevel('creatives', 'auto')
  expect(await autonomy().autoRun()).toBe(1)
  expect(await autonomy().autoRun()).toBe(0)
  const [ticket] = shop.tickets.values()
  expect(ticket?.body).toMatchObject({ autoExecute: true, source: 'autopilot' })
  expect(board().done).toEqual(['Draft 3 new videos for Speckle mug'])

  const paid = (title: string, amount: number) => ({
    id: title,
    title,
    amount,
    at: new Date().toISOString(),
  })
  const rows = [
    paid(ticket?.card.title ?? '', -30),
    paid(ticket?.card.title ?? '', 10),
    paid('', -5),
  ]
  shop.trick = (request) =>
    request.startsWith('GET /api/credits/ledger') ? answer({ rows }) : undefined
  expect(await autonomy().undo('draft')).toMatchObject(message('20 credits'))
  expect(shop.asked).toEqual(['file t1', 'archive t1'])
  expect(board()).toEqual({ todo: [], doing: [], done: [] })

  // After an undo, no other draft is paid for the next day.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY })
  expect(await autonomy().autoRun()).toBe(0)
})

describe('a draft', () => {
  const DRAFT = 'Draft 3 new videos for Speckle mug'

  beforeEach(async () => {
    shop = Object.assign(installAds([]), {
      products: [{ slug: 'mug', name: 'Speckle mug', imageUrl: PHOTO }],
    })
    resetLocalState()
    await autonomy().load()
  })

  test('is not started when the day cannot be claimed, and archived again when it cannot be noted', async () => {
    let writes = 0
    const failFrom = (first: number) => (request: string) => {
      if (!request.startsWith('PUT')) return undefined
      writes += 1
      return writes >= first ? refusal(500, 'INTERNAL', 'The disk is full') : undefined
    }
    shop.trick = failFrom(1)
    expect(await press('draft')).toMatchObject(message('The disk is full'))
    expect(shop.asked).toEqual([])

    writes = 0
    shop.trick = failFrom(2)
    expect(await press('draft')).toMatchObject(
      message('task #1 could not be filed (The disk is full) and was archived again.'),
    )
  })

  test('stays on the board while a shop without Meta asks for its account again', async () => {
    shop.trick = (request) =>
      request.startsWith('GET /api/meta') ? refusal(409, 'META_NOT_CONNECTED') : undefined
    resetLocalState()
    await autonomy().load()
    expect(board().todo).toEqual([DRAFT])
    const reading = loadTree()
    expect(board().todo).toEqual([DRAFT])
    await reading
  })

  test('is not made for a deleted product, or for one that has got videos since', async () => {
    const vase = { slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO }
    const items = [libraryItemOf('film', { product: 'vase', createdAt: new Date().toISOString() })]
    const library = (request: string) => request.startsWith('GET /api/library')
    const made = answer({ items, hasNextPage: false, endCursor: null })
    shop.products.splice(0, 1, vase)
    shop.trick = (request) => (library(request) ? made : undefined)
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(0)
    await autonomy().load()
    expect(board()).toEqual({ todo: [], doing: [], done: [] })

    // After a failed read, the Library that is held may be outdated.
    shop.products.push({ slug: 'bowl', name: 'Bowl', imageUrl: PHOTO })
    shop.trick = (request) => (library(request) ? refusal(500, 'INTERNAL') : undefined)
    expect(await autonomy().autoRun()).toBe(0)
    shop.trick = (request) => (library(request) ? made : undefined)
    expect(await autonomy().autoRun()).toBe(1)
    expect(board().done).toEqual(['Draft 3 new videos for Bowl'])
  })

  test('is for a product that sells and has no new video, if older ones are unknown', async () => {
    const link = 'https://fern.example/mug'
    shop.products = [
      { slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO },
      { slug: 'mug', name: 'Speckle mug', imageUrl: PHOTO, link },
    ]
    shop.account = adAccountOf([{ id: 's', budget: 20, ads: [{ id: 'a', spend: 90, sales: 9 }] }])
    for (const ad of shop.account.ads) ad.creative = { link }
    const items = [libraryItemOf('old', { createdAt: '2025-11-04T12:00:00Z' })]
    shop.trick = (request) => {
      if (request.startsWith('GET /api/library/facets')) return refusal(404, 'NOT_FOUND')
      return request.startsWith('GET /api/library')
        ? answer({ items, hasNextPage: true, endCursor: 'more' })
        : undefined
    }
    resetLocalState()
    await autonomy().load()
    expect(board().todo).toContain(DRAFT)

    items.unshift(libraryItemOf('new', { product: 'mug', createdAt: new Date().toISOString() }))
    await autonomy().load()
    expect(board().todo.join()).not.toContain('videos')
  })

  test.each([
    ['is on its way', { execution: runOf('running') }],
    [
      'waits for a yes',
      { planReady: true, latestRequest: requestOf({ createdAt: new Date().toISOString() }) },
    ],
  ])('is for another product while an order by hand for the first one %s', async (_, stands) => {
    shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
    await autonomy().load()
    const order = cardOf('own', { title: 'Speckle mug, warm light', ...stands })
    usePlivan.getState().upsertTicket(order)
    expect(board().todo).toEqual(['Draft 3 new videos for Fluted vase'])
  })

  test('is not made automatically for a product that a colleague has ordered', async () => {
    shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
    const ben = { id: 'ben', name: 'Ben', email: 'ben@example.com' }
    const latestRequest = requestOf({ createdAt: new Date().toISOString() })
    const order = cardOf('his', { title: 'Speckle mug', planReady: true, latestRequest })
    shop.trick = (request) => {
      if (request === 'GET /api/team') return answer({ members: [ben] })
      const isHis = request === 'GET /api/tickets?member=ben'
      return isHis ? answer({ tickets: [order], cursor: 1 }) : undefined
    }
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)
    expect(board().done).toEqual(['Draft 3 new videos for Fluted vase'])
  })

  test('is for another product when the first one is sold out', async () => {
    shop.products = [
      { slug: 'mug', name: 'Speckle mug', imageUrl: PHOTO, stock: 0 },
      { slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO },
    ]
    await autonomy().load()
    expect(board().todo).toEqual(['Draft 3 new videos for Fluted vase'])
  })

  test('is neither made nor continued for a product that people have stopped advertising', async () => {
    const ads = [{ id: 'film', spend: 10, sales: 4 }]
    const vase = { slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO }
    shop = Object.assign(installAds([{ id: 's', budget: 20, ads }]), {
      products: [...shop.products, vase],
    })
    const group = { id: 'g', name: 'Mugs', productId: 'mug', campaignIds: ['c'] }
    shop.slots.set('campaigns', { groups: { items: [group] } })
    resetLocalState()
    await autonomy().load()
    await getAdapters().campaigns.switchAds([{ adId: 'film', on: false }])
    expect(board().todo).toContain(DRAFT)
    // An earlier draft for it only lacked credits.
    const drafted = { id: 'old', product: 'mug', day: '2026-11-12', by: 'auto' }
    shop.slots.set('done-log', { drafted: [drafted] })
    const execution = runOf('failed', { failureCode: 'not_enough_credits', creditsNeeded: 675 })
    shop.trick = (request) => {
      if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance: 5000 })
      const ticket = cardOf('old', { execution })
      const isRead = request === 'GET /api/tickets/old'
      return isRead ? answer({ ...snapshotOf('old'), ticket }) : undefined
    }
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)
    expect(board().done).toEqual(['Draft 3 new videos for Fluted vase'])
  })

  test('is not made automatically for a product without a photo', async () => {
    const mug = { slug: 'mug', name: 'Speckle mug', imageUrl: null }
    shop.products = [mug, { slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO }]
    resetLocalState()
    await autonomy().load()
    expect(board().todo).toEqual([DRAFT])
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)
    expect(board().done).toEqual(['Draft 3 new videos for Fluted vase'])
  })

  test('that the operator asks for waits for approval, even if other plans start at once', async () => {
    await press('draft')
    const [ticket] = shop.tickets.values()
    expect(ticket?.body).toMatchObject({ autoExecute: false, source: 'autopilot' })
  })

  test('is made once, though a second window claims the day at the same time', async () => {
    const theirs = { id: '', day: todayIso(), claim: { by: 'another', at: Date.now() } }
    shop.slots.set('done-log', { drafted: [theirs] })
    expect(await press('draft')).toEqual({ kind: 'none' })
    expect(shop.asked).toEqual([])
    expect(board()).toMatchObject({ todo: [], doing: [], done: [] })

    // The other window was closed before it filed a task.
    theirs.claim.at -= 10 * 60_000
    shop.slots.set('done-log', { drafted: [theirs] })
    await autonomy().reload()
    expect(await press('draft')).toMatchObject({ ok: true })
    expect(shop.asked).toEqual(['file t1'])
  })

  test('whose answer was lost is found again, and no other product gets videos that day', async () => {
    shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
    resetLocalState()
    await autonomy().setLevel('creatives', 'auto')
    let isAway = false
    shop.trick = (request, body) => {
      if (request === 'POST /api/tickets') {
        const { title = '', request: text } = CreateTicketSchema.parse(body)
        const latestRequest = requestOf({ text })
        const card = cardOf('t1', { title, latestRequest, execution: runOf('running') })
        shop.tickets.set('t1', { card, body: { title } })
        isAway = true
      }
      return isAway ? refusal(503, 'UPSTREAM_UNAVAILABLE') : undefined
    }
    expect(await autonomy().autoRun()).toBe(0)
    isAway = false
    await usePlivan.getState().loadBoard()
    expect(await autonomy().autoRun()).toBe(1)
    expect(await autonomy().autoRun()).toBe(0)
    expect(board().done).toEqual([DRAFT])
    expect(autonomy().getSnapshot().log).toMatchObject([{ ticketId: 't1' }])
  })

  test('whose undo could not be noted can be taken back again', async () => {
    await press('draft')
    const archived = cardOf('t1', { archivedAt: '2026-11-12T10:00:00Z' })
    let isAway = true
    shop.trick = (request) => {
      const isArchived = shop.asked.includes('archive t1')
      if (request.startsWith('PUT') && isAway) return refusal(500, 'INTERNAL', 'The disk is full')
      if (request === 'GET /api/tickets/t1' && isArchived)
        return answer({ ...snapshotOf('t1'), ticket: archived })
      return request.endsWith('/archive') && isArchived ? refusal(409, 'CONFLICT') : undefined
    }
    expect(await autonomy().undo('draft')).toMatchObject(message('The disk is full'))
    isAway = false
    expect(await autonomy().undo('draft')).toMatchObject({ ok: true })
    expect(autonomy().getSnapshot().log).toMatchObject([{ undone: true }])
  })

  test('can be taken back although work on it has begun', async () => {
    await press('draft')
    const ticket = cardOf('t1', { revision: 7 })
    shop.trick = (request, body) => {
      if (request === 'GET /api/tickets/t1') return answer({ ...snapshotOf('t1'), ticket })
      const isBehind = request.endsWith('/archive') && JSON.stringify(body) !== '{"revision":7}'
      return isBehind ? refusal(409, 'REVISION_CONFLICT') : undefined
    }
    expect(await autonomy().undo('draft')).toMatchObject({ ok: true })
    expect(shop.asked).toEqual(['file t1', 'archive t1'])
  })

  test('whose chat was deleted or archived unfinished is not followed by another', async () => {
    shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
    resetLocalState()
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)

    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY })
    // The server no longer knows the chat.
    expect(await autonomy().autoRun()).toBe(0)
    let execution = runOf('cancelled')
    shop.trick = (request) => {
      const ticket = cardOf('t1', { archivedAt: '2026-11-12T10:00:00Z', execution })
      const isRead = request === 'GET /api/tickets/t1'
      return isRead ? answer({ ...snapshotOf('t1'), ticket }) : undefined
    }
    expect(await autonomy().autoRun()).toBe(0)
    execution = runOf('done')
    expect(await autonomy().autoRun()).toBe(1)
  })

  test('that two windows continue at once runs, and neither reports a failure', async () => {
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)
    let execution = runOf('failed', { failureCode: 'not_enough_credits', creditsNeeded: 675 })
    shop.trick = (request) => {
      if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance: 5000 })
      const isRun = request === 'POST /api/tickets/t1/execute'
      if (isRun && execution.status === 'running')
        return refusal(409, 'CONFLICT', 'At work already')
      if (isRun) execution = runOf('running')
      const ticket = cardOf('t1', { execution })
      return request.includes('/t1') ? answer({ ...snapshotOf('t1'), ticket }) : undefined
    }
    const windows = [autonomy(), createRealAutonomyAdapter()]
    const [here = 0, there = 0] = await Promise.all(windows.map((window) => window.autoRun()))
    expect(here + there).toBe(1)
    expect(windows.map((window) => window.getSnapshot().error)).toEqual([null, null])
  })

  test('that lacks credits is not done, and says so until it continues', async () => {
    await press('draft')
    const { upsertTicket } = usePlivan.getState()
    const waits = () =>
      autonomy()
        .getSnapshot()
        .daily.map((item) => item.waits)
    const execution = runOf('failed', { failureCode: 'not_enough_credits' })
    upsertTicket(cardOf('t1', { revision: 8, execution }))
    expect(board()).toEqual({ todo: [], doing: [DRAFT], done: [] })
    expect(waits()).toEqual(['Not enough credits'])
    // A member has asked for something else in that chat.
    upsertTicket(cardOf('t1', { revision: 9, execution, planReady: true }))
    expect(waits()).toEqual(['Approve plan'])
    upsertTicket(cardOf('t1', { revision: 10, execution: runOf('running') }))
    expect(board()).toEqual({ todo: [], doing: [], done: [DRAFT] })
  })

  test('that lacks credits is not done for colleagues either', async () => {
    await autonomy().setLevel('creatives', 'auto')
    await autonomy().autoRun()
    const execution = runOf('failed', { failureCode: 'not_enough_credits', creditsNeeded: 675 })
    shop.trick = (request) => {
      if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance: 0 })
      const isRead = request === 'GET /api/tickets/t1'
      return isRead
        ? answer({ ...snapshotOf('t1'), ticket: cardOf('t1', { execution }) })
        : undefined
    }
    // A colleague's board does not show this chat.
    resetLocalState()
    await autonomy().load()
    await autonomy().autoRun()
    expect(board()).toEqual({ todo: [], doing: [DRAFT], done: [] })
  })

  test('that lacks credits neither runs beside another one nor after a different request', async () => {
    shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
    resetLocalState()
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(1)
    const execution = runOf('failed', { failureCode: 'not_enough_credits', creditsNeeded: 675 })
    const ordered = requestOf()
    let requests = [ordered]
    shop.trick = (request) => {
      if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance: 5000 })
      const ticket = cardOf('t1', { execution })
      const isRead = request === 'GET /api/tickets/t1'
      return isRead ? answer({ ...snapshotOf('t1'), ticket, requests }) : undefined
    }

    const now = Date.now()
    vi.useFakeTimers({ toFake: ['Date'], now: now + DAY })
    expect(await press('draft')).toMatchObject({ ok: true })
    const { upsertTicket } = usePlivan.getState()
    expect(await autonomy().autoRun()).toBe(0)
    upsertTicket(cardOf('t2', { revision: 8, execution: runOf('failed') }))
    expect(await autonomy().autoRun()).toBe(0)
    upsertTicket(cardOf('t2', { revision: 9, execution: runOf('done') }))
    vi.setSystemTime(now + 2 * DAY)
    requests = [ordered, requestOf({ revision: 2, text: 'Make 6 instead' })]
    expect(await autonomy().autoRun()).toBe(0)
    expect(shop.asked).toEqual(['file t1', 'file t2'])
    requests = [ordered]
    expect(await autonomy().autoRun()).toBe(1)
    expect(shop.asked).toContain('run t1')
  })

  test.each(['was dismissed', 'is of a product that is gone', 'was made by somebody since'])(
    'that lacked credits and %s gives way to another one',
    async (what) => {
      shop.products.push({ slug: 'vase', name: 'Fluted vase', imageUrl: PHOTO })
      resetLocalState()
      await autonomy().setLevel('creatives', 'auto')
      expect(await autonomy().autoRun()).toBe(1)

      const later = Date.now() + DAY
      vi.useFakeTimers({ toFake: ['Date'], now: later })
      const at = new Date(later).toISOString()
      const execution = runOf('failed', {
        failureCode: 'not_enough_credits',
        creditsNeeded: 675,
        dismissedAt: what === 'was dismissed' ? at : null,
      })
      if (what === 'is of a product that is gone') shop.products.shift()
      const items =
        what === 'was made by somebody since'
          ? [libraryItemOf('film', { product: 'mug', createdAt: at })]
          : []
      let balance = 600
      shop.trick = (request) => {
        if (request === 'GET /api/credits') return answer({ source: 'zorvel', balance })
        if (request.startsWith('GET /api/library'))
          return answer({ items, hasNextPage: false, endCursor: null })
        const ticket = cardOf('t1', { execution })
        return request === 'GET /api/tickets/t1'
          ? answer({ ...snapshotOf('t1'), ticket })
          : undefined
      }
      expect(await autonomy().autoRun()).toBe(0)
      balance = 5000
      expect(await autonomy().autoRun()).toBe(1)
      expect(shop.asked).toEqual(['file t1', 'file t2'])
    },
  )

  test('that failed says why, does not count as done, and can be tried again', async () => {
    await press('draft')
    expect(board()).toMatchObject({ todo: [], done: [DRAFT] })
    const execution = runOf('failed', { error: 'Too much at once' })
    usePlivan.getState().upsertTicket(cardOf('t1', { revision: 9, execution }))
    expect(board()).toMatchObject({ todo: [DRAFT], done: [] })
    const [pick] = autonomy().getSnapshot().daily
    expect(pick?.sub).toContain('Too much at once')
    await autonomy().setLevel('creatives', 'auto')
    expect(await autonomy().autoRun()).toBe(0)
    expect(await press('draft')).toMatchObject({ ok: true })
    expect(shop.asked).toEqual(['file t1', 'file t2'])
  })
})

test('a budget that was lowered further by hand stays as it is', async () => {
  const fading = { id: 'fading', spend: 400, sales: 10, basket: 100 }
  const others = { id: 'mugs', budget: 20, ads: [{ id: 'mug', spend: 30, sales: 30, basket: 20 }] }
  shop = installAds([{ id: 's', budget: 1200, ads: [fading] }, others])
  resetLocalState()
  await autonomy().load()
  for (const adSet of shop.account.adsets) if (adSet.id === 's') adSet.dailyBudget = 300
  expect(await autonomy().approve('sg-budget')).toMatchObject(message('Somebody has changed this'))
  expect(shop.asked).toEqual([])
  expect(board()).toMatchObject({ doing: [], done: [] })
})

describe('Autopilot leaves alone', () => {
  const autopilot = async () => {
    shop.asked = []
    await autonomy().autoRun()
    return shop.asked
  }
  beforeEach(() => autonomy().setLevel('campaigns', 'auto'))

  test('an ad that a person has paused or turned on again in Campaigns', async () => {
    const { campaigns } = getAdapters()
    await campaigns.load()
    await campaigns.switchAds([{ adId: 'a', on: false }])
    await campaigns.switchAds([{ adId: 'a', on: true }])
    await campaigns.switchAds([{ adId: 'off', on: true }])
    await campaigns.switchAds([{ adId: 'off', on: false }])
    expect(await autopilot()).toEqual(['b paused'])
    expect(await autopilot()).toEqual([])
  })

  test('an ad that a person pauses at Meta while it changes others', async () => {
    const best = { id: 'best', spend: 200, sales: 20 }
    shop.account = adAccountOf([{ id: 's', budget: 20, ads: [...LOSERS, SELLER, best] }])
    shop.trick = (request) => {
      if (request !== 'POST /api/meta/status') return undefined
      for (const ad of shop.account.ads) if (ad.id === 'best') ad.status = 'paused'
      return undefined
    }
    expect(await autopilot()).toEqual(['a paused', 'b paused', 'off active'])
    expect(shop.statusOf('best')).toBe('paused')
  })

  test('an ad that a person has paused at Meta, while older months come from a copy', async () => {
    const best = { id: 'best', spend: 200, sales: 20 }
    const accountWith = (ad: ShortAd) => adAccountOf([{ id: 's', budget: 20, ads: [ad] }])
    shop.account = accountWith(best)
    let today = accountWith({ id: 'best' })
    shop.trick = (request) => (request.includes('range=today') ? answer(today) : undefined)
    expect(await autopilot()).toEqual([])
    today = accountWith({ id: 'best', on: false })
    expect(await autopilot()).toEqual([])
  })

  test('only the ad whose change Meta refuses, which people can still put off', async () => {
    refuse('a')
    expect(await autopilot()).toEqual(['b paused', 'off active'])
    expect(autonomy().getSnapshot().error).toContain('Too late')
    shop.trick = () => undefined
    expect(await autopilot()).toEqual([])
    expect(board().todo).toEqual(['Pause “The a”: it loses money'])
    await autonomy().putOff('sg-leak')
    expect(board()).toMatchObject({ todo: [], doing: [] })
  })

  test('no ad for good because the permission to change ads was missing', async () => {
    shop.trick = (request) =>
      request === 'POST /api/meta/status' ? refusal(403, 'FORBIDDEN', 'Connect again') : undefined
    await autopilot()
    expect(autonomy().getSnapshot().error).toContain('Connect again')
    shop.trick = () => undefined
    expect(await autopilot()).toEqual(['a paused', 'b paused', 'off active'])
  })

  test.each([
    ['has become expensive', answer({ products: [TABLE] })],
    ['could not be read again', refusal(500, 'INTERNAL')],
  ])('an ad without a sale if its product %s', async (_, products) => {
    const best = { id: 'best', spend: 200, sales: 20 }
    shop.account = adAccountOf([{ id: 's', budget: 20, ads: [...LOSERS, best] }])
    for (const ad of shop.account.ads) ad.creative = { product: TABLE.slug }
    shop.trick = (request) => (request === 'GET /api/products' ? products : undefined)
    expect(await autopilot()).toEqual([])
  })

  test('a budget that a person has raised again at Meta', async () => {
    const fading = { id: 'fading', spend: 400, sales: 10, basket: 100 }
    const mugs = { id: 'mug', spend: 30, sales: 30, basket: 20 }
    shop.account = adAccountOf([
      { id: 's', budget: 1200, ads: [fading] },
      { id: 'mugs', budget: 20, ads: [mugs] },
    ])
    await autonomy().setLevel('budgets', 'auto')
    expect(await autopilot()).toEqual(['s 999'])
    for (const adSet of shop.account.adsets) if (adSet.id === 's') adSet.dailyBudget = 1500
    // Moves to the next day, because Autopilot never changes the same ad set twice a day.
    vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY })
    try {
      expect(await autopilot()).toEqual([])
    } finally {
      vi.useRealTimers()
    }
  })

  test('everything, while the account or the notes cannot be read', async () => {
    for (const route of ['GET /api/meta/campaigns', 'GET /api/state']) {
      shop.trick = (request) =>
        request.startsWith(route) ? refusal(500, 'INTERNAL', 'Not now') : undefined
      // oxlint-disable-next-line no-await-in-loop -- one failure at a time
      expect(await autopilot()).toEqual([])
      emitServerBack()
      expect(autonomy().getSnapshot().error).toBeNull()
    }
    // Reading the account fails once the change is decided.
    let isDecided = false
    shop.trick = (request) => {
      if (request.startsWith('PUT')) isDecided = true
      const isRead = request.startsWith('GET /api/meta/campaigns')
      return isDecided && isRead ? refusal(500, 'INTERNAL', 'Not now') : undefined
    }
    expect(await autopilot()).toEqual([])
    expect(board().doing).toEqual([])

    shop.trick = () => undefined
    expect(await autopilot()).toHaveLength(3)
  })
})

test('a change whose answer is lost for good is found by the next press, and can be undone', async () => {
  shop.trick = (request, body) => {
    const isRead = request.startsWith('GET /api/meta/campaigns')
    if (isRead && shop.asked.length > 0) return refusal(500, 'INTERNAL', 'Not now')
    if (request !== 'POST /api/meta/status') return undefined
    for (const ad of shop.account.ads)
      if (JSON.stringify(body).includes(`"${ad.id}"`)) ad.status = 'paused'
    shop.asked.push('lost')
    return refusal(504, 'UPSTREAM_UNAVAILABLE', 'No answer')
  }
  expect(await press('sg-leak')).toMatchObject({ why: 'unknown' })
  shop.trick = () => undefined
  shop.asked = []
  const again = await press('sg-leak')
  expect(shop.asked).toEqual(['b paused'])
  if ('undo' in again) await again.undo?.()
  expect(['a', 'b'].map(shop.statusOf)).toEqual(['active', 'active'])
})

test('the account is read once before a change, and once after it', async () => {
  const reads: string[] = []
  shop.trick = (request) => {
    const [, range] = /range=(\w+)/.exec(request) ?? []
    if (range) reads.push(range)
    return undefined
  }
  await press('sg-leak')
  const ofChange = ['last_30d', 'today']
  expect(reads.toSorted()).toEqual([...ofChange, ...ofChange, 'last_90d'].toSorted())
})

test('without permission for automatic changes, the account is not read for them', async () => {
  const reads: string[] = []
  shop.trick = (request) => {
    if (request.includes('/api/meta/')) reads.push(request)
    return undefined
  }
  expect(await autonomy().autoRun()).toBe(0)
  expect(reads).toEqual([])
})

test('what a person has turned on again stays on, and other losers are paused', async () => {
  await autonomy().setLevel('campaigns', 'act')
  await autonomy().autoRun()
  await autonomy().undo('sg-leak')
  shop.account = adAccountOf([
    { id: 's', budget: 20, ads: [...LOSERS, { id: 'c', spend: 80 }, SELLER] },
  ])
  shop.asked = []
  expect(await autonomy().autoRun()).toBe(1)
  expect(shop.asked).toEqual(['c paused'])
})

test('a swap turns one ad on before it pauses the other, and so does its undo', async () => {
  const good = Array.from({ length: 9 }, (_, at) => ({ id: `g${at}`, spend: 200, sales: 20 }))
  const dear = { id: 'dear', spend: 230, sales: 10 }
  const cheap = { id: 'cheap', on: false, spend: 90, sales: 9 }
  shop = installAds([{ id: 's', budget: 60, ads: [...good, dear, cheap] }])
  resetLocalState()
  await autonomy().load()
  const [card] = autonomy().getSnapshot().daily
  expect(card?.willDo?.does).toContainEqual('Then pauses The dear, which sells for more')
  const result = await press('sg-win')
  expect(shop.asked).toEqual(['cheap active', 'dear paused'])
  expect(autonomy().getSnapshot().log).toMatchObject([
    {
      text: 'Turn “The cheap” back on in place of “The dear”',
      receipt: {
        rows: [
          ['The cheap', 'Paused', 'Live'],
          ['The dear', 'Live', 'Paused'],
        ],
      },
    },
  ])
  shop.asked = []
  if ('undo' in result) await result.undo?.()
  expect(shop.asked).toEqual(['dear active', 'cheap paused'])
})

test('an ad that has not run for a month can be turned on, though the month’s figures lack it', async () => {
  shop.trick = (request) => {
    const ads = shop.account.ads.filter(({ status }) => status === 'active')
    return request.includes('range=last_30d') ? answer({ ...shop.account, ads }) : undefined
  }
  await autonomy().reload()
  expect(await press('sg-win')).toMatchObject({ ok: true })
  expect(shop.asked).toEqual(['off active'])
  await autonomy().undo('sg-win')
  expect(shop.statusOf('off')).toBe('paused')
})

test('of thousands of ads, Autopilot remembers those that sell best', async () => {
  const ads = Array.from({ length: 3000 }, (_, at) => ({
    id: String(120_000_000_000_000_000 + at),
  }))
  const seller = { id: 'seller', spend: 10, sales: 2 }
  shop = installAds([{ id: 's', budget: 60, on: false, ads: [...ads, seller] }])
  resetLocalState()
  await autonomy().setLevel('campaigns', 'auto')
  await autonomy().autoRun()
  const stored = shop.slots.get('autopilot-running')
  expect(stored).toMatchObject({ ads: expect.arrayContaining(['seller']) })
  // The list of ads that people have paused may grow just as long.
  expect(JSON.stringify(stored).length).toBeLessThan(STATE_VALUE_MAX_BYTES / 2)
})
