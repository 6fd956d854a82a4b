import { expect, test } from 'vitest'
import { adAccountOf } from '../../testing/ad-account.ts'
import { realSuggestions } from './real-suggestions.ts'
import { thresholdsFor } from './thresholds.ts'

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

test('a shop without sales is judged only in money that is worth about a dollar', () => {
  const silent = [{ id: 's', budget: 20, ads: [{ id: 'a', spend: 60 }] }]
  expect(thresholdsFor(adAccountOf(silent))).toBeDefined()
  expect(thresholdsFor(adAccountOf(silent, { currency: 'INR' }))).toBeUndefined()
})
