import { expect, test } from 'vitest'
import { EMPTY_METRICS, emptyInsights } from '../figures/empty-insights.ts'
import { askResultOf } from './ask-result.ts'
import { boldParts } from './bold-text.tsx'

test.each([
  ['a **big** one', ['a ', { b: 'big' }, ' one']],
  ['**all**', [{ b: 'all' }]],
  ['an unpaired ** stays', ['an unpaired ** stays']],
  ['', []],
])('%j is split into bold and plain parts', (text, parts) => {
  expect(boldParts(text)).toEqual(parts)
})

const query = { range: 'last_7d', attribution: 'click_7d', compare: 'period' } as const
const metrics = { ...EMPTY_METRICS, spend: 100, purchases: 1, purchaseValue: 250 }
const row = { status: 'active', effectiveStatus: 'ACTIVE', learning: false, adsets: [] }

test.each([
  ['Which campaign spent most?', 1, 'Purchases by campaign'],
  ['Which campaign spent most?', 0, 'Spend · last 7 days'],
  ['How many orders?', 1, 'Purchases · last 7 days'],
  ['What came back as a return?', 1, 'ROAS · last 7 days'],
  ['Why?', 1, 'Purchases by campaign'],
  ['Why?', 0, 'By the numbers'],
])('%s with %i campaigns has the chart "%s"', (question, count, title) => {
  const campaigns = [{ id: 'a', name: 'A', metrics, ...row }].slice(0, count)
  const insights = { ...emptyInsights(query, new Date()), totals: metrics, campaigns }
  expect(askResultOf(question, { text: 'So.', bullets: [] }, insights).chart?.title).toBe(title)
})
