import { AdPreviewsSchema } from '@plivan/contract/records/meta-account.ts'
import { MetaAdMadeSchema, MetaStatusResultsSchema } from '@plivan/contract/records/meta-write.ts'
import { expect, test } from 'vitest'
import { openShopOf } from '../../testing/open-shop.ts'
import { startTestService } from '../../testing/test-service.ts'
import { metaCalls } from '../testing/meta-calls.ts'

/** Opens the account of a connected shop, and returns it with one of its ad sets. */
async function openAccount(accountId?: string) {
  const service = await startTestService()
  const calls = metaCalls(service, accountId)
  const { adsets } = await calls.tree()
  const adSetId = adsets.find(({ name }) => name === 'Gift buyers')?.id ?? ''
  const adOf = async (id: string, range?: string) =>
    (await calls.tree(range)).ads.find((ad) => ad.id === id)
  const switchAds = async (ids: string[], status: 'active' | 'paused') =>
    MetaStatusResultsSchema.parse(await calls.send('POST', '/api/meta/status', { ids, status }))
  return { ...calls, service, adSetId, adOf, switchAds }
}

test('a published ad is paused, spends once it is on, and can only be deleted when it is off', async () => {
  const { service, send, read, publish, adSetId, adOf, switchAds } = await openAccount()
  const id = MetaAdMadeSchema.parse(await publish(adSetId)).adId ?? ''
  const { previews } = await read(AdPreviewsSchema, `/api/meta/ads/${id}/previews`)
  expect(previews.map(({ position }) => position)).toEqual(['stream', 'story', 'reels'])
  expect(await adOf(id)).toMatchObject({ status: 'paused', metrics: { spend: 0 } })

  await switchAds([id], 'active')
  await service.control('time', { hours: 3 })
  // A new day may have begun during these hours.
  const days = await Promise.all([adOf(id, 'last_2d'), adOf(id, 'today')])
  expect(days.some((ad) => (ad?.metrics.spend ?? 0) > 0)).toBe(true)
  const refusal = await send('DELETE', '/api/meta/ads', { ids: [id, 'gone'] })
  expect(refusal.error.details).toEqual({ activeIds: [id] })

  await switchAds([id], 'paused')
  const deleted = await send('DELETE', '/api/meta/ads', { ids: [id, 'gone'] })
  expect(deleted).toEqual({ ok: true, dryRun: false, deletedIds: [id] })
  expect(await adOf(id)).toBeUndefined()
})

test('an ad keeps selling at the price that its product had, with a similar return at any price', async () => {
  const shop = await openShopOf()
  const { send, publish, tree } = metaCalls(shop)
  const photo = await shop.upload('bell.png', 'image/png')
  const { slug } = await send('POST', '/api/products', { name: 'Bronze bell' })
  await send('POST', `/api/uploads/${photo.id}/library`, { name: 'Bell', product: slug })
  async function advertise(dollars: number, told: object) {
    await send('PATCH', `/api/products/${slug}`, told)
    const name = `Bell, ${dollars}`
    const { adsetId } = await send('POST', '/api/meta/campaigns', { name, dailyBudget: 3000 })
    const link = 'https://fernandember.example/'
    const { adId } = await publish(adsetId, { name, url: photo.url ?? '', link })
    await send('POST', '/api/meta/status', { id: adId, status: 'active' })
  }
  // A product without a price sells like one at the usual price.
  await advertise(45, {})
  await advertise(1290, { price: 129_000, currency: 'USD' })
  await advertise(300, { price: 30_000, currency: 'JPY' })
  await send('DELETE', `/api/products/${slug}`)
  await shop.control('time', { hours: 240 })

  const { ads } = await tree('last_30d')
  const sales = [45, 1290, 300].map((dollars) => {
    const metrics = ads.find(({ name }) => name === `Bell, ${dollars}`)?.metrics
    const { purchases = 0, purchaseValue = 0, roas } = metrics ?? {}
    // Some buyers take two, or add another product.
    return { bellsEach: Math.round(purchaseValue / purchases / dollars), roas: roas ?? 0 }
  })
  expect(sales.map(({ bellsEach }) => bellsEach)).toEqual([1, 1, 1])
  const returns = sales.map(({ roas }) => roas)
  expect(Math.max(...returns) / Math.min(...returns)).toBeLessThan(1.5)
})

test('when many ads are turned on, one can be refused alone', async () => {
  const { publish, adSetId, switchAds, adOf } = await openAccount()
  const refused = await publish(adSetId, { link: 'https://fernandember.co/candles' })
  expect(refused.error.code).toBe('UPSTREAM_REJECTED')
  const [loud, calm] = [
    await publish(adSetId, { headline: 'BUY IT NOW' }),
    await publish(adSetId, { headline: 'Buy it now' }),
  ]
  const { results } = await switchAds([loud.adId, calm.adId, 'gone'], 'active')
  expect(results.map(({ ok }) => ok)).toEqual([false, true, false])
  expect([(await adOf(loud.adId))?.status, (await adOf(calm.adId))?.status]).toEqual([
    'paused',
    'active',
  ])
})

test('a video that Meta is still processing is kept, and the next attempt refers to it', async () => {
  const { service, publish, adSetId } = await openAccount()
  const video = { media: 'video', url: 'https://media.plivan.example/media/videos/a.mp4' } as const
  await service.control('meta/refuse', { next: 'video' })
  const { details } = (await publish(adSetId, video)).error
  expect(details).toMatchObject({ cause: 'video_processing', retryable: true })
  const wrong = await publish(adSetId, { ...video, videoId: 'other' })
  expect(wrong.error.details).toEqual({ field: 'video_id' })
  expect(await publish(adSetId, { ...video, videoId: details.videoId })).toMatchObject({ ok: true })
})

test('a new campaign gets an ad set and a budget, and a copied ad keeps its picture', async () => {
  const { service, send, tree } = await openAccount()
  const made = await send('POST', '/api/meta/campaigns', { name: 'Teapots', dailyBudget: 12.5 })
  const second = { campaignId: made.campaignId, name: 'Britain', countries: ['GB'], ageMin: 30 }
  expect(await send('POST', '/api/meta/adsets', { ...second, dailyBudget: 5 })).toHaveProperty(
    'error',
  )
  const adSet = await send('POST', '/api/meta/adsets', second)
  await send('POST', '/api/meta/budget', { id: made.campaignId, dailyBudget: 20 })
  const [ad] = (await tree()).ads
  const copy = await send('POST', `/api/meta/ads/${ad?.id}/copy`, { adsetId: adSet.adsetId })

  const { campaigns, adsets, ads } = await tree()
  expect(campaigns.at(-1)).toMatchObject({ id: made.campaignId, dailyBudget: 20, learning: true })
  expect(adsets.slice(-2).map(({ id }) => id)).toEqual([made.adsetId, adSet.adsetId])
  expect(ads.at(-1)).toMatchObject({
    id: copy.adId,
    status: 'paused',
    creative: ad?.creative?.id ? { id: ad.creative.id } : {},
  })

  await service.control('meta/refuse', { next: 'ad-set' })
  const half = await send('POST', '/api/meta/campaigns', { name: 'Lamps', dailyBudget: 10 })
  expect((await tree()).campaigns.at(-1)?.id).toBe(half.error.details.campaignId)
})

test('the account is as recent as its last change, even if its figures are older', async () => {
  const { publish, adSetId, tree } = await openAccount()
  const asked = Date.now()
  await publish(adSetId)
  expect(Date.parse((await tree()).fetchedAt ?? '')).toBeGreaterThanOrEqual(asked)
})

test('changes are only simulated in dry-run mode', async () => {
  const { service, send, publish, adSetId, tree } = await openAccount()
  const before = await tree('last_7d')
  await service.control('standing', { metaDryRun: true })
  const [ad] = before.ads
  const answers = [
    await publish(adSetId),
    await send('POST', '/api/meta/status', { id: ad?.id, status: 'paused' }),
    await send('POST', `/api/meta/ads/${ad?.id}/copy`, { adsetId: adSetId }),
    await send('POST', '/api/meta/campaigns', { name: 'Lamps', dailyBudget: 10 }),
  ]
  expect(answers).toEqual(answers.map(() => ({ ok: true, dryRun: true })))
  expect({ ...(await tree('last_7d')), fetchedAt: null }).toEqual({ ...before, fetchedAt: null })
})

test('a ticket with an ad change makes the change when it runs, and only once', async () => {
  const { send, publish, adSetId, adOf } = await openAccount()
  const { adId } = await publish(adSetId, {})
  const file = (adChange: object) =>
    send('POST', '/api/tickets', { request: 'It sells well', adChange })
  const run = (id: string) => send('POST', `/api/tickets/${id}/execute`, { mode: 'run' })
  const resume = await file({ action: 'resume', adId })
  expect(resume).toMatchObject({ kind: 'ad_change', execution: { status: 'idle' } })
  expect((await adOf(adId))?.status).toBe('paused')

  expect((await run(resume.id)).ticket.execution.status).toBe('done')
  expect((await adOf(adId))?.status).toBe('active')
  expect((await run(resume.id)).error.code).toBe('CONFLICT')
  const gone = await file({ action: 'pause', adId: 'gone' })
  expect((await run(gone.id)).ticket.execution).toMatchObject({
    status: 'failed',
    error: 'Meta does not know it any more.',
  })
})

test.each(['done', 'failed'])(
  'a chat whose change is %s can be asked for ads, and does not change the account again',
  async (outcome) => {
    const { service, send, publish, adSetId, adOf, switchAds } = await openAccount()
    const { adId } = await publish(adSetId, {})
    const adChange = { action: 'resume', adId: outcome === 'done' ? adId : 'gone' }
    const { id } = await send('POST', '/api/tickets', { request: 'It sells well', adChange })
    const act = (action: string, body = {}) => send('POST', `/api/tickets/${id}/${action}`, body)
    expect((await act('execute')).ticket.execution.status).toBe(outcome)
    await switchAds([adId], 'paused')

    await act('messages', { text: 'A picture of the Dusk lamp that says “Good night”' })
    await service.control('tickets/hurry', { ticket: id })
    await act('plan/approve')
    expect((await act('execute')).ticket.execution.status).toBe('queued')
    await service.control('tickets/hurry', { ticket: id, moves: 1 })
    await act('pause')
    expect((await act('execute')).ticket.execution.status).toBe('queued')
    expect((await adOf(adId))?.status).toBe('paused')
  },
)

test('new ads that were ordered before the change of their chat is made can be approved after it', async () => {
  const { service, send, publish, adSetId, adOf } = await openAccount()
  await send('PUT', '/api/settings/spend-approval', { ask: false })
  const { adId } = await publish(adSetId, {})
  const adChange = { action: 'resume', adId }
  const { id } = await send('POST', '/api/tickets', { request: 'It sells well', adChange })
  const act = (action: string, body = {}) => send('POST', `/api/tickets/${id}/${action}`, body)
  await act('messages', { text: 'A picture of the Dusk lamp that says “Good night”' })
  await service.control('tickets/hurry', { ticket: id })
  expect((await act('execute')).ticket.execution.status).toBe('done')
  expect((await adOf(adId))?.status).toBe('active')
  await act('plan/approve')
  const { ticket, results } = await act('execute')
  expect(ticket.execution.status).toBe('queued')
  // The new ads are made in the second round, and must not replace the outcome of the change.
  expect(results).toMatchObject([{ revision: 0, result: { kind: 'markdown' } }])
})

test('the second of several changes can be made to fail, and an ad copied by a ticket is running', async () => {
  const { service, send, tree, publish, adSetId } = await openAccount()
  await service.control('meta/refuse', { next: 'pause', after: 1, reason: 'Too late' })
  const live = (await tree()).ads.filter(({ status }) => status === 'active').slice(0, 3)
  const answers: unknown[] = []
  for (const { id } of live) {
    // oxlint-disable-next-line no-await-in-loop -- one after another
    const { ok, error } = await send('POST', '/api/meta/status', { id, status: 'paused' })
    answers.push(ok ?? error.message)
  }
  expect(answers).toEqual([true, 'Too late.', true])

  const { adId } = await publish(adSetId)
  const adChange = { action: 'duplicate', adId, adsetId: adSetId, name: 'Twice' }
  const { id } = await send('POST', '/api/tickets', { request: 'It sells well', adChange })
  await send('POST', `/api/tickets/${id}/execute`, { mode: 'run' })
  expect((await tree()).ads.find(({ name }) => name === 'Twice')?.status).toBe('active')
})
