import { expect, test } from 'vitest'
import { emptyTally, metricsOf } from '../figures/tally.ts'
import { reasonOf } from './why-changed.ts'

const metrics = (spend: number, purchases: number, purchaseValue: number) => ({
  ...metricsOf(emptyTally(), false),
  spend,
  purchases,
  purchaseValue,
})
const BEFORE = metrics(100, 10, 500)

test.each([
  ['half the money', metrics(50, 5, 250), 'you spent less'],
  ['more money that sold less', metrics(120, 5, 250), 'each purchase cost you more'],
  ['cheaper things', metrics(90, 9, 200), 'people bought for less each time'],
  ['fewer but larger orders', metrics(100, 8, 900), 'people bought for more each time'],
  ['no purchase', metrics(100, 0, 0), 'The ads ran, but nobody bought.'],
  ['no ads', metrics(0, 0, 0), 'No ads ran.'],
])('with %s, the factor that changed most is the reason', (_, now, reason) => {
  expect(reasonOf(now, BEFORE)).toContain(reason)
})

test('a rise from zero has no explanation', () => {
  expect(reasonOf(BEFORE, metrics(100, 0, 0))).toBe('')
})
