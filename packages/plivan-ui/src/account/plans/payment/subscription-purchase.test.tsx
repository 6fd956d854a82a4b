import { expect, test, vi } from 'vitest'
import { analyticsConfigFromEnv } from '../../../core/analytics-config.ts'
import { startMetaPixel } from '../../../core/analytics/meta-pixel.ts'
import { configureAnalytics } from '../../../core/analytics/track.ts'
import { openShop } from '../../../testing/stand-in-shop.tsx'
import { reportSubscriptionPurchase, subscriptionPurchaseOf } from './subscription-purchase.ts'

const PIXEL = { META_PIXEL_ID: '12345' }
const clientOf = (client: 'web' | 'desktop', pixelId = '12345') =>
  analyticsConfigFromEnv({ META_PIXEL_ID: pixelId }, { client, version: '1' }).metaPixel.enabled

const calls = () => window.fbq?.queue.map((call) => call.slice(0, 2).join(' ')) ?? []
const metaScripts = () => document.querySelectorAll('script[src*="fbevents"]').length

test('only a web client with a valid pixel id has a pixel', () => {
  expect(clientOf('web')).toBe(true)
  expect(clientOf('desktop')).toBe(false)
  for (const id of ['1234', '1'.repeat(21), '1234a']) expect(clientOf('web', id)).toBe(false)
})

test('a paid plan is reported once, and never by the desktop application', async () => {
  const shop = openShop({
    billing: {
      plan: 'plivan',
      status: 'active',
      currency: 'eur',
      interval: null,
      periodTotalCents: 9900,
      currentPeriodEnd: '2027-01-11T00:00:00.500Z',
    },
  })
  configureAnalytics(analyticsConfigFromEnv(PIXEL, { client: 'desktop', version: '1' }))
  startMetaPixel()
  reportSubscriptionPurchase()
  expect(metaScripts()).toBe(0)

  // The test must not load the real script.
  vi.spyOn(document.head, 'append').mockImplementation(() => {})
  configureAnalytics(analyticsConfigFromEnv(PIXEL, { client: 'web', version: '1' }))
  reportSubscriptionPurchase()
  reportSubscriptionPurchase()
  await expect.poll(calls).toContain('track Purchase')
  const purchase = window.fbq?.queue.at(-1)
  expect(purchase?.[2]).toEqual({ value: 99, currency: 'EUR' })
  expect(purchase?.[3]).toEqual({
    eventID: expect.stringMatching(/^plivan-sub-.+-plivan-month-1799625600$/),
  })

  const reads = () => shop.requests.filter((request) => request === 'GET /api/billing').length
  const before = reads()
  reportSubscriptionPurchase()
  await expect.poll(reads).toBe(before + 1)
  await new Promise((done) => setTimeout(done, 50))
  expect(calls().filter((call) => call === 'track Purchase')).toHaveLength(1)
})

test.each([
  [
    { currency: null, periodTotalCents: 2900 },
    { value: 29, currency: 'USD' },
  ],
  [
    { currency: 'jpy', periodTotalCents: 4500 },
    { value: 4500, currency: 'JPY' },
  ],
])('a subscription with %j is reported as the purchase %j', (changes, purchase) => {
  const { billing } = openShop({ billing: { currentPeriodEnd: null } })
  expect(subscriptionPurchaseOf({ ...billing, ...changes })).toMatchObject({
    ...purchase,
    eventId: expect.stringMatching(/^plivan-sub-org-.*-open$/),
  })
})
