import { Route, Routes } from 'react-router'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { page } from 'vitest/browser'
import { analyticsConfigFromEnv, NO_ANALYTICS } from '../../core/analytics-config.ts'
import { configureAnalytics, sendEventsTo } from '../../core/analytics/track.ts'
import type { EventClient } from '../../core/analytics/unsent-events.ts'
import { MINUTE } from '../../lib/times.ts'
import { adAccountOf } from '../../testing/ad-account.ts'
import { answer, installServer, refusal } from '../../testing/stand-in-bridge.ts'
import { renderAt } from '../../testing/stand-in-shop.tsx'
import { CAMPAIGNS_COPY } from '../campaigns-copy.ts'
import { heldTree } from '../entry/meta-tree.ts'
import { CampaignsPage } from './campaigns-page.tsx'

const METRICS = {
  impressions: 0,
  reach: 0,
  clicks: 0,
  purchases: 2,
  purchaseValue: 60,
  addToCarts: 0,
}
const CAMPAIGN = {
  id: 'c1',
  name: 'Autumn candles',
  status: 'active',
  objective: 'OUTCOME_SALES',
  dailyBudget: 40,
}
/** Today's spend is requested separately and added to the total. */
const treeOf = (accountId: string, name: string, isToday: boolean) => ({
  accountId,
  currency: 'EUR',
  timeZone: 'Europe/Berlin',
  campaigns: [{ ...CAMPAIGN, name, metrics: { ...METRICS, spend: isToday ? 34 : 1200 } }],
  adsets: [],
  ads: [],
})

/** The server's answers, which the tests change. */
let meta = { status: 'connected', manageUrl: 'https://connect.example', adAccountId: '1' }
let tree: (isToday: boolean) => ReturnType<typeof answer>
let state: () => ReturnType<typeof answer>
let connectionsRead = 0

beforeEach(async () => {
  meta = { ...meta, status: 'connected', adAccountId: '1' }
  connectionsRead = 0
  tree = (isToday) => answer(treeOf('act_1', 'Autumn candles', isToday))
  state = () => answer({ entries: [] })
  installServer((request) => {
    if (request.startsWith('GET /api/connections')) {
      connectionsRead += 1
      return answer({ meta })
    }
    if (request.startsWith('GET /api/meta/campaigns')) return tree(request.includes('range=today'))
    return request.startsWith('GET /api/state') ? state() : refusal(404, 'NOT_FOUND')
  })
})
afterEach(() => vi.restoreAllMocks())

const campaign = page.getByRole('link', { name: 'Autumn candles' })
const comeBackLater = () => {
  const later = Date.now() + 2 * MINUTE
  vi.spyOn(Date, 'now').mockReturnValue(later)
  dispatchEvent(new Event('focus'))
}

test('a failed read can be repeated, and later failures keep the old figures', async () => {
  tree = () => refusal(503, 'UPSTREAM_UNAVAILABLE')
  await renderAt('/campaigns', <CampaignsPage />)
  await expect.element(page.getByText('Couldn’t load your campaigns')).toBeVisible()
  await page.getByRole('button', { name: 'Try again' }).click()
  tree = (isToday) => answer(treeOf('act_1', 'Autumn candles', isToday))
  await expect.element(campaign).toBeVisible()
  await expect.element(page.getByText('€1,234').first()).toBeVisible()

  tree = () => refusal(503, 'UPSTREAM_UNAVAILABLE')
  comeBackLater()
  await expect.element(page.getByText(/These figures are from \d/)).toBeVisible()
  await expect.element(campaign).toBeVisible()
})

test('trying again on the page of a group opens that group', async () => {
  const away = () => refusal(503, 'UPSTREAM_UNAVAILABLE')
  tree = away
  state = away
  await renderAt(
    '/campaigns/g1',
    <Routes>
      <Route path="/campaigns/:group?" element={<CampaignsPage />} />
    </Routes>,
  )
  const failed = page.getByText('Couldn’t load your campaigns')
  await expect.element(failed).toBeVisible()
  // The account can be read again before the groups can.
  tree = (isToday) => answer(treeOf('act_1', 'Autumn candles', isToday))
  const again = page.getByRole('button', { name: 'Try again' })
  await again.click()
  await expect.poll(() => heldTree()).toBeDefined()
  await expect.element(failed).toBeVisible()
  const groups = { items: [{ id: 'g1', name: 'Candles', link: '', campaignIds: ['c1'] }] }
  state = () => answer({ entries: [{ key: 'campaigns', value: { groups }, version: 1 }] })
  // The groups may already have been read again, in which case the button is gone.
  again.query()?.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  await expect.element(campaign).toBeVisible()
  await expect.element(page.getByLabelText('Address')).toHaveTextContent('/campaigns/g1')
})

test('a refused access shows at once, and a new login brings the campaigns back', async () => {
  const capture = vi.fn<EventClient['capture']>()
  const host = { client: 'desktop', version: '1' } as const
  configureAnalytics(analyticsConfigFromEnv({ ZORVEL_PANEL_KEY: 'key' }, host))
  sendEventsTo({ capture })
  await renderAt('/campaigns', <CampaignsPage />)
  await expect.element(campaign).toBeVisible()
  tree = () => {
    // When Meta refuses the request, the connection becomes invalid too.
    meta = { ...meta, status: 'invalid' }
    return refusal(401, 'META_TOKEN_REJECTED')
  }
  comeBackLater()
  await expect.element(page.getByText('Your Meta connection expired')).toBeVisible()
  // The connection is read again and is still invalid.
  await expect.poll(() => connectionsRead).toBeGreaterThan(1)
  await expect
    .poll(() => capture.mock.calls.map(([name]) => name))
    .toContain('meta_token_expired_shown')
  const seen = capture.mock.calls.map(([name, { state }]) => [name, state].join(' ').trim())
  expect(seen.filter((name) => name.includes('expired'))).toEqual([
    'campaigns_page_viewed expired',
    'meta_token_expired_shown',
  ])

  meta = { ...meta, status: 'connected', adAccountId: '2' }
  tree = (isToday) => answer(treeOf('act_2', 'Mugs', isToday))
  dispatchEvent(new Event('focus'))
  await expect.element(page.getByRole('link', { name: 'Mugs' })).toBeVisible()
  await expect.element(campaign).not.toBeInTheDocument()
  configureAnalytics(NO_ANALYTICS)
})

test('an old ad for an expensive product is judged by the months before, too', async () => {
  const link = 'https://fern.example/table'
  const products = [
    { slug: 'table', name: 'Table', imageUrl: null, link, price: 30_000, currency: 'USD' },
  ]
  const accountWith = (spend: number) => {
    const seller = { id: 'candle', spend: 90, sales: 30, basket: 30 }
    const account = adAccountOf([{ id: 's', budget: 20, ads: [seller, { id: 'table', spend }] }])
    for (const ad of account.ads) if (ad.id === 'table') ad.creative = { link }
    return answer(account)
  }
  let past = 250
  installServer((request) => {
    if (request.startsWith('GET /api/connections')) return answer({ meta })
    if (request.startsWith('GET /api/products')) return answer({ products })
    if (request.includes('range=last_90d')) return accountWith(past)
    if (request.includes('range=today')) return accountWith(0)
    if (request.startsWith('GET /api/meta/campaigns')) return accountWith(100)
    return request.startsWith('GET /api/state') ? state() : refusal(404, 'NOT_FOUND')
  })
  await renderAt('/campaigns/review', <CampaignsPage />)
  await expect.poll(() => heldTree('last_90d')).toBeDefined()
  const noneToPause = page.getByText(CAMPAIGNS_COPY.review.pauseEmpty)
  await expect.element(noneToPause).toBeVisible()
  past = 290
  comeBackLater()
  await expect.element(noneToPause).not.toBeInTheDocument()
})
