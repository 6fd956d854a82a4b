import { describe, expect, test } from 'vitest'
import { adAccountOf, type ShortAd, type ShortAdSet } from '../../testing/ad-account.ts'
import { effectiveForGates, reconcileMetrics, sumMetrics } from './figures.ts'
import { economicsGate, findStandout, isCompetitive, priorityTier } from './gates.ts'
import { evaluateTree, hoursIntoDay } from './real-suggestions.ts'
import { slotTierFor } from './slot-tiers.ts'
import { snapshotsOf } from './snapshots.ts'

const NOON = new Date('2026-11-12T12:00:00Z')
const EVENING = new Date('2026-11-12T18:00:00Z')

const figures = (spend: number, purchases: number, revenue: number, shop: number | null = null) =>
  reconcileMetrics({
    spend,
    metaPurchases: purchases,
    metaRevenue: revenue,
    internalPurchases: shop,
    internalRevenue: shop === null ? null : (shop * revenue) / purchases,
    agreementBand: 0.25,
  })

/** The decisions in short form, such as "-dear hard_line". */
function decisions(adSets: readonly ShortAdSet[], now = NOON, options = {}) {
  const tree = adAccountOf(adSets, options)
  return evaluateTree(tree, { now, today: adAccountOf([]) }).actions.map((action) => {
    if (action.type === 'update_budget')
      return `${action.adset.adsetId} to ${action.newDailyBudget}`
    const cause = 'cause' in action ? action.cause : 'copy'
    return `${action.type === 'reactivate_ad' ? '+' : '-'}${action.creative.adId} ${cause}`
  })
}

const adSet = (ads: readonly ShortAd[], budget = 20): ShortAdSet => ({ id: 's', budget, ads })
/** Each sale costs $10, with a return of 6. */
const seller = (id: string, more: Partial<ShortAd> = {}) => ({ id, spend: 90, sales: 9, ...more })

describe('figures', () => {
  test('when Meta and the shop count differently, the lower count decides', () => {
    const apart = figures(100, 10, 600, 7)
    expect(apart).toMatchObject({ purchases: 10, cpa: 10, roas: 6, lowAgreement: true })
    expect(effectiveForGates(apart)).toMatchObject({ purchases: 7, roas: 4.2 })
    expect(figures(100, 4, 240, 3)).toMatchObject({ lowAgreement: false })
    expect(figures(100, 4, 240).conservative).toMatchObject({ purchases: 4 })
    expect(figures(0, 2, 90)).toMatchObject({ cpa: 0, roas: null })
  })

  test('a shop count that one span lacks does not make the sum unknown', () => {
    // The shop began to count its own sales today.
    expect(sumMetrics(figures(400, 30, 1800), figures(10, 2, 120, 2))).toMatchObject({
      purchases: 32,
      lowAgreement: false,
    })
  })

  test.each([
    ['2026-11-12T23:30:00Z', 'Europe/Copenhagen', 0.5],
    ['2026-11-12T06:15:00Z', 'Not/AZone', 6.25],
  ])('%s in %s is %d hours into the day', (now, zone, hours) => {
    expect(hoursIntoDay(new Date(now), zone)).toBe(hours)
  })
})

describe('gates', () => {
  test.each([
    ['cheap, three sales', 45, 3, 1],
    ['cheap, one sale', 15, 1, 2],
    ['exactly at the ceiling', 18, 1, 3],
    ['exactly at the highest cost', 28, 1, 3],
    ['above it', 28.1, 1, null],
    ['without a sale', 20, 0, null],
  ])('the priority of an ad that is %s', (_, spend, sales, tier) => {
    expect(priorityTier(figures(spend, sales, sales * 60))).toBe(tier)
  })

  test('an ad with a medium cost per sale is turned on only if no cheaper one waits', () => {
    const middle = figures(50, 2, 120)
    expect(economicsGate(middle, true).pass).toBe(false)
    expect(economicsGate(middle, false)).toEqual({ pass: true, usedFallback: true })
    expect(economicsGate(figures(10, 1, 19), false).pass).toBe(false)
  })

  test('ads are only compared with ads that have figures', () => {
    const none = { cpa: null, roas: null }
    expect(isCompetitive(none, [])).toBe(true)
    expect(isCompetitive(none, [{ cpa: 10, roas: 2 }])).toBe(false)
    expect(isCompetitive({ cpa: 12, roas: 2 }, [none, { cpa: 12, roas: 2 }])).toBe(true)
  })

  test('a standout needs another ad that sells', () => {
    const entry = (adId: string, roas: number, isWinner = false) => ({
      adId,
      eff: { roas, cpa: 10 },
      significant: true,
      isWinner,
    })
    expect(findStandout([entry('a', 4, true), entry('b', 0)])).toBeNull()
    expect(findStandout([entry('a', 4), entry('b', 2)])).toBeNull()
    expect(findStandout([entry('b', 2), entry('a', 3, true)])).toBe('a')
    expect(findStandout([entry('b', 2.1), entry('a', 3, true)])).toBeNull()
  })

  test.each([
    [999.99, 'low'],
    [1000, 'mid'],
    [5000, 'mid'],
    [5000.01, 'high'],
  ])('%d a day is the tier %s', (budget, name) => {
    expect(slotTierFor(budget).name).toBe(name)
  })
})

describe('snapshots', () => {
  test('running ad sets share the budget of their campaign', () => {
    const ads = [seller('a')]
    const tree = adAccountOf(
      [
        { id: 's1', budget: null, ads },
        { id: 's2', budget: null, ads: [] },
        { id: 's3', budget: null, on: false, ads: [] },
        { id: 's4', budget: null, campaign: 'bare', ads: [] },
      ],
      { budgets: { c: 60 } },
    )
    const { adsets, notes } = snapshotsOf(tree)
    expect(adsets).toMatchObject([
      { adsetId: 's1', dailyBudgetUsd: 30, campaignBudget: true },
      { adsetId: 's2', dailyBudgetUsd: 30, creatives: [] },
    ])
    expect(notes).toHaveLength(1)
  })

  test.each([
    ['is not meant to sell', { objective: 'OUTCOME_AWARENESS' }],
    ['has ended', { stopTime: '2026-01-31T22:00:00Z' }],
  ])('a campaign that %s is not judged by its sales', (_, campaign) => {
    const tree = adAccountOf([adSet([seller('a')])])
    expect(snapshotsOf(tree).adsets).toHaveLength(1)
    for (const each of tree.campaigns) Object.assign(each, campaign)
    expect(snapshotsOf(tree).adsets).toEqual([])
  })

  test('today adds to the months before, and its switches are the newer ones', () => {
    const before = adAccountOf([adSet([seller('a', { spend: 100 })])])
    const today = adAccountOf([adSet([{ id: 'a', on: false, spend: 20, sales: 1 }])])
    const [ad] = snapshotsOf(before, today).adsets[0]?.creatives ?? []
    expect(ad).toMatchObject({ status: 'PAUSED', lifetime: { spend: 120, purchases: 10 } })
    expect(ad?.isWinner).toBe(true)
  })
})

describe('an ad set', () => {
  test('loses the ads that cost too much, but never its last winner', () => {
    const dear = { id: 'dear', spend: 90, sales: 2 }
    expect(
      decisions([
        adSet([
          seller('good', { spend: 200, sales: 20 }),
          dear,
          { id: 'silent', spend: 50 },
          { id: 'young', spend: 49 },
        ]),
      ]),
    ).toEqual(['-dear hard_line', '-silent close'])

    // Each sale costs $40, yet the return is above the target.
    const fading = { id: 'fading', spend: 400, sales: 10, basket: 100 }
    expect(decisions([adSet([fading])])).toEqual([])
    expect(decisions([adSet([fading, dear])])).toEqual(['-dear hard_line'])
  })

  test('whose last winner fades gets another winner, or a smaller budget', () => {
    const fading = { id: 'fading', spend: 400, sales: 10, basket: 100 }
    expect(decisions([adSet([fading], 1200)])).toEqual(['s to 999'])
    expect(decisions([adSet([fading], 1005)])).toEqual([])
    const leader = seller('leader', { on: false, spend: 500, sales: 50 })
    // Of eight ads that sell well, two count as winners.
    const others = ['1', '2', '3', '4', '5', '6'].map((id) => seller(id, { spend: 100 }))
    const elsewhere = { id: 'other', budget: 20, ads: others }
    expect(decisions([adSet([fading, leader], 1200), elsewhere])).toEqual([
      '+leader leader_replacement',
    ])
  })

  test('with free places gets the paused ads that sell, and only a full one swaps ads', () => {
    const middle = { id: 'middle', spend: 80, sales: 3 }
    const off = (id: string) => seller(id, { on: false })
    expect(decisions([adSet([middle, off('a'), off('b')])])).toEqual(['+a room', '+b room'])

    const full = ['1', '2', '3', '4'].map((id) => seller(id))
    expect(decisions([adSet([...full, middle, off('a')])])).toEqual([
      '-middle fallback_swap',
      '+a fallback_swap',
    ])
  })

  test('gets one more ad in the evening of a day without a sale', () => {
    const off = { id: 'off', on: false, spend: 100, sales: 4 }
    const live = ['1', '2', '3', '4', '5'].map((id) => seller(id))
    expect(decisions([adSet([...live, off])])).toEqual([])
    expect(decisions([adSet([...live, off])], EVENING)).toEqual(['+off emergency'])
  })

  test('with too many ads loses the weakest', () => {
    const ads = ['1', '2', '3', '4', '5', '6', '7', '8', '9'].map((id) => seller(id))
    const young = { id: 'young', spend: 5 }
    const middle = { id: 'middle', spend: 40, sales: 2 }
    expect(decisions([adSet([...ads, middle, young])])).toEqual(['-young trim'])
    expect(decisions([adSet([...ads, middle])])).toEqual([])
  })

  test('keeps the ad for an expensive product, which sells rarely but well', () => {
    const others = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'].map((id) => seller(id))
    const table = { id: 'table', spend: 75, sales: 1, basket: 300 }
    expect(decisions([adSet([...others, table])])).toEqual([])
    const off = seller('off', { on: false })
    expect(decisions([adSet([...others.slice(0, 4), table, off])])).toEqual([])
  })

  test('gives an ad that cannot be judged yet its place, but compares only a good one with others', () => {
    const table = { id: 'table', spend: 70 }
    const judge = (others: readonly ShortAd[], ad: ShortAd = table) =>
      evaluateTree(adAccountOf([adSet([...others, ad])]), { early: new Set(['table']) }).actions
    const sellers = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '10'].map((id) => seller(id))
    expect(judge(sellers)).toEqual([])
    expect(judge([...sellers.slice(0, 4), seller('off', { on: false })])).toEqual([])
    const good = { ...table, spend: 300, sales: 40 }
    expect(judge([seller('a', { sales: 7 })], good)).toMatchObject([{ type: 'duplicate_ad' }])
  })

  test('copies a winner that far outsells the others, once', () => {
    const best = { id: 'best', spend: 300, sales: 40 }
    expect(decisions([adSet([best, seller('a', { sales: 7 })])])).toEqual(['-best copy'])
    const copy = { id: 'copy', on: false, name: 'The best (scale copy)' }
    expect(decisions([adSet([best, seller('a', { sales: 7 }), copy])])).toEqual([])
  })
})
