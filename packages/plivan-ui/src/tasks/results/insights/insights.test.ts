import { expect, test } from 'vitest'
import { metaAdRows } from './meta-ads.ts'
import { costPerOrder, metaTotals } from './meta-totals.ts'
import { formatMetric, formatTaskDay, metricColumns } from './metrics.ts'

const adsOf = (...metrics: Record<string, number | string>[]) =>
  metaAdRows({ ads: metrics.map((known) => ({ metrics: known })) })

test('an entry that is no ad is left out, and so are unsafe addresses and invalid figures', () => {
  const ads = ['not an ad', { metrics: { spend: 'a lot' }, permalink: 'javascript:alert(1)' }]
  expect(metaAdRows({ ads })).toMatchObject([
    {
      rank: 2,
      adId: '2',
      name: 'Ad 2',
      media: 'unknown',
      permalink: null,
      metrics: { spend: null },
    },
  ])
})

test('the table begins with the ranking figure, and leaves out figures that no ad has', () => {
  const rows = adsOf({ saves: 3, spend: 1, roas: 'none' }, { ctr: 2 })
  expect(metricColumns(rows, 'ctr')).toEqual(['ctr', 'spend', 'saves'])
  expect(metricColumns(rows, 'roas')).toEqual(['spend', 'ctr', 'saves'])
})

test.each([
  ['spend', null, 'USD', '-'],
  ['spend', 1234.5, 'USD', '1,234.50'],
  ['spend', 1234.5, 'JPY', '1,235'],
  ['ctr', 2.345, 'JPY', '2.35%'],
  ['roas', 3, null, '3×'],
  ['clicks', 12.6, null, '13'],
])('the figure %s with the value %s in %s is shown as %s', (name, value, currency, text) => {
  expect(formatMetric(name, value, currency)).toBe(text)
})

test('totals are computed from sums, and rates without clicks are weighted by spend', () => {
  const counted = adsOf(
    { clicks: 10, impressions: 1000, ctr: 9 },
    { clicks: 30, impressions: 1000 },
  )
  expect(metaTotals(counted).clickRate).toBe(2)
  const rated = adsOf({ ctr: 1, spend: 100 }, { ctr: 4, spend: 300 }, { ctr: 50 })
  expect(metaTotals(rated)).toEqual({
    spend: 400,
    orders: null,
    costPerOrder: null,
    clickRate: 3.25,
  })
  const [told, divided, free] = adsOf(
    { cost_per_purchase: 5, spend: 100, purchases: 10 },
    { spend: 100, purchases: 10 },
    { spend: 100, purchases: 0 },
  ).map(costPerOrder)
  expect([told, divided, free]).toEqual([5, 10, null])
})

test('a date without a time is the same day everywhere, and an invalid one is empty', () => {
  expect(formatTaskDay('2026-03-05')).toBe('Mar 5')
  expect(['', 'soon', '2026-02-31'].map(formatTaskDay)).toEqual(['', '', ''])
})
