import { ORDER_KEY_HEADER } from '@plivan/contract/records/ticket-create.ts'
import { TicketSummarySchema } from '@plivan/contract/records/ticket.ts'
import { expect, test } from 'vitest'
import { creditsOf } from '../billing/credits.ts'
import { openShopOf, readAs, waiting } from '../testing/open-shop.ts'
import { unusedCreditsOf } from './held-credits.ts'

const ORGANIZATION = 'organization-paying'
/** Makes a request so detailed that the planner asks no questions. */
const PLENTY = 'Quiet and slow. '.repeat(12)

test('a repeated order returns the chat that it started, and only to the person who ordered', async () => {
  const shop = await openShopOf()
  async function order(key: string, by = shop.token) {
    const answer = await fetch(`${shop.url}/api/tickets`, {
      method: 'POST',
      headers: {
        authorization: `Bearer ${by}`,
        'content-type': 'application/json',
        [ORDER_KEY_HEADER]: key,
      },
      body: JSON.stringify({ request: 'A video of the Dusk lamp' }),
    })
    return readAs(TicketSummarySchema, await answer.json())
  }
  const first = await order('a')
  expect(first.key).toBe('a')
  expect((await order('a')).id).toBe(first.id)
  expect((await order('b')).id).not.toBe(first.id)
  expect((await order('a', shop.signInAs('account-nils'))).id).not.toBe(first.id)
})

test.each([
  ['a run', 'Two videos of the Hearth candle'],
  ['two jobs', 'Two videos of the Hearth candle and the Speckle mug'],
])('a chat that is deleted while %s waits gives back the same credits', async (_, request) => {
  const { put, act, post, token, service } = await openShopOf()
  const { store } = service
  store.commit((change) => {
    for (const { id } of store.all('creditEntries')) change.remove('creditEntries', id)
    const entry = { organizationId: ORGANIZATION, title: '', at: change.at }
    change.put('creditEntries', { ...entry, id: 'month', kind: 'plan', amount: 100 })
    change.put('creditEntries', { ...entry, id: 'bought', kind: 'bought', amount: 900 })
  })
  const before = creditsOf(store, ORGANIZATION)
  const id = await put('approved', { request })
  await act(id, 'execute')
  expect(creditsOf(store, ORGANIZATION).balance).toBeLessThan(before.balance)
  await post(`/api/tickets/${id}`, undefined, token, 'DELETE')
  expect(creditsOf(store, ORGANIZATION)).toEqual(before)
})

test('the same order in several chats never pays for the same film twice', async () => {
  const { create, read, act, hurry, post, token } = await openShopOf()
  const films: unknown[] = []
  for (const text of ['The first one', 'The first one', 'You choose', 'The first one']) {
    const { id } = await create({ request: 'A video of the Hearth candle' })
    await hurry(id)
    await act(id, 'messages', { text })
    await hurry(id)
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
    await hurry(id)
    films.push((await read(id)).ticket.variants.find(({ step }) => step === 'video')?.url)
    // Later films also differ from those of a deleted chat.
    await post(`/api/tickets/${id}`, undefined, token, 'DELETE')
  }
  expect(new Set(films).size).toBe(films.length)
})

test('a change or a “Recreate” that is asked for again makes something else, or waits', async () => {
  const { create, read, act, hurry, library, post, token } = await openShopOf()
  const { id: first } = await create({ request: 'A video of the Dusk lamp', autoExecute: true })
  await hurry(first)
  await act(first, 'variants/approve', { variantIds: waiting(await read(first)) })
  await hurry(first)
  const [item] = (await library(`ticket=remote-${first}`)).items
  /** Asks twice, before anything is made. */
  const makeTwice = async (request: string, recreate?: object) => {
    const asked = { request, autoExecute: true, referenceAssetId: item?.id, recreate }
    const chats = [await create(asked), await create(asked)]
    return Promise.all(
      chats.map(async ({ id }) => {
        await hurry(id)
        return (await read(id)).ticket.variants[0]?.url
      }),
    )
  }
  const made = [item?.posterUrl]
  for (const change of ['Another place', 'Other music', 'Another opening', 'Other words on screen'])
    made.push(...(await makeTwice(change)))
  const follow = `Make 1 video of Dusk lamp that follows “${item?.name}”.`
  const recreate = { product: 'dusk-lamp', productName: 'Dusk lamp', count: 1 }
  made.push(...(await makeTwice(follow, recreate)))
  expect(made).not.toContain(undefined)
  expect(new Set(made).size).toBe(made.length)

  for (const change of [
    'Brighter',
    'More of the product, calmer pace',
    'Another place, shorter',
    'Another place, add “Free shipping”',
  ])
    expect(await makeTwice(change)).toEqual([expect.any(String), undefined])

  // Only its key frame was drawn, so this change was never made.
  const darker = { request: 'Darker', autoExecute: true, referenceAssetId: item?.id }
  const { id } = await create(darker)
  await hurry(id)
  await post(`/api/tickets/${id}`, undefined, token, 'DELETE')
  expect(await makeTwice('Darker')).toEqual([expect.any(String), undefined])

  // The plan that waits says so already, so the same wish does not lead to another one.
  const { id: waits } = await create(darker)
  await hurry(waits)
  await act(waits, 'messages', { text: 'Darker' })
  await hurry(waits)
  expect((await read(waits)).plans).toHaveLength(1)
})

test('two videos that say the same do not get the same new background', async () => {
  const { create, read, act, hurry } = await openShopOf()
  const request = 'Two videos of the Speckle mug with calm music that say “Free shipping”'
  const { id } = await create({ request, autoExecute: true })
  for (const _ of ['key frames', 'videos']) {
    await hurry(id)
    await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  }
  await act(id, 'messages', { text: 'Another background for both' })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  await hurry(id)
  const stills = (await read(id)).ticket.variants.map(({ url }) => url)
  expect(new Set(stills).size).toBe(2)
})

const DIFFERENT = 'Two videos of the Hearth candle and the Speckle mug'
const ALIKE = 'Two videos of the Hearth candle'

test.each([
  ['run, stop, ask, run, delete', 0],
  ['run, stop, make 1 again, stop, make 1 again, work, delete', 225],
  ['run, begin 1, ask anew, delete', 0],
  ['run, begin 1, stop, make 1 again, stop, ask, run, work, delete', 450],
  ['run, work, stop, ask, run, stop, delete', 450],
  ['run, archive, archive, delete', 0],
  ['run, begin 1, archive, delete', 225],
  ['run, begin 1, archive, restore, go on 2, archive, restore, go on 2, work, delete', 450],
  ['run, begin 1, stop, make 1 again, stop, go on 3, work, delete', 225],
  ['run, begin 1, leave out 1, stop, ask, run, delete', 0],
  ['run, begin 1, leave out 1, make 1 again, work, delete', 450],
  ['run, begin 1, leave out 1, archive, restore, make 1 again, work, delete', 225],
  [
    'run, work, leave out both, archive, restore, make 1 again, work, approve, approve, delete',
    225,
    ALIKE,
  ],
  [
    'run, work, leave out both, archive, restore, make 1 again, stop, go on, work, delete',
    225,
    ALIKE,
  ],
  ['run, work, leave out both', 0, ALIKE],
  ['run, work, leave out both, make 1 again, work', 225, ALIKE],
])('of two videos, “%s” costs %i credits', async (story, cost, request = DIFFERENT) => {
  const { put, read, act, hurry, post, token, service } = await openShopOf()
  const balance = () => creditsOf(service.store, ORGANIZATION).balance
  const before = balance()
  const id = await put('approved', { request })
  const text = `A video of the Dusk lamp instead. ${PLENTY}`
  const job = async (place: number) =>
    (await read(id)).ticket.jobs[place - 1]?.remoteId.slice('remote-'.length) ?? ''
  const moves: Record<string, () => Promise<unknown>> = {
    async run() {
      await act(id, 'plan/approve')
      await act(id, 'execute')
    },
    'go on': () => act(id, 'execute'),
    'go on 2': async () => act(await job(2), 'execute'),
    'go on 3': async () => act(await job(3), 'execute'),
    stop: () => act(id, 'pause'),
    work: () => hurry(id),
    'begin 1': async () => hurry(await job(1)),
    'leave out 1': async () => judge('skip', await job(1)),
    'leave out both': () => judge('skip'),
    approve: () => judge('approve'),
    'make 1 again': () => act(id, 'make-again', { videos: [1] }),
    async ask() {
      await act(id, 'messages', { text })
      await hurry(id)
    },
    'ask anew': () => act(id, 'round', { text }),
    archive: () => shelve('archive'),
    restore: () => shelve('restore'),
    delete: () => post(`/api/tickets/${id}`, undefined, token, 'DELETE'),
  }
  async function judge(verdict: string, run = id) {
    await act(run, `variants/${verdict}`, { variantIds: waiting(await read(run)) })
    await hurry(run)
  }
  async function shelve(where: string) {
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/${where}`, { revision }, token)
  }
  for (const move of story.split(', ')) await moves[move]?.()
  expect(before - balance()).toBe(cost)
})

test.each([
  ['a chat with finished work', 'done'],
  ['a new chat', 'approved'],
])(
  '%s loses nothing when the credits run short, and its run starts once there are more',
  async (_, state) => {
    const { put, read, act, hurry, control, service } = await openShopOf()
    const id = await put(state, { request: `A video of the Dusk lamp. ${PLENTY}` })
    if (state === 'done') {
      await act(id, 'messages', { text: `A video of the Speckle mug. ${PLENTY}` })
      await hurry(id)
      await act(id, 'plan/approve')
    }
    const { results } = await read(id)
    await control('billing/credits', { balance: 10 })
    const refused = await act(id, 'execute')
    expect(refused.ticket.execution).toMatchObject({
      failureCode: 'not_enough_credits',
      creditsLeft: 10,
    })
    expect(refused.plans.at(-1)?.status).toBe('approved')
    expect(refused.results).toEqual(expect.arrayContaining(results))
    await act(id, 'messages', { text: 'What does it cost?' })
    await hurry(id)
    await control('billing/credits', { balance: 1000 })
    expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
    expect(creditsOf(service.store, ORGANIZATION).balance).toBeLessThan(1000)
  },
)

test.each(['Two videos of the Hearth candle', 'Two videos of the Dusk lamp and the Speckle mug'])(
  '“%s”, stopped after one was approved, are still there when the next run has begun',
  async (request) => {
    const { put, read, act, hurry, board } = await openShopOf()
    const id = await put('results', { request })
    const made = (await board()).filter((one) => [one.id, one.parentId].includes(id))
    const results = made.flatMap(({ variants }) => variants.filter(({ step }) => step === 'video'))
    const [first] = results
    await act(first?.ticketId ?? '', 'variants/approve', { variantIds: [first?.id] })
    await act(id, 'pause')
    await act(id, 'messages', { text: `A picture of the Fluted vase instead. ${PLENTY}` })
    await hurry(id)
    await act(id, 'plan/approve')
    await act(id, 'execute')
    const kept = JSON.stringify((await read(id)).results)
    expect(results.filter(({ url }) => !kept.includes(`${url}`))).toEqual([])
    expect(results).toHaveLength(2)
  },
)

test('an order that the credits do not cover starts once there are more', async () => {
  const { create, read, act, hurry, control, service } = await openShopOf()
  await control('billing/credits', { balance: 10 })
  const { id } = await create({ request: `A video of the Dusk lamp. ${PLENTY}`, autoExecute: true })
  await hurry(id)
  const { ticket, plans } = await read(id)
  expect(ticket.execution).toMatchObject({ status: 'failed', creditsNeeded: 225, creditsLeft: 10 })
  expect(plans.at(-1)?.status).toBe('approved')
  await control('billing/credits', { balance: 1000 })
  await hurry(id)
  expect((await read(id)).ticket.execution.status).toBe('failed')
  expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
  expect(creditsOf(service.store, ORGANIZATION).balance).toBe(775)
})

test.each([
  'Two videos of the Hearth candle and the Speckle mug',
  'A picture of the Hearth candle',
])(
  'work that is being redone when “%s” is stopped is neither lost nor paid for again',
  async (request) => {
    const { put, board, read, act, hurry } = await openShopOf()
    const id = await put('frames', { request })
    const jobs = (await board()).filter(({ parentId }) => parentId === id)
    for (const run of jobs.length > 0 ? jobs : [{ id }]) {
      const variantIds = waiting(await read(run.id))
      await act(run.id, 'variants/decline', { variantIds, message: 'Brighter' })
    }
    await act(id, 'pause')
    await act(id, 'messages', { text: 'Make it square' })
    await hurry(id)
    expect((await read(id)).messages.at(-1)?.text).toContain('already paid for')
  },
)

test('a change of key frames costs what a video of their length does', async () => {
  const { put, create, read, act, hurry, library, service } = await openShopOf()
  const id = await put('frames', { request: 'A 30-second video of the Hearth candle' })
  await act(id, 'variants/skip', { variantIds: waiting(await read(id)) })
  const { items } = await library(`ticket=remote-${id}&adsOnly=false&rejected=true`)
  const frames = items.find(({ kind }) => kind === 'key_frames')
  expect(frames).toMatchObject({ durationMs: 30_000 })
  const before = creditsOf(service.store, ORGANIZATION).balance
  const edit = { request: 'Brighter', referenceAssetId: frames?.id, autoExecute: true }
  await hurry((await create(edit)).id)
  expect(before - creditsOf(service.store, ORGANIZATION).balance).toBe(450)
})

test('a stopped run holds the credits of all videos that it has not begun', async () => {
  const { put, act, service } = await openShopOf()
  const id = await put('approved', { request: 'Two videos of the Hearth candle' })
  await act(id, 'execute')
  const file = service.store.get('tickets', id)
  if (!file) throw new Error('The chat is gone')
  const execution = { ...file.execution, startedAt: file.updatedAt, status: 'cancelled' as const }
  const [variant] = service.store
    .all('tickets')
    .flatMap(({ variants }) => variants.filter(({ url }) => url))
  if (!variant) throw new Error('Nobody has made anything')
  const frame = { ...variant, position: 1 }
  expect(unusedCreditsOf({ ...file, execution })).toBe(450)
  expect(unusedCreditsOf({ ...file, execution, variants: [frame] })).toBe(225)
})

test.each([
  ['archive', 'restore'],
  ['dismiss', 'read'],
])(
  'credits held by a failed run are returned by “%s”, and charged again when it continues',
  async (away, back) => {
    const { put, read, act, post, token, service } = await openShopOf()
    const balance = () => creditsOf(service.store, ORGANIZATION).balance
    const before = balance()
    const id = await put('approved', { request: 'Two videos of the Hearth candle' })
    await act(id, 'execute')
    service.store.commit((change) => {
      const file = service.store.get('tickets', id)
      if (!file) throw new Error('The chat is gone')
      const failed = { status: 'failed' as const, startedAt: file.updatedAt, creditsHeld: 450 }
      change.put('tickets', { ...file, execution: { ...file.execution, ...failed } })
    })
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/${away}`, { revision }, token)
    expect(balance()).toBe(before)
    const { execution, ...after } = (await read(id)).ticket
    expect(execution).toMatchObject({ creditsReturned: 450, creditsHeld: null })
    await post(`/api/tickets/${id}/${back}`, { revision: after.revision }, token)
    await act(id, 'execute')
    expect(balance()).toBe(before - 450)
  },
)

test('a stopped chat says what continuing costs, including a job that was stopped before', async () => {
  const { put, read, act, post, token, service } = await openShopOf()
  const balance = () => creditsOf(service.store, ORGANIZATION).balance
  const request = 'A video of the Hearth candle and one of the Speckle mug'
  const id = await put('approved', { request })
  await act(id, 'execute')
  for (const way of ['archive', 'restore']) {
    const { revision } = (await read(id)).ticket
    await post(`/api/tickets/${id}/${way}`, { revision }, token)
  }
  await act(id, 'make-again', { videos: [1] })
  const { execution } = (await act(id, 'pause')).ticket
  const before = balance()
  await act(id, 'execute')
  expect(before - balance()).toBe(225)
  expect(execution.creditsReturned).toBe(225)
})

test('a video that is made again by another job moves only its own credits', async () => {
  const { put, read, act, control, post, token, service } = await openShopOf()
  const balance = () => creditsOf(service.store, ORGANIZATION).balance
  const before = balance()
  const request = 'Two videos of the Hearth candle and one of the Speckle mug'
  const id = await put('approved', { request })
  await act(id, 'execute')
  const [first] = (await read(id)).ticket.jobs
  const job = first?.remoteId.slice('remote-'.length) ?? ''
  const drawn = () => service.store.get('tickets', job)?.variants.filter(({ url }) => url) ?? []
  while (drawn().length === 0) await control('tickets/hurry', { ticket: job, moves: 1 })
  await act(id, 'pause')
  await act(id, 'make-again', { videos: [2] })
  await post(`/api/tickets/${id}`, undefined, token, 'DELETE')
  expect(before - balance()).toBe(225)
})

test.each([
  ['delivered/change', 'stopped at once', 0],
  ['delivered/change', 'made', 165],
  ['make-again', 'stopped at once', 0],
  ['make-again', 'made', 225],
])('“%s” of a finished video that is %s costs %i credits', async (action, end, cost) => {
  const { put, read, act, hurry, service } = await openShopOf()
  const id = await put('results', { request: 'Two videos of the Dusk lamp' })
  const [first, second] = waiting(await read(id))
  await act(id, 'variants/skip', { variantIds: [first] })
  await act(id, 'variants/approve', { variantIds: [second] })
  const balance = () => creditsOf(service.store, ORGANIZATION).balance
  const before = balance()
  const change = { variantId: second, message: 'Slower', credits: 165 }
  await act(id, action, action === 'make-again' ? { videos: [1] } : change)
  if (end === 'made') await hurry(id)
  await act(id, 'pause')
  await act(id, 'messages', { text: `A picture of the Speckle mug instead. ${PLENTY}` })
  await hurry(id)
  expect(before - balance()).toBe(cost)
  await act(id, 'plan/approve')
  // The earlier run no longer renders anything.
  const kept = JSON.stringify((await act(id, 'execute')).results)
  expect(kept).toContain(`"id":"${second}"`)
  expect(kept).not.toContain('"rendering"')
})

test('no label makes a chat free', async () => {
  const { create, act, hurry, service } = await openShopOf()
  const balance = () => creditsOf(service.store, ORGANIZATION).balance
  const before = balance()
  const request = `A video of the Dusk lamp. ${PLENTY}`
  const { id } = await create({ request, labels: ['new-product'] })
  await hurry(id)
  await act(id, 'plan/approve')
  await act(id, 'execute')
  expect(before - balance()).toBe(225)
})

test('a new plan leaves alone what an earlier one has made or still owes', async () => {
  const { put, act, hurry, library, refusal } = await openShopOf()
  const ask = async (id: string) => {
    await act(id, 'messages', { text: `A video of the Speckle mug. ${PLENTY}` })
    await hurry(id)
  }
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const items = async () => (await library(`ticket=remote-${id}`)).items
  const made = await items()
  await ask(id)
  expect(await items()).toEqual(made)

  const partial = await put('partial')
  await ask(partial)
  // Neither call was meant for the new plan and its price.
  expect(await refusal(partial, 'execute')).toBe('CONFLICT')
  expect(await refusal(partial, 'make-again', { videos: [1] })).toBe('CONFLICT')
})

test('a video is as long as its plan says', async () => {
  const { put, read, act, hurry, library } = await openShopOf()
  const id = await put('approved', { request: 'A video of the Dusk lamp' })
  await act(id, 'execute')
  await hurry(id)
  await act(id, 'variants/approve', { variantIds: waiting(await read(id)) })
  await hurry(id)
  const [video] = (await library(`ticket=remote-${id}`)).items
  expect(video).toMatchObject({ verdict: 'pending', durationMs: 15_000 })
})

test('a chat that was never paid for gives nothing back', async () => {
  const { put, act, post, token, service } = await openShopOf()
  const before = creditsOf(service.store, ORGANIZATION)
  await act(await put('waits-for-slot'), 'dequeue')
  for (const state of ['waits-for-slot', 'short-of-credits', 'service-error']) {
    await post(`/api/tickets/${await put(state)}`, undefined, token, 'DELETE')
  }
  expect(creditsOf(service.store, ORGANIZATION)).toEqual(before)
})

test('the approved version counts until another one is approved', async () => {
  const { put, read, act, hurry, library, post, token } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const [first] = (await read(id)).ticket.variants.filter(({ saved }) => saved)
  const item = async () => (await library(`ticket=remote-${id}&rejected=true`)).items[0]
  const approved = await item()
  const change = { variantId: first?.id, message: 'Slower', credits: 165 }
  await act(id, 'delivered/change', change)
  expect(await item()).toMatchObject({ verdict: 'approved', url: first?.url })
  await hurry(id)
  expect(await item()).toMatchObject({ verdict: 'pending', version: 2 })
  await act(id, 'variants/skip', { variantIds: waiting(await read(id)) })
  await hurry(id)
  const { url, script, durationMs, posterUrl } = approved ?? {}
  const kept = { verdict: 'approved', version: 1, url, script, durationMs, posterUrl }
  expect(await item()).toMatchObject(kept)
  expect((await read(id)).ticket.execution.result).toMatchObject({
    summary: '1 video of the Dusk lamp is in your Library.',
  })

  // Deleting a chat only deletes versions that were not approved.
  const other = await put('done', { request: 'A video of the Dusk lamp' })
  const [video] = (await read(other)).ticket.variants.filter(({ saved }) => saved)
  await act(other, 'delivered/change', { ...change, variantId: video?.id })
  await hurry(other)
  await post(`/api/tickets/${other}`, undefined, token, 'DELETE')
  const { items } = await library('first=100')
  expect(items.find(({ variantId }) => variantId === video?.id)).toMatchObject({
    verdict: 'approved',
    url: video?.url,
  })
})

test('a note at the review changes the version that was put in use', async () => {
  const { put, read, act, hurry, library, post, token } = await openShopOf()
  const id = await put('results', { request: 'A video of the Dusk lamp' })
  const note = async (message: string) => {
    await act(id, 'variants/decline', { variantIds: waiting(await read(id)), message })
    await hurry(id)
    return (await library(`ticket=remote-${id}`)).items[0]
  }
  const second = await note('With the words “Back soon”')
  await post(`/api/library/assets/${second?.id}/versions/1/use`, {}, token)
  const third = await note('Make version 1 brighter')
  expect(third).toMatchObject({ version: 3, concept: expect.stringMatching(/ · brighter$/) })
  expect(third?.url).not.toBe(second?.url)
  expect(third?.versions.map(({ version, url }) => [version, url === second?.url])).toEqual([
    [3, false],
    [2, true],
    [1, false],
  ])
  expect((await note('Slower'))?.concept).toMatch(/ · brighter, slower$/)
})

test('a version that was chosen by hand comes back when a newer one is left out', async () => {
  const { put, read, act, hurry, library, post, token } = await openShopOf()
  const id = await put('done', { request: 'A video of the Dusk lamp' })
  const item = async () => (await library(`ticket=remote-${id}&rejected=true`)).items[0]
  const [video] = (await read(id)).ticket.variants.filter(({ saved }) => saved)
  async function decide(verdict: 'approve' | 'skip') {
    await act(id, 'delivered/change', { variantId: video?.id, message: 'Slower', credits: 165 })
    await hurry(id)
    await act(id, `variants/${verdict}`, { variantIds: waiting(await read(id)) })
    await hurry(id)
  }
  await decide('approve')
  expect(await item()).toMatchObject({ verdict: 'approved', version: 2 })
  await post(`/api/library/assets/${video?.saved?.assetId}/versions/1/use`, {}, token)
  await decide('skip')
  expect(await item()).toMatchObject({ verdict: 'approved', version: 1, url: video?.url })

  // A later change does not bring back a change that was skipped.
  for (const [text, tone] of [
    ['Brighter', 'light'],
    ['Warmer', 'warm'],
  ]) {
    await act(id, 'messages', { text })
    await hurry(id)
    const args = (await read(id)).plans.at(-1)?.planSteps.at(-1)?.args
    const line = expect.stringContaining(`${video?.concept}`)
    expect(args).toMatchObject({ order: { takes: [{ line, wishes: { tone } }] } })
    expect(JSON.stringify(args)).not.toContain('slow')
    await act(id, 'plan/approve')
    await act(id, 'execute')
    await hurry(id)
    await act(id, 'variants/skip', { variantIds: waiting(await read(id)) })
    await hurry(id)
  }
})

test('an approval does not run a newer plan that was asked for meanwhile', async () => {
  const { put, read, act, refusal, hurry } = await openShopOf()
  const id = await put('plan', { request: `A video of the Dusk lamp. ${PLENTY}` })
  await act(id, 'plan/approve')
  await act(id, 'messages', { text: 'Make it 30 seconds long' })
  await hurry(id)
  expect(await refusal(id, 'execute')).toBe('CONFLICT')
  expect((await read(id)).plans.at(-1)?.status).toBe('proposed')
  await act(id, 'plan/approve')
  expect((await act(id, 'execute')).ticket.execution.status).toBe('queued')
})
