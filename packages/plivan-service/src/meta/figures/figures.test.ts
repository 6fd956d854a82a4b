import { type Insights, InsightsSchema } from '@plivan/contract/records/insights.ts'
import { type MetaMetrics, MetaTreeSchema } from '@plivan/contract/records/meta-tree.ts'
import { expect, test } from 'vitest'
import { openMedia } from '../../media/media-files.ts'
import { mediaFolder } from '../../media/media-folder.ts'
import { openStore } from '../../store/store.ts'
import { temporaryFolder } from '../../testing/test-service.ts'
import { changesOf } from '../account/account-now.ts'
import { EURO_ACCOUNT, US_ACCOUNT } from '../account/meta-world.ts'
import { seedAdAccounts } from '../account/seed-accounts.ts'
import { insightsAnswer } from '../answers/insights-answer.ts'
import { treeAnswer } from '../answers/tree-answer.ts'
import { type AccountBooks, openBooks, spanOf } from './account-books.ts'
import { clockIn } from './account-clock.ts'
import { windowsOf } from './window.ts'

const COUNTED = [
  'spend',
  'impressions',
  'reach',
  'clicks',
  'linkClicks',
  'addToCarts',
  'purchases',
  'purchaseValue',
  'firstPartyPurchases',
  'firstPartyPurchaseValue',
] as const

/**
 * Reads the accounts as they are at a given time. The days of the American account follow the given
 * time zone.
 */
function readAt(time: string, timeZone = 'UTC') {
  const now = Date.parse(time)
  const store = openStore({ folder: temporaryFolder(), seed: 'test', now: () => now })
  const media = openMedia(mediaFolder, (file) => `https://media.example/${file}`)
  store.commit((change) => seedAdAccounts(media, change))
  const clock = clockIn(timeZone)

  const booksOf = (adAccount = US_ACCOUNT, attribution = 'click_7d') =>
    openBooks({
      adAccount,
      changes: changesOf(store, adAccount),
      until: now,
      attribution,
      rate: adAccount.dollars,
    })
  const insights = (range: string, books: [AccountBooks, ...AccountBooks[]] = [booksOf()]) =>
    InsightsSchema.parse(
      insightsAnswer({
        query: { range, attribution: 'click_7d', compare: 'period' },
        books,
        clock,
        withShopOrders: true,
        now,
      }),
    )
  const tree = (range: string) =>
    MetaTreeSchema.parse(
      treeAnswer({
        books: booksOf(),
        span: spanOf(windowsOf(range, 'period', clock, now), clock),
        withShopOrders: true,
        pageOf: (id) => id,
        productIn: () => undefined,
      }),
    )
  return { booksOf, insights, tree }
}

/** Adds up rows of figures in hundredths, so that rounding errors cannot make equal sums differ. */
const sum = (rows: { metrics: MetaMetrics }[]) =>
  COUNTED.map((figure) =>
    rows.reduce((total, { metrics }) => total + Math.round((metrics[figure] ?? 0) * 100), 0),
  )

const breakdownsOf = ({ campaigns, ads, series, byDay, byAgeGender, byCountry }: Insights) => ({
  campaigns: sum(campaigns),
  adSets: sum(campaigns.flatMap(({ adsets }) => adsets)),
  ads: sum(ads),
  series: sum(series),
  byDay: sum(byDay),
  byAgeGender: sum(byAgeGender),
  byCountry: sum(byCountry),
})

const NOON = '2026-12-23T12:07:00Z'

test.each([
  ['today', NOON, 'UTC'],
  ['yesterday', NOON, 'Asia/Kolkata'],
  ['last_7d', NOON, 'America/New_York'],
  ['last_30d', NOON, 'Pacific/Auckland'],
  ['last_90d', NOON, 'UTC'],
  // The clocks went forward on 8 March, which had only 23 hours.
  ['last_3d', '2026-03-09T16:30:00Z', 'America/New_York'],
  ['yesterday', '2026-03-09T16:30:00Z', 'America/New_York'],
  ['last_7d_and_today', '2026-11-02T03:59:00Z', 'America/New_York'],
])('%s adds up at every level and in every breakdown (%s, %s)', (range, time, timeZone) => {
  const { insights, tree } = readAt(time, timeZone)
  const answer = insights(range)
  const total = sum([{ metrics: answer.totals }])
  expect(answer.totals.spend).toBeGreaterThan(0)
  const parts = breakdownsOf(answer)
  expect(parts).toEqual(Object.fromEntries(Object.keys(parts).map((name) => [name, total])))
  const { campaigns, adsets, ads } = tree(range)
  expect([sum(campaigns), sum(adsets), sum(ads)]).toEqual([total, total, total])
})

test('a range that includes today adds today to the full days before it', () => {
  const { insights } = readAt(NOON, 'Europe/Berlin')
  const [week, today, both] = ['last_7d', 'today', 'last_7d_and_today'].map((range) =>
    insights(range),
  )
  expect([week?.since, week?.until, both?.until]).toEqual([
    '2026-12-16',
    '2026-12-22',
    today?.until,
  ])
  const parts = [week, today].flatMap((answer) => (answer ? [{ metrics: answer.totals }] : []))
  expect(sum(parts)).toEqual(sum(both ? [{ metrics: both.totals }] : []))
})

test.each([
  ['00:20', 0, 1 / 3],
  ['12:00', 12, 0],
  ['12:45', 12, 0.75],
])('at %s, today is compared with the same part of yesterday', (time, hour, share) => {
  const { previous, previousSeries, nowHour } = readAt(`2026-12-23T${time}:00Z`).insights('today')
  expect([nowHour, previousSeries.length]).toEqual([hour, 24])
  const spent = (points: typeof previousSeries) =>
    points.reduce((all, { metrics }) => all + metrics.spend, 0)
  const begun = spent(previousSeries.slice(hour, hour + 1))
  expect(previous.spend).toBeCloseTo(spent(previousSeries.slice(0, hour)) + share * begun, 1)
})

test('figures of all accounts are in the currency of the main one, and add up too', () => {
  const { booksOf, insights } = readAt(NOON)
  const answer = insights('last_30d', [booksOf(), booksOf(EURO_ACCOUNT)])
  expect(answer.campaigns.map(({ name }) => name)).toContain('Ceramics, Europe')
  for (const parts of Object.values(breakdownsOf(answer))) {
    expect(parts).toEqual(sum([{ metrics: answer.totals }]))
  }
})

test('a narrower attribution never counts more purchases', () => {
  const { booksOf, insights } = readAt(NOON)
  const { ads } = insights('last_7d', [booksOf(US_ACCOUNT, 'click_1d')])
  const wide = insights('last_7d').ads
  for (const [at, { metrics }] of ads.entries()) {
    expect(metrics.purchases).toBeLessThanOrEqual(wide[at]?.metrics.purchases ?? 0)
  }
  expect(sum(ads)).not.toEqual(sum(wide))
})

test('the account has ads to pause, ads to turn on again, and one that has worn out', () => {
  const { tree } = readAt(NOON)
  const { ads } = tree('last_30d')
  const named = (fits: (ad: (typeof ads)[number]) => boolean) =>
    ads.filter(fits).map(({ name }) => name)
  expect(
    named(({ metrics: { spend, purchaseValue } }) => spend > 50 && spend > purchaseValue),
  ).toEqual(['Put the phone away', 'Quiet things for loud weeks'])
  expect(named(({ status, metrics }) => status === 'paused' && (metrics.roas ?? 0) > 4)).toEqual([
    'Ninety days of fig',
    'Sunday, served',
  ])
  const [before, lately] = ['last_30d', 'last_3d'].map(
    (range) => tree(range).ads.find(({ name }) => name === 'Lights off, wick lit')?.metrics,
  )
  expect(lately?.ctr).toBeLessThan((before?.ctr ?? 0) / 2)
  expect(lately?.frequency).toBeGreaterThan(3)
})

test('both answers say which campaigns are learning, and one has ended while another has not begun', () => {
  const { tree, insights } = readAt(NOON)
  const { campaigns } = tree('last_30d')
  const learning = (rows: { name: string; learning: boolean }[]) =>
    rows.filter((row) => row.learning).map(({ name }) => name)
  expect(learning(campaigns)).toEqual(['Gift boxes'])
  expect(learning(insights('last_30d').campaigns)).toEqual(['Gift boxes'])

  const now = new Date(NOON).toISOString()
  const ended = campaigns.filter(({ stopTime }) => stopTime && stopTime < now)
  const later = campaigns.filter(({ startTime }) => startTime && startTime > now)
  expect([ended.length, later.map(({ metrics }) => metrics.spend)]).toEqual([1, [0]])
  expect(ended[0]?.metrics.spend).toBeGreaterThan(0)
  expect(tree('last_7d').campaigns.find(({ id }) => id === ended[0]?.id)?.metrics.spend).toBe(0)
})
