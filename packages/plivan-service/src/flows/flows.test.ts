import { AskAnswerSchema } from '@plivan/contract/records/assistant.ts'
import { ConnectionsSchema, StorefrontSchema } from '@plivan/contract/records/connections.ts'
import {
  FlowAdRunSchema,
  FlowResultsSchema,
  FlowSendsSchema,
  FlowsSchema,
  FlowTestAnswerSchema,
  RecentSendsSchema,
  StoredFlowSchema,
} from '@plivan/contract/records/flow.ts'
import { MetaAudiencesSchema } from '@plivan/contract/records/meta-account.ts'
import { MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import { PanelEventsSchema, PanelPeopleCountSchema } from '@plivan/contract/records/panel.ts'
import { expect, test } from 'vitest'
import type { z } from 'zod'
import { openShopOf, readAs } from '../testing/open-shop.ts'
import { startTestService } from '../testing/test-service.ts'

const RANGE = 'last_30d'

async function openShop() {
  const service = await startTestService()
  const token = service.signInAs('account-company')
  const get = async <Schema extends z.ZodType>(schema: Schema, path: string) =>
    readAs(schema, await (await service.get(path, token)).json())
  const flows = async () => (await get(FlowsSchema, '/api/flows')).flows
  const flowOf = async (template: string) => {
    const flow = (await flows()).find((candidate) => candidate.template === template)
    if (!flow) throw new Error(`No flow from ${template}`)
    return flow
  }
  return {
    ...service,
    get,
    flows,
    flowOf,
    post: (path: string, body: object = {}, method = 'POST') =>
      service.post(path, body, token, method),
  }
}

test('the send log, the steps and the results agree, and grow as time passes', async () => {
  const shop = await openShop()
  const { id } = await shop.flowOf('rt-checkout')
  const read = async () => {
    const results = await shop.get(FlowResultsSchema, `/api/flows/results?range=${RANGE}`)
    const sends = await shop.get(FlowSendsSchema, `/api/flows/${id}/sends`)
    return { results, sends, row: results.flows.find(({ flowId }) => flowId === id) }
  }
  const { results, sends, row } = await read()
  expect(sends.emails + sends.sms).toBe(sends.sends)
  expect(sends.steps.reduce((sum, step) => sum + step.sends, 0)).toBe(sends.sends)
  expect(row?.steps.reduce((sum, step) => sum + step.orders, 0)).toBe(row?.orders)
  expect(results.total.recovered).toBe(
    results.flows.reduce((sum, { recovered }) => sum + recovered, 0),
  )
  const started = await shop.get(
    PanelPeopleCountSchema,
    '/api/panel/people-count?projectId=x&event=checkout_started&days=30',
  )
  expect(started.count).toBeGreaterThan(row?.reached ?? 0)
  expect(row?.reached).toBeGreaterThan(row?.orders ?? 0)
  expect(row?.orders).toBeGreaterThan(10)

  const newest = async () =>
    (await shop.get(RecentSendsSchema, '/api/flows/sends?hours=24')).items[0]
  const before = await newest()
  await shop.control('time', { hours: 3 })
  const after = await newest()
  expect(after?.id).not.toBe(before?.id)

  // A flow that is off sends nothing more, but its sent messages stay in the log.
  await shop.post(`/api/flows/${id}`, { status: 'off' }, 'PATCH')
  const last = (await read()).sends.items[0]?.id
  await shop.control('time', { hours: 2 })
  expect((await read()).sends.items[0]?.id).toBe(last)
})

test('a person who signs up twice gets the first email once, and unsubscribes by its link', async () => {
  const shop = await openShop()
  const figures = async () => ({
    signups: (await shop.get(StorefrontSchema, '/api/storefront')).signups30d,
    subscribers: (await shop.get(ConnectionsSchema, '/api/connections')).emailSms?.subscribers ?? 0,
  })
  const before = await figures()
  const page = async () => (await fetch(`${shop.url}/shop`)).text()
  expect(await page()).toContain('Sign me up')
  await shop.post('/api/state/org/signupForm', { value: { form: FORM } }, 'PUT')
  expect(await page()).toContain('Get free shipping')

  const send = (email: string) =>
    fetch(`${shop.url}/shop`, { method: 'POST', body: new URLSearchParams({ email }) })
  const letters = (who = 'ada') => {
    const mails = shop.service.store.all('mails')
    return mails.filter(({ to }) => to === `${who}@fern.example`).map(({ subject }) => subject)
  }
  expect((await send('nobody')).status).toBe(400)
  await send('ada@fern.example')
  await send('Ada@fern.example')
  const after = await figures()
  expect(after.signups).toBe(before.signups + 1)
  expect(after.subscribers).toBe(before.subscribers + 1)
  const { events } = await shop.get(
    PanelEventsSchema,
    '/api/panel/events?projectId=fern-and-ember&limit=1&search=signed_up',
  )
  const people = await shop.get(
    PanelPeopleCountSchema,
    '/api/panel/people-count?projectId=x&event=signed_up&days=30',
  )
  // Ada signed up twice.
  expect(events[0]?.volume).toBeGreaterThan(people.count ?? Infinity)
  await send('ben@fern.example')
  await send('cleo@fern.example')
  await shop.control('time', { minutes: 1 })
  await expect.poll(() => letters()).toEqual(['Good to have you here'])

  const { leave } = await shop.control('mail', { to: 'ada@fern.example' })
  expect((await fetch(`${shop.url}${leave.path}x`)).status).toBe(404)
  expect(await (await fetch(shop.url + leave.path)).text()).toContain('You have left')
  // Two more people have signed up since then, and Ada has unsubscribed.
  expect((await figures()).subscribers).toBe(after.subscribers + 1)
  await shop.control('time', { days: 7 })
  await expect.poll(() => shop.service.store.all('steps').some(isLetter)).toBe(false)
  expect(letters()).toHaveLength(1)
  // The others receive the messages in the log: both letters, or only one if it led to an order.
  const { items } = await shop.get(RecentSendsSchema, '/api/flows/sends?hours=200')
  for (const who of ['ben', 'cleo']) {
    const log = items.filter(({ toAddress }) => toAddress === `${who}@fern.example`)
    expect(letters(who)).toHaveLength(log.length)
  }
  expect([...letters('ben'), ...letters('cleo')]).toContain('Most people start with a mug')
})

test('an email goes out exactly when it is due', async () => {
  let time = Date.parse('2026-03-01T09:00:00Z')
  const shop = await startTestService(undefined, undefined, () => time)
  await shop.signIn()
  const body = new URLSearchParams({ email: 'ada@fern.example' })
  await fetch(`${shop.url}/shop`, { method: 'POST', body })
  const { store } = shop.service
  const dues = store.all('steps').filter(isLetter)
  time = Math.min(...dues.map(({ dueAt }) => Date.parse(dueAt)))
  // Every commit also runs the steps that are due.
  store.commit(() => {})
  expect(store.all('mails')).toMatchObject([{ to: 'ada@fern.example' }])
})

const isLetter = ({ kind }: { kind: string }) => kind === 'flow-letter'

const FORM = {
  headline: 'Hello',
  offer: 'Free shipping on the first order',
  show: 'After 15 seconds',
  phone: false,
  hide: true,
  again: false,
}

test('each template makes only one flow, which needs an event before it can run', async () => {
  const shop = await openShop()
  const blank = { template: 'rt-browse', name: 'Window shoppers', trigger: 'x', why: '' }
  const body = { ...blank, channels: ['email'], status: 'draft', steps: [] }
  const { id } = readAs(StoredFlowSchema, await shop.post('/api/flows', body))
  const again = await shop.post('/api/flows', body)
  expect(again.error).toMatchObject({ code: 'DUPLICATE', details: { flowId: id } })
  const turnOn = () => shop.post(`/api/flows/${id}`, { status: 'live' }, 'PATCH')
  expect((await turnOn()).error.code).toBe('VALIDATION')
  const triggerDef = { projectId: 'fern-and-ember', event: 'product_viewed' }
  await shop.post(`/api/flows/${id}`, { triggerDef }, 'PATCH')
  expect((await turnOn()).status).toBe('live')
})

test('a run makes audiences, an ad set and an ad, and a dry run makes nothing', async () => {
  const shop = await openShop()
  const tree = () =>
    shop.get(MetaTreeSchema, `/api/meta/campaigns?range=${RANGE}&attribution=click_7d`)
  const [campaign] = (await tree()).campaigns
  const ads = {
    campaignId: campaign?.id,
    dailyBudget: 7,
    creative: {
      renderId: 'r',
      url: 'https://x.example/a.mp4',
      posterUrl: null,
      media: 'video',
      title: 'Warm',
    },
  }
  const flow = { name: 'Reminder ads', trigger: 'x', why: '', channels: ['ads'], steps: [] }
  const { id } = await shop.post('/api/flows', { ...flow, template: 'rt-ads', status: 'draft' })
  await shop.post(`/api/flows/${id}`, { ads }, 'PATCH')
  const run = async (more = {}) =>
    readAs(FlowAdRunSchema, await shop.post(`/api/flows/${id}/ads/run`, more))

  const before = await tree()
  expect(await run({ dryRun: true })).toMatchObject({ dryRun: true, flow: { status: 'draft' } })
  expect((await tree()).adsets).toHaveLength(before.adsets.length)

  await shop.control('flows/refuse-run')
  const refused = await shop.post(`/api/flows/${id}/ads/run`)
  expect(refused.error.details).toMatchObject({ step: 'visitors', kept: [] })

  const { flow: made } = await run()
  const { adsets, ads: shown } = await tree()
  expect(adsets.find((adSet) => adSet.id === made.ads?.adsetId)?.dailyBudget).toBe(7)
  expect(shown.find((ad) => ad.id === made.ads?.adId)).toMatchObject({ status: 'active' })
  const { audiences } = await shop.get(MetaAudiencesSchema, '/api/meta/audiences')
  expect(audiences.map((audience) => audience.id)).toContain(made.ads?.audiences.cart)
  // A second run creates no duplicates.
  await run()
  expect((await tree()).ads).toHaveLength(shown.length)

  // Copies the ad in Campaigns, then deletes first the original and later the copy.
  const { adsetId, adId } = made.ads ?? {}
  const remove = async (id?: string | null) => {
    await shop.post('/api/meta/status', { id, status: 'paused' })
    await shop.post('/api/meta/ads', { ids: [id] }, 'DELETE')
  }
  await shop.post(`/api/meta/ads/${adId}/copy`, { adsetId })
  await remove(adId)
  const copy = (await run()).flow.ads?.adId
  expect(copy).not.toBe(adId)
  expect((await tree()).ads).toHaveLength(shown.length)
  await remove(copy)
  expect((await run()).notes).toEqual(['Made the ad “Warm”.'])
})

test('an ad that is still to be made shows the version that the Library has in use', async () => {
  const { put, library, post, get, token } = await openShopOf()
  const chat = await put('second-version', { request: 'A video of the Stone teapot' })
  const [film] = (await library(`ticket=remote-${chat}`)).items
  const creative = { renderId: film?.id, url: film?.url, posterUrl: film?.posterUrl }
  const words = { name: 'Ads', trigger: 'x', why: '', template: 'own', status: 'draft' }
  const flow = { ...words, channels: ['ads'], steps: [] }
  const { id } = await post('/api/flows', flow, token)
  await post(`/api/flows/${id}`, { ads: { creative } }, token, 'PATCH')
  const first = await post(`/api/library/assets/${film?.id}/versions/1/use`, {}, token)
  expect(first.url).not.toBe(film?.url)
  const { flows } = readAs(FlowsSchema, await (await get('/api/flows', token)).json())
  expect(flows.find((flow) => flow.id === id)?.ads?.creative?.url).toBe(first.url)
})

test('a test message reaches the operator, or is only logged if the sender is set to that', async () => {
  const shop = await openShop()
  const { id } = await shop.flowOf('rt-checkout')
  const send = async (index: number, body: object) =>
    readAs(FlowTestAnswerSchema, await shop.post(`/api/flows/${id}/steps/${index}/test`, body))
  const email = 'company@fernandember.example'
  expect(await send(2, { channel: 'email' })).toMatchObject({ status: 'sent', to: email })
  expect(await shop.control('mail')).toMatchObject({ to: email })
  const { items } = await shop.get(RecentSendsSchema, '/api/flows/sends?hours=1')
  expect(items[0]).toMatchObject({ toAddress: email, flowId: id })

  await shop.control('standing', { email, sendMode: 'log' })
  expect(await send(5, { channel: 'sms', to: '+4512345678' })).toMatchObject({ status: 'logged' })
  const results = await shop.get(FlowResultsSchema, `/api/flows/results?range=${RANGE}`)
  expect(results.total).toMatchObject({ recovered: 0, reached: 0 })
})

test('events are listed page by page, and an email is rewritten differently each time', async () => {
  const shop = await openShop()
  const events = (query: string) =>
    shop.get(PanelEventsSchema, `/api/panel/events?projectId=fern-and-ember&limit=25${query}`)
  const [first, rest] = [await events(''), await events('&offset=25')]
  expect(first.events.length + rest.events.length).toBe(first.total)
  expect((await events('&search=CHECKOUT')).events).toMatchObject([{ name: 'checkout_started' }])

  const message = 'Rewrite this follow-up email.\n\nSubject: Your cart\n\nHello'
  const ask = async () =>
    readAs(AskAnswerSchema, await shop.post('/api/assistant/ask', { message })).text
  const text = await ask()
  expect(text).toMatch(/^Subject: /)
  expect(await ask()).not.toBe(text)
})
