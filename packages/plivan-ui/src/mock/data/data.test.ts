import { beforeEach, expect, test } from 'vitest'
import { usePlivan } from '../../core/store/plivan-store.ts'
import { useAdsViewStore } from '../../data/entry/view-state.ts'
import type { AdsFilters } from '../../data/figures/filters.ts'
import { sourceRowShown } from '../../frame/face.ts'
import { moneyText } from '../../lib/figures.ts'
import { sessionOf } from '../../testing/records.ts'
import { useCampaignsStore } from '../campaigns/campaigns-store.ts'
import { setAdStatus } from '../campaigns/switch-ads.ts'
import { findAnswer, mockCreativeRows, savedAnswerFor } from './answers.ts'
import { mockBoards } from './canned-answers.ts'
import { buildAdsDashboard } from './dashboard.ts'
import { boardNow, saveAnswer, useDataBoardStore } from './data-board.ts'

const NOW = new Date(2026, 2, 10, 9, 40)
const dashboardOf = (filters: Partial<AdsFilters>) =>
  buildAdsDashboard(
    useCampaignsStore.getState(),
    { ...useAdsViewStore.getInitialState(), ...filters },
    NOW,
  )

beforeEach(() => {
  useCampaignsStore.reset(NOW)
  useDataBoardStore.reset()
})

test.each(['sales', 'spend', 'purchases'])(
  'the %s of today add up to the total at the current hour',
  (metric) => {
    const { chart } = dashboardOf({ range: 'today', metric })
    expect(chart.tips[9]?.cur).toBe(chart.total)
    expect(chart.tips[10]?.cur).toBe('-')
  },
)

test('purchases of a month are whole, and add up to their total', () => {
  const { chart } = dashboardOf({ metric: 'purchases' })
  const days = chart.cur.map(Number)
  expect(days.every(Number.isInteger)).toBe(true)
  expect(String(days.reduce((sum, day) => sum + day, 0))).toBe(chart.total)
})

test.each([
  ['30', 'the last 7 days', 23],
  ['7', '', 100],
] as const)(
  'the seven days listed for a range of %s show their share of it',
  (range, meta, share) => {
    const { breakdown } = dashboardOf({ range })
    expect(breakdown).toMatchObject({ meta, rows: { length: 7 } })
    expect(breakdown.rows[0]?.name).toBe('Mar 10')
    const sum = breakdown.rows.reduce((total, row) => total + row.share, 0)
    expect(Math.abs(sum - share)).toBeLessThanOrEqual(2)
  },
)

test('without Meta only the other channels count', () => {
  const { sources, sourcesWithoutMeta } = dashboardOf({})
  expect(sources.rows[0]).toMatchObject({ id: 'ads', off: false, salesText: '$946' })
  expect(sourcesWithoutMeta.rows[0]).toMatchObject({ off: true, salesText: '-', ordersText: '' })
  expect(sourcesWithoutMeta.total).not.toBe(sources.total)
})

test.each(['ads', 'enterprise'] as const)(
  'on the face "%s" the shown channels add up to the total',
  (platform) => {
    usePlivan.setState({ session: sessionOf('ada', { platform }) })
    const { rows, total } = dashboardOf({}).sources
    const shown = rows.filter((row) => sourceRowShown(row, platform))
    const sum = shown.reduce((all, { sales }) => all + sales, 0)
    expect(total).toBe(moneyText(Math.round(sum)))
  },
)

test('the summary counts the ads that lose money', () => {
  expect(dashboardOf({}).summary.text).toContain(
    '2 ads are over the $15 line (Gift wrap · Reels, Hands holding · Stories).',
  )
  setAdStatus(['ad-5'], 'off')
  expect(dashboardOf({}).summary.text).toContain('1 ad is over the $15 line (Gift wrap · Reels).')
})

test.each([
  ['which VIDEO sells best?', ['Pet Portrait 11', 'Sea Glass 5', 'Starter 3']],
  ['best time for a video', ['Pet Portrait 11', 'Sea Glass 5', 'Starter 3']],
  ['What is my best posting time?', ['Tue 6 pm 412', 'Thu 6 pm 380', 'Weekends 190']],
])('"%s" is drawn as %j', (question, bars) => {
  const chart = findAnswer(question, NOW)?.chart?.chart
  const rows = chart?.kind === 'vbars' ? chart.rows : []
  expect(rows.map(({ label, text }) => `${label} ${text}`)).toEqual(bars)
})

test('other questions have their own charts, or no answer', () => {
  const of = (question: string) => findAnswer(question, NOW)
  expect(of('Why did sales drop on sunday')).toMatchObject({
    known: true,
    chart: { title: 'Sales per day' },
  })
  expect(of('How many orders came from Instagram?')?.chart?.chart).toMatchObject({ total: '41' })
  expect(of('Who are you?')?.known).toBe(false)
  expect(of('constructor')?.known).toBe(false)
  expect(of('  ')).toBeNull()
})

test('a saved answer is listed under its known question', () => {
  saveAnswer('my best time?')
  saveAnswer('What is my best posting time?')
  expect(boardNow().saved).toEqual([savedAnswerFor('What is my best posting time?', NOW)])
  expect(savedAnswerFor('my best time?', NOW).chart.kind).toBe('empty')
})

test('the board draws the creatives that have sold something', () => {
  expect(
    mockCreativeRows(NOW).map(({ id, spend, orders, ctr }) => [id, spend, orders, ctr]),
  ).toEqual([
    ['c-1', 146.4, 24, 2.4],
    ['c-2', 0, 6, null],
    ['c-3', 75.6, 9, 1.9],
    ['c-4', 0, 2, null],
    ['c-8', 40.8, 3, 1.1],
  ])
  expect(mockBoards.auto).toHaveLength(5)
})
