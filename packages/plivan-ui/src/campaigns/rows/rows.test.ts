import type { MetaMetrics, MetaTree } from '@plivan/contract/records/meta-tree.ts'
import { expect, test } from 'vitest'
import { findLevels, whereOf } from '../entry/where.ts'
import { buildCampaignsData } from '../state/campaigns-data.ts'
import { parseCampaignsState } from '../state/campaigns-state.ts'
import { activityOf, ownSwitchCount } from './activity.ts'
import { costTone, lifeWords, shownCostTone } from './ad-rows.ts'
import { groupRows } from './campaign-rows.ts'
import { isUnwritten, offAbove, prefillFor, publishHint, targetAdSet } from './publish-words.ts'
import { reviewOf } from './review.ts'
import { audienceWords, objectiveWords, wholeAudienceWords } from './words.ts'

const TARGETING = {
  countries: ['US', 'CA'],
  ageMin: 30,
  ageMax: 65,
  interests: [],
  customAudiences: [],
  advantageAudience: true,
  publisherPlatforms: ['instagram'],
  positions: [],
}

const metrics = (spend = 0, purchases = 0): MetaMetrics => ({
  spend,
  purchases,
  purchaseValue: purchases * 30,
  impressions: 0,
  reach: 0,
  clicks: 0,
  linkClicks: 0,
  addToCarts: 0,
})

/** Two campaigns with one ad set each. An ad is [id, ad set, status, spend, purchases]. */
const treeOf = (...ads: [string, string, string, number, number][]): MetaTree => ({
  accountId: '1',
  currency: 'EUR',
  timeZone: 'Europe/Berlin',
  campaigns: ['c1', 'c2'].map((id) => ({
    id,
    name: id === 'c1' ? 'Autumn candles' : 'Mugs',
    status: id === 'c1' ? 'active' : 'paused',
    objective: 'OUTCOME_SALES',
    learning: false,
    dailyBudget: null,
    metrics: metrics(),
  })),
  adsets: ['c1', 'c2'].map((campaignId) => ({
    id: `s-${campaignId}`,
    campaignId,
    name: 'Everyone',
    status: 'active',
    effectiveStatus: campaignId === 'c1' ? 'ACTIVE' : 'CAMPAIGN_PAUSED',
    dailyBudget: 15,
    targeting: TARGETING,
    metrics: metrics(),
  })),
  ads: ads.map(([id, adsetId, status, spend, purchases], day) => ({
    id,
    adsetId,
    campaignId: adsetId.slice(2),
    name: `Ad ${id}`,
    status,
    createdTime: `2026-03-0${day + 1}T09:00:00`,
    creative: {
      headline: `Headline ${id}`,
      text: 'At https://old.example',
      link: `https://${id}.example`,
    },
    metrics: metrics(spend, purchases),
  })),
})

const dataOf = (tree: MetaTree, stored: unknown = {}, ownSwitches = new Set<string>()) =>
  buildCampaignsData({ tree, state: parseCampaignsState(stored), links: [], ownSwitches })

const GROUPS = {
  items: [
    { id: 'g1', name: 'Candles', productId: 'candle', campaignIds: ['c1', 'gone'] },
    { id: 'g2', name: 'Old', campaignIds: ['c2'], archived: true },
  ],
}

test('campaigns without a group, or in an archived one, come together at the end', () => {
  const data = dataOf(treeOf(), { groups: GROUPS })
  const rows = groupRows(data, '', () => '')
  expect(rows.map(({ name, campaigns }) => [name, ...campaigns.map(({ id }) => id)])).toEqual([
    ['Candles', 'c1'],
    ['Other campaigns', 'c2'],
  ])
  expect(rows[1]?.statuses).toEqual([{ status: 'paused', count: 1 }])
  expect(data.campaigns.map(({ budget }) => budget)).toEqual([15, 15])
})

test('a campaign that has ended does not run, though its switch is on', () => {
  const tree = treeOf()
  for (const campaign of tree.campaigns) campaign.stopTime = '2026-01-31T22:00:00Z'
  const { campaigns, adSets } = dataOf(tree)
  expect(campaigns.map(({ status }) => status)).toEqual(['paused', 'paused'])
  expect(adSets.filter(({ delivers }) => delivers)).toEqual([])
})

test.each([
  ['wax', ['Candles']],
  ['MUG', ['Other campaigns']],
  ['nothing', []],
])('a search for "%s" also looks at products and campaigns', (search, found) => {
  const data = dataOf(treeOf(), { groups: GROUPS })
  const rows = groupRows(data, search, (id) => (id ? 'Wax candle' : ''))
  expect(rows.map(({ name }) => name)).toEqual(found)
})

test('ads are judged by what a purchase brings in, and only when pausing them saves money', () => {
  const data = dataOf(
    treeOf(
      ['sells', 's-c1', 'active', 100, 10],
      ['paused-well', 's-c1', 'paused', 50, 5],
      ['archived', 's-c1', 'archived', 50, 5],
      ['paused-badly', 's-c1', 'paused', 90, 1],
      ['dear', 's-c1', 'active', 80, 2],
      ['never-sold', 's-c1', 'active', 31, 0],
      ['too-early', 's-c1', 'active', 29, 0],
      ['not-delivered', 's-c2', 'active', 500, 1],
    ),
  )
  expect(data.thresholds).toEqual({ leaker: 30, winner: 15 })
  const { turnOn, pause, leakSpend } = reviewOf(data)
  expect(turnOn.map(({ id }) => id)).toEqual(['paused-well'])
  expect(pause.map(({ id }) => id)).toEqual(['dear', 'never-sold'])
  expect(leakSpend).toBe(111)
  // Ads for website visits cannot be judged by their sales.
  const visits = data.campaigns.map((one) => ({ ...one, objective: 'OUTCOME_TRAFFIC' }))
  expect(reviewOf({ ...data, campaigns: visits })).toMatchObject({ turnOn, pause: [] })
  const [dear] = pause
  const tones = [data.campaigns, visits].map(
    (campaigns) => dear && shownCostTone(dear, { ...data, campaigns }),
  )
  expect(tones).toEqual(['bad', null])
  expect(dataOf(treeOf(['a', 's-c1', 'active', 9, 0])).thresholds).toBeNull()
})

test('an ad whose purchases cost much is only worth pausing if they bring in little', () => {
  const data = dataOf(
    treeOf(['candle', 's-c1', 'active', 100, 10], ['table', 's-c1', 'active', 75, 1]),
  )
  const pausedWith = (sales: number) => {
    const ads = data.ads.map((ad) =>
      ad.id === 'table' ? { ...ad, totals: { ...ad.totals, sales, metaSales: sales } } : ad,
    )
    return reviewOf({ ...data, ads }).pause.map(({ id }) => id)
  }
  expect(pausedWith(140)).toEqual(['table'])
  expect(pausedWith(300)).toEqual([])
})

test('an ad that sells is not called expensive for one day, an unmatched order or a small first one', () => {
  const data = dataOf(treeOf(['sells', 's-c1', 'active', 100, 10]))
  const [ad] = data.ads
  if (!ad) throw new Error('The tree has an ad.')
  const unmatched = { ...ad.totals, orders: 0 }
  const unsold = { ...unmatched, metaOrders: 0, sales: 0, metaSales: 0 }
  expect(shownCostTone(ad, data)).toBe('good')
  expect(shownCostTone({ ...ad, totals: { ...unsold, spend: 40 } }, data)).toBeNull()
  const tones = [unmatched, unsold].map((totals) => costTone(totals, data.thresholds))
  expect(tones).toEqual([null, 'bad'])
  const tree = treeOf(['new', 's-c1', 'active', 9, 1])
  expect(dataOf(tree).thresholds?.leaker).toBeGreaterThan(30)
  // In a shop for expensive products, the first order may have been for a small one.
  const state = parseCampaignsState({})
  const dear = { tree, state, links: [], ownSwitches: new Set<string>(), price: 900 }
  expect(buildCampaignsData(dear).thresholds?.leaker).toBeGreaterThan(700)
})

test('an ad that brings in less than it costs is not worth turning on, however cheap its purchases', () => {
  const data = dataOf(
    treeOf(['sells', 's-c1', 'active', 100, 20], ['small', 's-c1', 'paused', 10, 1]),
  )
  const turnOnAt = (sales: number) => {
    const ads = data.ads.map((ad) => ({ ...ad, totals: { ...ad.totals, sales, metaSales: sales } }))
    return reviewOf({ ...data, ads }).turnOn.map(({ id }) => id)
  }
  // Some accounts count purchases but not their value.
  expect([9, 11, 0].map(turnOnAt)).toEqual([[], ['small'], ['small']])
})

test('a few lucky days do not make a losing ad worth turning on', () => {
  const month = dataOf(
    treeOf(['sells', 's-c1', 'active', 100, 10], ['old', 's-c1', 'paused', 10, 1]),
  )
  const turnOnAfter = (spend: number, purchases: number) =>
    reviewOf(month, treeOf(['old', 's-c1', 'paused', spend, purchases])).turnOn.map(({ id }) => id)
  expect(turnOnAfter(390, 3)).toEqual([])
  expect(turnOnAfter(390, 30)).toEqual(['old'])
  // An ad that was paused today may be missing from the longer range.
  expect(turnOnAfter(0, 0)).toEqual(['old'])
  expect(reviewOf(month, null)).toMatchObject({ turnOn: [], isReading: true })
})

test('activity is listed newest first, and says who did it', () => {
  const on = { kind: 'on', campaignId: 'c1', adId: 'a', at: '2026-03-01T12:00:00' }
  const off = { ...on, kind: 'off', at: '2026-03-05T12:00:00' }
  const data = dataOf(
    treeOf(['a', 's-c1', 'active', 9, 0], ['b', 's-c1', 'paused', 0, 0]),
    { activity: { items: [off, on, { ...on, adId: 'deleted' }] } },
    new Set([`off a ${off.at}`]),
  )
  const rowsAt = (time: string) => activityOf(data, Date.parse(time))
  expect(rowsAt('2026-03-06').map(({ kind, ad, you }) => [ad.id, kind, you])).toEqual([
    ['a', 'off', true],
    ['b', 'published-paused', false],
    ['a', 'on', false],
    ['a', 'published', false],
  ])
  // By now, the ad may have run before the 30 days that the figures cover.
  expect(rowsAt('2026-05-06')[1]?.kind).toBe('published')
  expect(ownSwitchCount(data, Date.parse('2026-03-06T00:00:00'))).toBe(1)
  expect(ownSwitchCount(data, Date.parse('2026-05-06T00:00:00'))).toBe(0)
})

test('an address finds a campaign only in its own group', () => {
  const data = dataOf(treeOf(['a', 's-c1', 'active', 9, 0]), { groups: GROUPS })
  expect(findLevels(data, { group: 'g1', campaign: 'c2' })).toMatchObject({ group: { id: 'g1' } })
  expect(findLevels(data, { group: 'g1', campaign: 'c2' }).campaign).toBeUndefined()
  const [ad] = data.ads
  expect(ad && whereOf(data, ad)).toEqual({
    text: 'Candles / Autumn candles / Everyone',
    route: '/campaigns/g1/c1/s-c1',
  })
  expect(ad && whereOf(data, { ...ad, adsetId: 'gone' })).toEqual({ text: '', route: '/campaigns' })
})

test('names from Meta are put into words', () => {
  expect(audienceWords(TARGETING)).toBe('30 to 65, United States and Canada')
  expect(audienceWords({ ...TARGETING, countries: ['US', 'CA', 'GB'], ageMin: null })).toBe(
    'up to 65, 3 countries',
  )
  expect(wholeAudienceWords(TARGETING)).toBe(
    'United States, Canada · 30 to 65 · Advantage+ audience',
  )
  expect(['OUTCOME_TRAFFIC', 'LINK_CLICKS'].map(objectiveWords)).toEqual(['Visits', 'Link clicks'])
})

test('a new ad is prefilled from the running ad that sold most', () => {
  const data = dataOf(
    treeOf(
      ['a', 's-c1', 'active', 90, 2],
      ['b', 's-c1', 'active', 50, 5],
      ['c', 's-c1', 'paused', 50, 9],
    ),
    { groups: { items: [{ id: 'g', campaignIds: ['c2'], link: 'https://group.example' }] } },
  )
  const [sells, empty] = data.adSets
  if (!sells || !empty) throw new Error('The tree has two ad sets.')
  const first = prefillFor(data, sells)
  expect(first).toEqual({
    headline: 'Headline b',
    text: 'At https://b.example',
    link: 'https://b.example',
  })
  // The row now has another link. Its copy counts as its own if the operator has edited it, or if
  // the service has given the row a new name.
  const link = 'https://c.example'
  const row = { ...first, adsetId: sells.id, name: 'Film', text: `At ${link}`, link }
  const paused = { ...row, headline: 'Headline c' }
  const changed = [row, paused, { ...row, headline: 'Own' }, { ...row, name: 'Film (jul 4)' }]
  const unwritten = changed.map((one) => isUnwritten(one, data, 'Film'))
  expect(unwritten).toEqual([true, true, false, false])
  expect(publishHint(data, sells, ['https://b.example'])).toContain('“Ad b”')
  expect(publishHint(data, sells, ['https://shop.example/soap'])).not.toContain('“Ad b”')
  expect(publishHint(data, empty, ['https://group.example'])).toContain('https://group.example')
  expect(targetAdSet(data, { adsetId: 'gone', campaignId: 'c2' })).toBe(empty)
  expect(targetAdSet(data, {})).toBe(sells)
  expect(offAbove(data, empty.id)).toEqual({ campaign: true, adSet: false })
  expect(offAbove(data, sells.id)).toEqual({ campaign: false, adSet: false })
})

test('an ad says since when it runs, or why it does not', () => {
  const off = { kind: 'off', campaignId: 'c1', adId: 'b', at: '2026-03-09T12:00:00' }
  const data = dataOf(
    treeOf(
      ['a', 's-c1', 'active', 0, 0],
      ['b', 's-c1', 'paused', 9, 1],
      ['c', 's-c1', 'paused', 0, 0],
      ['d', 's-c1', 'paused', 5, 0],
    ),
    { activity: { items: [off] } },
  )
  const wordsAt = (time: string) => data.ads.map((ad) => lifeWords(ad, data, Date.parse(time)))
  expect(wordsAt('2026-03-10')).toEqual(['Since Mar 1', 'Paused Mar 9', 'Not on yet', 'Paused'])
  // By now, the ad may have run before the 30 days that the figures cover.
  expect(wordsAt('2026-05-10')[2]).toBe('Paused')
})
