import { expect, test } from 'vitest'
import { videoCostNote } from '../credits/cost-list.tsx'
import {
  creditLine,
  creditPlanLine,
  creditsLowLevel,
  makesWords,
  videoCredits,
} from './credit-costs.ts'

const PRICES = { image: 90, video: 225 }
const EXACT = { ...PRICES, videoLengths: [{ seconds: 30, credits: 400 }] }

test.each([
  [PRICES, 30, 450],
  [{ image: 1, video: 80 }, 20, 107],
  [PRICES, 14.2, 225],
  [EXACT, 29.5, 400],
  [PRICES, 0, 225],
  [PRICES, -3, 225],
  [PRICES, undefined, 225],
  [{ image: 1, video: -5 }, 30, 0],
])('at the prices %j a video of %s seconds costs %i credits', (prices, seconds, credits) => {
  expect(videoCredits(prices, seconds)).toBe(credits)
})

test.each([
  [225, 1250, '225 credits', '1,025 left after', false],
  [225, 100, '225 credits', '125 short', true],
  [10, 10, '10 credits', '0 left after', false],
  [1, null, '1 credits', '', false],
])(
  'the cost line of an action that takes %i of %s credits',
  (credits, balance, cost, after, short) => {
    expect(creditLine(credits, balance)).toMatchObject({ cost, after, short })
  },
)

test.each([
  [null, 0],
  [450, 0],
  [449, 1],
  [224, 2],
  [89, 3],
  [0, 3],
])('a balance of %s credits has the warning level %i', (balance, level) => {
  expect(creditsLowLevel(balance, PRICES)).toBe(level)
})

test.each([
  [1000, 'Makes about 4 videos or 11 pictures'],
  [230, 'Makes about 1 video or 2 pictures'],
  [90, 'Makes about 1 picture'],
  [5, 'Not enough for a picture'],
])('what %i credits pay for', (balance, words) => {
  expect(makesWords(balance, PRICES)).toBe(words)
})

test('the line about a plan says how many credits it has a month', () => {
  expect(creditPlanLine(null, 5, null)).toBe('')
  expect(creditPlanLine('free', 0, null)).toBe('Free · no monthly credits')
  expect(creditPlanLine('plivan', 5850, 'soon')).toBe('Plivan · 5,850 credits a month')
})

test('other video lengths are priced by the second if they all have the same rate', () => {
  expect(videoCostNote(PRICES)).toBe('30 seconds: 450 · 15 a second')
  expect(videoCostNote(EXACT, [15, 20, 30])).toBe('20 seconds: 300 · 30 seconds: 400')
  expect(videoCostNote({ ...PRICES, video: 200 })).toBe('30 seconds: 400')
})
