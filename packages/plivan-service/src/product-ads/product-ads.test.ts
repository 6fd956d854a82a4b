import {
  type ProductAdRow,
  ProductAdsCheckAnswerSchema,
  ProductAdsViewSchema,
} from '@plivan/contract/records/product-ads.ts'
import { expect, test, vi } from 'vitest'
import { creditsOf } from '../billing/credits.ts'
import { NotStored } from '../store/journal.ts'
import { startTestService } from '../testing/test-service.ts'
import { CHECK_INTERVAL_MS } from './demo-product-ads.ts'

const COMPANY = 'company@fernandember.example'

test('a new product gets its pictures, and its videos once they are approved, for no credits', async () => {
  const server = await startTestService()
  const { service, control, get, post } = server
  await control('start-again')
  const token = await server.signIn()
  const credits = () => creditsOf(service.store, 'organization-paying').balance
  const before = credits()
  const rowOf = async (title: string): Promise<ProductAdRow | undefined> => {
    const view = await (await get('/api/product-ads', token)).json()
    return ProductAdsViewSchema.parse(view).items.find((row) => row.title === title)
  }

  await control('product-ads/live', { title: 'Hearth candle' })
  expect(await rowOf('Hearth candle')).toBeUndefined()
  const check = ProductAdsCheckAnswerSchema.parse(await post('/api/product-ads/check', {}, token))
  expect(check.started.map(({ title }) => title)).toEqual(['Hearth candle'])
  await control('tickets/hurry')
  const made = await rowOf('Hearth candle')
  expect(made).toMatchObject({ state: 'images_review', imagesDone: 4, videoTicketId: null })

  const chat = service.store.get('tickets', made?.imageTicketId ?? '')
  const path = `/api/tickets/${chat?.id}`
  const [first, ...others] = (chat?.variants ?? []).map(({ id }) => id)
  await post(`${path}/variants/skip`, { variantIds: [first] }, token)
  await post(`${path}/variants/approve`, { variantIds: others }, token)
  await control('tickets/hurry')
  await expect.poll(async () => (await rowOf('Hearth candle'))?.videoTicketId).toBeTruthy()
  const again = await post(`${path}/make-again`, { videos: [1] }, token)
  expect(again.ticket.execution.status).toBe('running')
  expect(credits()).toBe(before)
  const steps = () => service.store.get('tickets', chat?.id ?? '')?.plans.at(-1)?.planSteps
  expect(steps()?.every(({ cost }) => cost === 'free')).toBe(true)

  // Any other request in the chat has its usual price.
  await control('tickets/hurry')
  await post(`${path}/round`, { text: 'Three pictures of the Speckle mug' }, token)
  await control('tickets/hurry')
  expect(steps()?.some(({ cost }) => cost === 'paid')).toBe(true)
})

test('an order in the chat of the free ads costs credits, even before the free ads are started', async () => {
  const server = await startTestService()
  const { service, control, post } = server
  const token = await server.signIn()
  await control('tickets/pace', { times: 1e-6 })
  await control('product-ads/live', { title: 'Hearth candle' })
  await post('/api/product-ads/check', {}, token)
  const chat = () => service.store.all('tickets').findLast(({ isGift }) => isGift)
  const path = `/api/tickets/${chat()?.id}`
  await expect.poll(() => chat()?.execution.status).toBe('queued')
  await post(`${path}/pause`, {}, token)
  const costs = () =>
    chat()
      ?.plans.at(-1)
      ?.planSteps.map(({ cost }) => cost)
  expect(costs()).not.toContain('paid')
  await post(`${path}/messages`, { text: 'Ten videos of the Speckle mug' }, token)
  await control('tickets/hurry', { ticket: chat()?.id })
  expect(costs()).toContain('paid')
  expect(chat()?.execution.status).toBe('idle')
})

test('a check that cannot be stored leaves the service running', async () => {
  const { store } = (await startTestService()).service
  const commit = store.commit.bind(store)
  const others = store.all('steps').filter(({ kind }) => kind !== 'check-marketplace')
  commit((change) => others.forEach(({ id }) => change.remove('steps', id)))
  const full = vi.spyOn(store, 'commit').mockImplementation((write, time) =>
    commit((change) => {
      write(change)
      throw new NotStored()
    }, time),
  )
  const checkedAt = () => store.all('marketplaces').map(({ lastCheckAt }) => lastCheckAt)
  store.age(CHECK_INTERVAL_MS)
  const before = checkedAt()
  // One commit for the step, and at least one for the products that it finds.
  await vi.waitFor(() => expect(full.mock.calls.length).toBeGreaterThan(1))
  expect(checkedAt()).toEqual(before)
})

test('the demo shop has a product in every state, and a check starts the ads of the one seen once', async () => {
  const server = await startTestService()
  const { control, get, post } = server
  await control('start-again')
  const token = server.signInAs('account-company')
  const view = await (await get('/api/product-ads', token)).json()
  const states = ProductAdsViewSchema.parse(view).items.map(({ state }) => state)
  expect(new Set(states)).toEqual(
    new Set([
      'waiting',
      'making_images',
      'images_review',
      'making_videos',
      'videos_review',
      'done',
      'failed',
      'hidden',
      'known',
    ]),
  )
  const check = await post('/api/product-ads/check', {}, token)
  const { started } = ProductAdsCheckAnswerSchema.parse(check)
  expect(started.map(({ title }) => title)).toEqual(['Pebble diffuser'])
  await control('standing', { email: COMPANY, productAds: false })
  expect((await get('/api/product-ads', token)).status).toBe(404)
})
