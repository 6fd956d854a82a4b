import { expect, test } from 'vitest'
import { reviewOf } from '../../campaigns/rows/review.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { shownAccount } from '../campaigns/shown-account.ts'
import { toggleAd } from '../campaigns/switch-ads.ts'
import { turnOn } from '../retargeting/flow-changes.ts'
import { useRetargetingStore } from '../retargeting/retargeting-store.ts'
import { homeAttention } from './attention.ts'
import { buildHomeAnalytics } from './home-analytics.ts'

const NOW = new Date(2026, 2, 10, 14, 30)

test('today is drawn up to the present minute, and the day before in full', () => {
  const { chart } = buildHomeAnalytics('today', 'orders', NOW)
  expect(chart.cur.at(-1)?.[0]).toBe(14.5)
  expect(chart.prev).toHaveLength(25)
  expect(chart.tips[15]?.rows[0]?.value).toBe('-')
})

test.each(['today', 'yesterday', '7', '30', '90'] as const)(
  'over %s the channels add up to the sales on the tile',
  (range) => {
    const { kpis, breakdown, creatives } = buildHomeAnalytics(range, 'sales', NOW)
    const [sales] = kpis
    // Each channel is rounded separately.
    expect(Math.abs(breakdown.marketingTotal.sales - (sales?.delta.cur ?? 0))).toBeLessThan(3)
    expect(creatives.every(({ orders }) => orders >= 1)).toBe(true)
  },
)

const review = () => reviewOf(shownAccount(useCampaignsStore.getState()))

const APPROVAL = {
  id: 'v-1',
  frames: [true, true, true, true, false, false].map((approved) => ({ approved })),
}

test('what needs attention follows the flows, the approvals and the connection', () => {
  const idsOf = (...[approvals, hasMeta]: [(typeof APPROVAL)[], boolean]) =>
    homeAttention(useRetargetingStore.getState(), approvals, hasMeta, review()).map(({ id }) => id)
  expect(idsOf([], true)).toEqual(['a-1', 'a-5', 'a-2', 'a-3', 'a-4'])
  expect(homeAttention(null, [], true, review()).map(({ id }) => id)).not.toContain('a-3')
  turnOn('rt-back')
  expect(idsOf([APPROVAL], true)).toEqual(['a-ap', 'a-1', 'a-5', 'a-2', 'a-4'])
  expect(idsOf([APPROVAL], false)).toEqual(['a-0', 'a-ap', 'a-5', 'a-2', 'a-4'])
  expect(homeAttention(useRetargetingStore.getState(), [APPROVAL], true, review())[0]?.sub).toBe(
    'Key frames drawn · 4 of 6 approved · the videos are made as soon as the rest have a yes',
  )
})

test('the suggestions are counted as on their own page, until all are followed', () => {
  const row = () => homeAttention(null, [], true, review()).find(({ id }) => id === 'a-5')
  expect(row()).toMatchObject({
    title: 'Creative suggestions: 3 ads to act on',
    sub: '2 active leakers over $15 per purchase · 1 paused winner under $8',
  })
  const { pause, turnOn: winners } = review()
  for (const { id } of pause) toggleAd(id)
  expect(row()?.title).toBe('Creative suggestions: 1 ad to act on')
  for (const { id } of winners) toggleAd(id)
  expect(row()).toBeUndefined()
})
