import type { Insights } from '@plivan/contract/records/insights.ts'
import type { MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { expect, test } from 'vitest'
import type { HomeRange } from '../entry/home-ranges.ts'
import { EMPTY_METRICS, emptyInsights } from '../figures/empty-insights.ts'
import { type AttentionInput, realAttentionRows } from './attention-rows.ts'
import { buildRealHomeAnalytics } from './home-analytics.ts'
import { homeDeltaOf } from './home-measures.ts'

const NOW = new Date('2026-03-10T14:30:00Z')
const ofRange = (range: string): Insights =>
  emptyInsights({ range, attribution: 'click_7d', compare: 'week' }, NOW)
const analyticsOf = (range: HomeRange, insights: Partial<Insights> = {}) =>
  buildRealHomeAnalytics({
    insights: { ...ofRange(Number(range) > 0 ? `last_${range}d` : range), ...insights },
    range,
    metric: 'sales',
    now: NOW,
  })

test.each([
  ['sales', 875, 1000, '↓ 12%', 'bad'],
  ['sales', 1125, 1000, '↑ 13%', 'good'],
  ['sales', 1004, 1000, 'Same', ''],
  ['sales', 5, 0, '↑ new', 'good'],
  ['sales', 0, 0, 'Same', ''],
  ['cpo', 9, 12, '↓ 25%', 'good'],
  ['orders', 1204, 0, '↑ 1,204', 'good'],
  ['roas', 2.04, 1.98, '↑ 0.1×', 'good'],
  ['roas', null, 2, '-', ''],
] as const)('%s of %s after %s reads "%s"', (metric, cur, prev, text, trend) => {
  expect(homeDeltaOf(metric, cur, prev)).toMatchObject({ text, trend })
})

test('today adds up hour by hour and ends at the present minute', () => {
  const at = (hour: string, purchaseValue: number) => ({
    at: `2026-03-10T${hour}:00`,
    metrics: { ...EMPTY_METRICS, purchaseValue },
  })
  const { chart } = analyticsOf('today', { series: [at('09', 20), at('14', 5)] })
  expect(chart.cur.slice(-2)).toEqual([
    [14, 20],
    [14.5, 25],
  ])
  expect(chart.xTicks.find(({ later }) => later)?.label).toBe('15:00')
  expect(chart.tips[15]?.rows[0]).toMatchObject({ label: 'Today', value: '-' })
  expect(chart.tips.at(-1)?.head).toBe('End of day')
})

test.each([
  ['7', [0, 1, 2, 3, 4, 5, 6]],
  ['30', [0, 5, 10, 15, 20, 25, 29]],
  ['90', [0, 15, 30, 45, 60, 75, 89]],
] as const)('%s days have ticks on %j', (range, days) => {
  expect(analyticsOf(range).chart.xTicks.map(({ x }) => x)).toEqual(days)
})

test('a day without ads counts as no sales, and missing earlier figures as unknown', () => {
  const series = ['03', '05'].map((day) => ({
    at: `2026-03-${day}`,
    metrics: { ...EMPTY_METRICS, purchaseValue: 40 },
  }))
  const { chart } = analyticsOf('7', { series })
  expect(chart.cur.map(([, sales]) => sales)).toEqual([40, 0, 40, 0, 0, 0, 0])
  expect(chart.prev.every(([, sales]) => sales === null)).toBe(true)
})

test('the funnel begins with the first step that is known', () => {
  const totals = { ...EMPTY_METRICS, linkClicks: 200, addToCarts: 300, purchases: 3 }
  const { funnel } = analyticsOf('today', { totals })
  expect(funnel.map(({ share, width }) => [share, width])).toEqual([
    ['-', 0],
    ['100%', 100],
    ['150%', 100],
    ['1.5%', 1.5],
  ])
})

const treeOf = (ctr: number, frequency: number): MetaTree => {
  const listing = {
    name: 'Quiet hours',
    status: 'active',
    metrics: { ...EMPTY_METRICS, impressions: 5000, ctr, frequency },
  }
  const adSet = { id: 'set', campaignId: 'c', effectiveStatus: 'ACTIVE', dailyBudget: null }
  const targeting = {
    countries: [],
    interests: [],
    customAudiences: [],
    advantageAudience: false,
    publisherPlatforms: [],
    positions: [],
  }
  return {
    accountId: 'a',
    currency: 'USD',
    timeZone: 'UTC',
    campaigns: [],
    adsets: [{ ...listing, ...adSet, targeting }],
    ads: [{ ...listing, id: 'ad', adsetId: 'set', campaignId: 'c' }],
  }
}

const CALM: AttentionInput = {
  account: { accountId: 'a', currency: 'USD', spendCap: 0, amountSpent: 50 },
  suggestions: [],
  long: undefined,
  short: undefined,
  routeOf: (campaignId, adsetId) => `/${campaignId}/${adsetId}`,
  insights: undefined,
  flows: [],
}
const proposal = (id: string) => ({ id, view: { title: id } })
const sales = (purchaseValue: number) => ({ ...EMPTY_METRICS, purchaseValue })

test.each<[string, Partial<AttentionInput>, object[]]>([
  ['nothing', {}, []],
  [
    'a cap that is near',
    { account: { accountId: 'a', currency: 'EUR', spendCap: 1000, amountSpent: 951 } },
    [{ tone: 'red', sub: '95% of the spend cap used · ads stop at €1,000' }],
  ],
  [
    'one losing ad among the proposals',
    { suggestions: ['sg-win', 'sg-dup', 'sg-trim'].map(proposal) },
    [{ tone: 'red', title: 'Creative suggestions: 3 to act on', sub: 'sg-win · sg-dup' }],
  ],
  [
    'an ad that people have seen too often',
    { long: treeOf(2, 2), short: treeOf(1, 4) },
    [
      {
        route: '/c/set',
        sub: 'Click rate down 50% in the last 7 days · people have seen it about 4 times',
      },
    ],
  ],
  [
    'an ad that the month does not know',
    { long: { ...treeOf(2, 2), ads: [] }, short: treeOf(1, 4) },
    [],
  ],
  [
    'a day that sells less',
    { insights: { ...ofRange('yesterday'), totals: sales(300), previous: sales(400) } },
    [{ title: 'Monday', sub: 'Sales fell 25% · $400 → $300 vs last Monday' }],
  ],
  [
    'a small day that sells nothing',
    { insights: { ...ofRange('today'), totals: sales(0), previous: sales(99) } },
    [],
  ],
  [
    'a small day in yen',
    {
      insights: { ...ofRange('today'), currency: 'JPY', totals: sales(0), previous: sales(9900) },
    },
    [],
  ],
])('needs attention: %s', (_, input, rows) => {
  expect(realAttentionRows({ ...CALM, ...input })).toMatchObject(rows)
})
