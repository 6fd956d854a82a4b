import { expect, test } from 'vitest'
import { DAY } from '../../lib/times.ts'
import { whenOf } from './ledger-rows.ts'
import { closedOf, creditsLowHeld } from './low-closed.ts'
import { creditsLowWords, creditsStripWords, creditsUsedShare } from './low-words.ts'
import { missingCredits, purchasePrice, purchaseRange, purchaseTicks } from './purchase-range.ts'

const OPTIONS = {
  min: 500,
  max: 5000,
  start: 1000,
  limit: 20_000,
  price: { cents: 400, credits: 100, currency: 'USD' },
}

test.each([
  ['no need', null, {}, { min: 500, max: 5000, start: 1000 }],
  ['a need of nothing', 0, {}, { min: 500, max: 5000, start: 1000 }],
  ['a need between two amounts', 1234, {}, { min: 500, max: 5000, start: 1300 }],
  ['a need beyond the slider', 7001, {}, { min: 500, max: 7100, start: 7100 }],
  ['a need beyond the limit', 90_000, {}, { min: 500, max: 20_000, start: 20_000 }],
  ['a limit below the least', null, { limit: 100 }, { min: 500, max: 500, start: 500 }],
])('the slider for %s', (_, need, more, range) => {
  expect(purchaseRange({ ...OPTIONS, ...more }, need)).toEqual(range)
})

test('when the balance falls short, only the missing credits have to be bought', () => {
  const needs = [2000, 2250, null].map((balance) => missingCredits(2250, balance))
  expect(needs).toEqual([250, 2250, 2250])
})

test('marks keep a distance from the ends of the slider', () => {
  expect(purchaseTicks({ min: 500, max: 5000, start: 1000 })).toEqual([
    500, 1000, 2000, 3000, 4000, 5000,
  ])
  expect(purchaseTicks({ min: 900, max: 4100, start: 1000 })).toEqual([900, 2000, 3000, 4100])
  expect(purchaseTicks({ min: 500, max: 500, start: 500 })).toEqual([500])
})

test('the price of a purchase is exact to the cent', () => {
  expect([100, 1300, 49].map((credits) => purchasePrice(credits, OPTIONS))).toEqual([
    '$4',
    '$52',
    '$1.96',
  ])
  expect(purchasePrice(100, { ...OPTIONS, price: null })).toBeNull()
})

test.each([
  ['one left of many', { monthly: 1000, monthlyUsed: 999, monthlyLeft: 1 }, 99],
  ['none left', { monthly: 1000, monthlyUsed: 999, monthlyLeft: 0 }, 100],
  ['hardly begun', { monthly: 1000, monthlyUsed: 2, monthlyLeft: 998 }, 1],
  ['only what is left', { monthly: 1000, monthlyUsed: null, monthlyLeft: 250 }, 75],
  ['nothing known', { monthly: 1000, monthlyUsed: null, monthlyLeft: null }, null],
])('the share of used credits: %s', (_, month, share) => {
  expect(creditsUsedShare(month)).toBe(share)
})

test('the words for a low balance say how many videos and images it pays for', () => {
  const plan = { name: 'Plivan', monthly: 5850, resetsAt: null }
  const say = (level: number, balance: number, image = 90) => {
    const { title, strong, rest } = creditsLowWords(level, balance, { image, video: 225 }, plan)
    return `${title}: ${strong ?? ''}${rest}`
  }
  expect(say(1, 230)).toBe('Credits are running low: 230 credits left. Enough for one more video.')
  expect(say(2, 100)).toContain('Enough for 1 image, not for a video.')
  expect(say(2, 1, 0)).toContain('1 credit left. Enough for 0 images')
  expect(say(3, 0)).toBe('Not enough credits for a new ad: Buy some to make one.')
  expect(creditsStripWords(1, 230, { monthly: 1000, monthlyUsed: 770, monthlyLeft: 230 })).toEqual({
    title: 'Credits are running low',
    line: '77% of this month’s credits are used, 230 left.',
  })
})

test('a dismissed prompt returns after a while, or when the balance drops further', () => {
  const closed = closedOf('{"level":1,"closedAt":0}')
  expect(creditsLowHeld(closed, 1, DAY)).toBe(true)
  expect(creditsLowHeld(closed, 2, DAY)).toBe(false)
  expect(creditsLowHeld(closed, 1, 4 * DAY)).toBe(false)
  expect([closedOf('{"level":'), closedOf('{}'), closedOf(null)]).toEqual([null, null, null])
})

test('history rows name recent days in words', () => {
  const at = (day: number, hour: number, minute: number) => new Date(2026, 2, day, hour, minute)
  const now = at(30, 12, 0).getTime()
  expect(whenOf(at(30, 0, 7).toISOString(), now).when).toBe('Today · 0:07')
  // The previous day had only 23 hours in much of Europe.
  expect(whenOf(at(29, 9, 5).toISOString(), now)).toEqual({
    when: 'Yesterday · 9:05',
    whenIso: '2026-03-29',
  })
  expect(whenOf('soon', now)).toEqual({ when: '', whenIso: '' })
})
