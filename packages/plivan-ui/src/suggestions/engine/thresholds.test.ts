import { expect, test } from 'vitest'
import { dailyBudgetMax, defaultBudget } from '../../campaigns/entry/budget-limit.ts'
import { adAccountOf } from '../../testing/ad-account.ts'
import { actLimitOf, pickRulesText } from './levels.ts'
import { realSuggestions } from './real-suggestions.ts'
import { THRESHOLDS, thresholdsFor } from './thresholds.ts'

test.each([
  ['USD', 400, 60, '$200'],
  ['JPY', 6000, 1500, '¥3,000'],
  ['INR', 2000, 400, '₹1,000'],
])(
  'in %s with orders of %d only what really loses is called a loser',
  (currency, basket, cost, limit) => {
    const good = ['a', 'b', 'c'].map((id) => ({ id, spend: cost * 8, sales: 8, basket }))
    const bad = { id: 'bad', spend: basket * 3, sales: 2, basket }
    const tree = adAccountOf([{ id: 's', budget: basket, ads: [...good, bad] }], { currency })
    const thresholds = thresholdsFor(tree)
    const rules = realSuggestions(tree, thresholds && { thresholds })
    expect(rules.map(({ view }) => [view.title, view.why])).toEqual([
      ['Pause “The bad”: it loses money', expect.stringContaining(limit)],
    ])
  },
)

test.each([
  ['USD', 0, 0, 50],
  ['INR', 0, 0, 5000],
  ['XYZ', 20, 60, undefined],
  ['USD', 1, 8, 46],
  ['USD', 1, 3000, 310],
])(
  'in %s, %d orders of %d let an ad spend %s before it is judged',
  (currency, sales, basket, most) => {
    const ads = [{ id: 'a', spend: 60, sales, basket }]
    const tree = adAccountOf([{ id: 's', budget: 20, ads }], { currency })
    expect(thresholdsFor(tree)?.learningMinSpend).toBe(most)
  },
)

test.each([
  ['USD', 400, 10_000, 10],
  ['JPY', 5600, 1_000_000, 1000],
  ['JPY', 0, 1_000_000, 1000],
  ['DKK', 20_000, 70_000, 70],
])(
  'in %s with orders of %d a budget is at most %d and %d at first',
  (currency, basket, most, first) => {
    const ads = [{ id: 'a', spend: 60, sales: basket && 8, basket }]
    const tree = adAccountOf([{ id: 's', budget: 20, ads }], { currency })
    expect([dailyBudgetMax(tree), defaultBudget(currency)]).toEqual([most, first])
    // The limit for changes without approval is the same amount.
    expect(actLimitOf(thresholdsFor(tree))).toBe(first)
  },
)

test('the rules name amounts in yen as the cards do', () => {
  const thresholds = { ...THRESHOLDS, cpaCeiling: 3000 }
  expect(pickRulesText('JPY', thresholds).working).toContain('¥3,000')
})
