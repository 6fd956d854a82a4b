import type { Insights, InsightsQuery } from '@plivan/contract/records/insights.ts'
import type { MetaMetrics } from '@plivan/contract/records/meta-tree.ts'
import { expect, test } from 'vitest'
import { useAdsViewStore } from '../entry/view-state.ts'
import { accountClock } from './account-clock.ts'
import { buildRealAdsDashboard } from './dashboard.ts'
import { EMPTY_METRICS, emptyInsights } from './empty-insights.ts'
import { type AdsFilters, metaQueryOf } from './filters.ts'

const NOW = new Date('2026-03-10T14:20:00Z')
const filters = (change: Partial<AdsFilters> = {}): AdsFilters => ({
  ...useAdsViewStore.getInitialState(),
  ...change,
})
const sold = (spend: number, purchases = 0, purchaseValue = 0): MetaMetrics => ({
  ...EMPTY_METRICS,
  spend,
  purchases,
  purchaseValue,
})
const campaign = (id: string, metrics: MetaMetrics): Insights['campaigns'][number] => ({
  id,
  name: `The ${id}`,
  status: 'active',
  effectiveStatus: 'ACTIVE',
  learning: false,
  metrics,
  adsets: [],
})
const dashboardOf = (insights: Partial<Insights>, change: Partial<AdsFilters> = {}) => {
  const shown = filters(change)
  return buildRealAdsDashboard(
    { ...emptyInsights(metaQueryOf(shown), NOW), ...insights },
    shown,
    NOW,
  )
}

test.each([
  ['today', 'week', ['2026-03-10', '2026-03-10', '2026-03-03', '2026-03-03']],
  ['today', 'period', ['2026-03-10', '2026-03-10', '2026-03-09', '2026-03-09']],
  ['yesterday', 'period', ['2026-03-09', '2026-03-09', '2026-03-08', '2026-03-08']],
  ['last_30d', 'week', ['2026-02-08', '2026-03-09', '2026-02-01', '2026-03-02']],
  ['last_30d', 'period', ['2026-02-08', '2026-03-09', '2026-01-09', '2026-02-07']],
] as const)('%s against the %s before', (range, compare, days) => {
  const query: InsightsQuery = { range, compare, attribution: 'click_7d' }
  const { since, until, previousSince, previousUntil } = emptyInsights(query, NOW)
  expect([since, until, previousSince, previousUntil]).toEqual(days)
})

test.each([
  ['America/New_York', '2026-03-10', 10],
  ['Pacific/Kiritimati', '2026-03-11', 4],
  ['Nowhere/At_All', '2026-03-10', 14],
])('the clock of an account in %s', (timeZone, day, hour) => {
  expect(accountClock(NOW, timeZone)).toEqual({ day, hour, minute: 20 })
})

test('today’s line ends at the current hour, and the later hours have no figures', () => {
  const hour = (at: number, spend: number) => ({
    at: `2026-03-10T${String(at).padStart(2, '0')}:00`,
    metrics: sold(spend),
  })
  const { chart } = dashboardOf(
    { series: [hour(0, 3), hour(14, 5)], previousSeries: [hour(23, 9)] },
    { range: 'today', metric: 'spend' },
  )
  expect(chart).toMatchObject({ n: 24, last: 14, max: 10, curName: 'Today', prevName: 'Yesterday' })
  expect([chart.cur[0], chart.cur[14], chart.prev[23]]).toEqual([3, 5, 9])
  expect(chart.tips[15]).toMatchObject({ cur: '-', has: false })
  expect(chart.sub).toBe('Spend · today · per hour')
})

test('a change shows its size and whether it is good', () => {
  const { keyMetrics, pulse } = dashboardOf({
    totals: sold(130, 4, 500),
    previous: sold(100, 4, 0),
  })
  expect(keyMetrics.map(({ id, delta, good }) => [id, delta, good]).slice(0, 5)).toEqual([
    // Empty, because there is nothing to compare it with.
    ['sales', '', true],
    ['spend', '30%', false],
    ['roas', '', true],
    ['purchases', 'Same', true],
    ['cpa', '30%', false],
  ])
  expect(pulse.cards.map(({ id, tone, from, to }) => [id, tone, from, to])).toEqual([
    ['pl-cpa', 'red', '$25.00', '$32.50'],
    ['pl-sales', 'green', '$0', '$500'],
    // Good, because sales rose by more than the spend.
    ['pl-spend', 'green', '$100', '$130'],
  ])
})

test('higher spend is good only when it brought in at least as much more', () => {
  const toneOf = (sales: number) =>
    dashboardOf(
      { totals: sold(300, 4, sales), previous: sold(100, 4, 1000) },
      { pulseAll: true },
    ).pulse.cards.find(({ id }) => id === 'pl-spend')?.tone
  expect([toneOf(1010), toneOf(1250)]).toEqual(['red', 'green'])
})

test('only three changes are listed until all are asked for', () => {
  const change = { totals: sold(100, 40, 900), previous: sold(200, 20, 300) }
  expect(dashboardOf(change).pulse).toMatchObject({ more: 2, moreLabel: 'Show 2 more' })
  const { pulse } = dashboardOf(change, { pulseAll: true })
  expect([pulse.cards.length, pulse.moreLabel]).toEqual([5, 'Show less'])
})

test('the row without a name comes last, and counts in the shares', () => {
  const country = (key: string, spend: number) => ({ key, country: key, metrics: sold(spend) })
  const byCountry = [country('other', 50), country('NO', 10), country('SE', 40)]
  const { breakdown } = dashboardOf({ byCountry }, { breakdown: 'country' })
  expect(breakdown.rows.map(({ name, share }) => [name, share])).toEqual([
    ['Sweden', 40],
    ['Norway', 10],
    ['Other', 50],
  ])
})

test('the real columns count the shop’s own orders, and say when those are unknown', () => {
  const metrics = { ...sold(100, 10, 400), firstPartyPurchases: 5, firstPartyPurchaseValue: 250 }
  const cells = (firstParty?: Insights['firstParty']) =>
    dashboardOf({ campaigns: [campaign('mugs', metrics)], firstParty }).campaigns[0]?.cells
  expect(cells()).toMatchObject({
    purchases: '10',
    roas: '4.00x',
    cpa: '$10.00',
    realRoas: '2.50x',
    realCpa: '$20.00',
  })
  expect(cells({ available: false })).toMatchObject({ roas: '4.00x', realRoas: '-', realCpa: '-' })
})

test('sales by flows in another currency are shown but not added', () => {
  const insights = { ...emptyInsights(metaQueryOf(filters()), NOW), totals: sold(10, 2, 300) }
  const flows = { recovered: 80, orders: 3, currency: 'EUR' }
  const sources = (recording: boolean) =>
    buildRealAdsDashboard(insights, filters(), NOW, { flows, recording }).sources
  expect(sources(false)).toMatchObject({ total: '$300' })
  expect(sources(false).rows[1]).toMatchObject({ salesText: '€80 EUR', sales: 0, width: 0 })
  expect(sources(true).rows[1]).toMatchObject({ salesText: '-', ordersText: 'Recorded, not sent' })
})

test('the figures of one campaign leave out what emails have sold', () => {
  const insights = { ...emptyInsights(metaQueryOf(filters()), NOW), totals: sold(10, 2, 300) }
  const flows = { recovered: 80, orders: 3, currency: 'USD' }
  const sourcesOf = (campaign: string) =>
    buildRealAdsDashboard(insights, filters({ campaign }), NOW, { flows }).sources
  expect([sourcesOf('all'), sourcesOf('mugs')]).toMatchObject([
    { total: '$380', sub: expect.stringContaining('flows') },
    { total: '$300', sub: expect.not.stringContaining('flows') },
  ])
})
